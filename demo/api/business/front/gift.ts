/*
 * Serves the member who received a gift: the list, one gift, and the exchange that gives it an
 * address. The routes work on `receivedOrders`, so an order number that is not among them is
 * refused as a missing gift. `updateAddress` makes its checks first and then calls `exchangeGift`.
 */
import type * as calls from '@/api/business/front/gift'
import { addressOf, forbiddenAt } from '../../../areas/checkout/submit'
import { productOf } from '../../../areas/goods/find'
import { exchangeGift, giftOf, secondsLeft } from '../../../areas/order/gifts'
import { originOf, receivedOrders } from '../../../areas/order/own'
import { giftRecord } from '../../../areas/order/views'
import { giftRows } from '../../../areas/presents/lists'
import { refuse, sameId, say, type Answers, type Call } from '../../../core'

const received = (call: Call, giftId: string) =>
  receivedOrders(call).find((order) => sameId(order.orderSn, giftId)) ?? refuse(255, '礼品不存在')

/**
 * The map gives the gift states of each tab: state 3 in the first, and 4 and 5 in the second.
 */
export default {
  'GET v3/business/front/gift/list': (call) => giftRows(call, receivedOrders(call), { 1: [3], 2: [4, 5] }),
  'GET v3/business/front/gift/getGift': (call) => {
    const order = received(call, call.data.orderGiftId)
    const { memberName, memberLogo, blessingNotes, coverPath } = giftRecord(call.world, order, originOf(call))!
    return {
      ...{ memberName, blessingNotes, coverPath },
      giftId: order.orderSn,
      orderSn: order.orderSn,
      memberAvatar: memberLogo,
      remainExchangeTime: secondsLeft(order.gift!),
      productVOList: order.lines.map(({ productImage, goodsName, specValues, productNum }) => ({
        mainImage: productImage,
        ...{ goodsName, specValues, productNum },
      })),
    }
  },
  'GET v3/business/front/gift/updateAddress': (call) => {
    const { world, data, member } = call
    const order = received(call, data.giftId)
    // Later states get their own message. `giftOf` then asks for state 3, in which the gift is
    // opened but not exchanged.
    if (order.gift!.giftState > 3) refuse(255, '礼品已兑换')
    const gift = giftOf(order, 3)
    const address = addressOf(world, member(), data.addressId) ?? refuse(255, '地址不存在')
    const goods = order.lines.flatMap((line) => productOf(world, line.productId) ?? [])
    const forbidProvinceInfo = forbiddenAt(world, goods, address)
    // This must stay before `exchangeGift`, so that a forbidden region leaves the gift open for
    // another address.
    if (forbidProvinceInfo.length) refuse(267, '部分商品不支持配送到该地区', { forbidProvinceInfo })
    exchangeGift(world, order, member().memberId, { ...address })
    // Only the text `1` keeps the address visible to the giver. A missing value hides it.
    gift.hidesAddress = data.showAddress !== '1'
    return say('兑换成功')
  },
} satisfies Answers<typeof calls>
