/*
 * Lets a seller manage three kinds of spend-and-save plans, types 201, 203 and 204. They differ
 * only in how a level's threshold and reduction are read, so family builds one set of handlers per
 * type and the table at the end binds each set to its routes. Sent rules pass through readLevel
 * into stored levels, and detail turns those back into the form's shape.
 */
import type * as calls from '@/api/promotion/seller/fullDiscount'
import type { FullDiscount, Level } from '../../../areas/promotion/records'
import { contentOf } from '../../../areas/seller/promotions/coupons'
import { goodsRow } from '../../../areas/seller/promotions/goods'
import { amountOf, deskOf, draftOf, listOf, must, planRow, wholeOf } from '../../../areas/seller/promotions/plans'
import { shopRow } from '../../../areas/shop/own'
import type { Answers, Call, Fields } from '../../../core'

type Type = FullDiscount['promotionType']

/**
 * Turns one sent rule into a stored level and checks it by type. The gift and the coupon are
 * optional, and just their ids are kept.
 */
function readLevel(call: Call, type: Type, sent: Fields): Level {
  const { goods, coupons } = call.world
  // For type 204 the threshold is a whole number of at least 1; for the other two it is an amount.
  const fullValue = type === 204 ? wholeOf(sent.fullValue, 1, '优惠门槛') : amountOf(sent.fullValue, '优惠门槛')
  // Type 201 takes off an amount, the others give a whole-number discount.
  const minusValue = type === 201 ? amountOf(sent.minusValue, '优惠金额') : wholeOf(sent.minusValue, 1, '折扣')
  // A level of 100 less 10 passes, while 100 less 100 is refused, as it would leave nothing to
  // pay. Discounts run from 1 to 99, with the lower end set by wholeOf above.
  if (type === 201) must(minusValue < fullValue, '优惠金额须小于优惠门槛')
  else must(minusValue < 100, '折扣须在1～99之间')
  const gift = sent.sendGoodsIds ? shopRow(call, goods, 'goodsId', sent.sendGoodsIds) : undefined
  // A gift must be in state 3 and have isVirtualGoods 1. Leaving the gift out is fine.
  must(!gift || (gift.state === 3 && gift.isVirtualGoods === 1), '赠品须为出售中的实物商品')
  const coupon = sent.sendCouponIds ? shopRow(call, coupons, 'couponId', sent.sendCouponIds) : undefined
  return { fullValue, minusValue, giftGoodsId: gift?.goodsId, couponId: coupon?.couponId }
}

const rowOf = (plan: FullDiscount) => ({ ...planRow(plan), fullId: plan.promotionId, fullName: plan.promotionName })

/**
 * Builds the handlers for one type. deskOf supplies the shared ones and calls the function given
 * here to read a plan from the request, with the type and the seller's shop set by the server, not
 * taken from the sent data.
 */
function family(promotionType: Type) {
  const desk = deskOf(promotionType, 'fullId', (call) => ({
    ...draftOf(call.world, call.data.fullName, call.data),
    promotionType,
    storeId: call.seller().storeId,
    levels: listOf(call.data.ruleJson).map((level) => readLevel(call, promotionType, level)),
  }))
  function detail(call: Call) {
    const plan = desk.one(call)
    const ruleList = plan.levels.map(({ fullValue, minusValue, giftGoodsId, couponId }) => {
      // A level without a gift has no giftGoodsId, so nothing is found and giftList stays
      // undefined. The coupon works the same way.
      const gift = call.world.goods.find(({ goodsId }) => goodsId === giftGoodsId)
      const coupon = call.world.coupons.find((one) => one.couponId === couponId)
      const couponList = coupon && [{ couponId: coupon.couponId, couponContent: contentOf(coupon) }]
      return { fullValue, minusValue, sendIntegral: 0, giftList: gift && [goodsRow(gift)], couponList }
    })
    return { ...rowOf(plan), ruleList }
  }
  // list stands after the spread on purpose: it replaces the desk's own list, which needs the name
  // filter and the row builder as arguments.
  return { ...desk, detail, list: (call: Call) => desk.list(call, call.data.fullName, rowOf) }
}

const [asm, ald, nld] = [family(201), family(203), family(204)]

export default {
  'GET v3/promotion/seller/mobile/fullAsm/list': asm.list,
  'GET v3/promotion/seller/mobile/fullAsm/detail': asm.detail,
  'POST v3/promotion/seller/mobile/fullAsm/add': asm.add,
  'POST v3/promotion/seller/mobile/fullAsm/update': asm.update,
  'POST v3/promotion/seller/mobile/fullAsm/publish': asm.publish,
  'POST v3/promotion/seller/mobile/fullAsm/del': asm.del,
  'POST v3/promotion/seller/mobile/fullAsm/invalid': asm.invalid,
  'GET v3/promotion/seller/mobile/fullAld/list': ald.list,
  'GET v3/promotion/seller/mobile/fullAld/detail': ald.detail,
  'POST v3/promotion/seller/mobile/fullAld/add': ald.add,
  'POST v3/promotion/seller/mobile/fullAld/update': ald.update,
  'POST v3/promotion/seller/mobile/fullAld/publish': ald.publish,
  'POST v3/promotion/seller/mobile/fullAld/del': ald.del,
  'POST v3/promotion/seller/mobile/fullAld/invalid': ald.invalid,
  'GET v3/promotion/seller/mobile/fullNld/list': nld.list,
  'GET v3/promotion/seller/mobile/fullNld/detail': nld.detail,
  'POST v3/promotion/seller/mobile/fullNld/add': nld.add,
  'POST v3/promotion/seller/mobile/fullNld/update': nld.update,
  'POST v3/promotion/seller/mobile/fullNld/publish': nld.publish,
  'POST v3/promotion/seller/mobile/fullNld/del': nld.del,
  'POST v3/promotion/seller/mobile/fullNld/invalid': nld.invalid,
} satisfies Answers<typeof calls.fullAsm> & Answers<typeof calls.fullAld> & Answers<typeof calls.fullNld>
