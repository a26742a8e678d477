/*
 * Answers the shop front's requests about promotions, coupons, coins and sign-in, with a table
 * from method and path to handler. The handlers look up records in the shared `world` and leave
 * prices, rows and the taking of coupons to the area modules, but change reminders themselves.
 * `guest()` may give nothing, while the result of `member()` is used without a check. `refuse`
 * ends the call, so later lines rely on what was tested before it.
 */
import { paged, refuse, sameId, say, whole, type Call, type Routes } from '../core'
import { bestCoupon, couponRow, memberCouponRow, takeCoupon } from '../areas/coupon/coupons'
import { priceNow } from '../areas/goods/goods'
import { activityDetail, openTeams } from '../areas/promotion/promotions'
import { productOf } from '../areas/goods/find'
import { pinsNow, seckillNow } from '../areas/promotion/liveBlocks'

/**
 * The `publishType` for which the coupon centre returns only welcome coupons; another or a missing
 * value gives the whole offered list.
 */
const HOME_POPUP = 10
/** Coupons that lists show; those of shop visits come with the visit. */
const offered = ({ world, guest }: Call) =>
  world.coupons.filter((coupon) => !coupon.isVisit).map((coupon) => couponRow(world, coupon, guest()))
/** Welcome coupons that the member has not taken; the first is for new members. */
const welcome = (call: Call) =>
  offered(call)
    .slice(0, 2)
    .map((row, at) => ({ ...row, publishCrowd: at + 1 }))
    .filter((row) => row.isReceive === 1)

/** An activity's record for the product of the call. */
const detail = (promotionType: number) => (call: Call) => {
  const { world, data } = call
  const activity = world.activities.find(
    (one) => one.promotionType === promotionType && sameId(one.promotionId, data.promotionId),
  )
  const found = productOf(world, data.productId)
  // A product that is not found gives undefined, which does not equal the activity's goods, so
  // this also covers a missing product and one of other goods.
  if (!activity || found?.goods.goodsId !== activity.goodsId) refuse(255, '活动不存在或已结束')
  return activityDetail(world, activity, found.product, call.guest()?.memberId)
}

export default {
  'GET seckill/detail': detail(104),
  'GET usual/detail': detail(106),
  'GET preSell/detail': detail(103),
  'GET ladder/group/detail': detail(105),
  'GET spell/detail': detail(102),
  'GET cashback/productCashInfo': detail(602),
  'GET seckill/getStock': ({ world, data }) => {
    const activity = world.activities.find(
      (one) => one.promotionType === 104 && sameId(one.promotionId, data.promotionId),
    )
    // An unknown promotion has stock 0. The type is tested again because `find` does not narrow it
    // for TypeScript.
    return { stock: activity?.promotionType === 104 ? activity.seckillStock : 0 }
  },
  'GET seckill/getIndexSeckillInfo': ({ world, data }) => {
    const now = seckillNow(world)
    return sameId(now.seckillId, data.seckillId) ? now : null
  },
  'GET seckill/randomGoodsList': ({ world }) => ({ list: seckillNow(world).randomSeckillGoodsList }),
  'GET spell/list': ({ world }) => ({ goodsList: pinsNow(world) }),
  'POST seckill/isRemind': ({ world, data, member }) => {
    const { memberId } = member()
    const activity = world.activities.find(
      (one) => one.promotionType === 104 && sameId(one.stageProductId, data.stageProductId),
    )
    if (activity?.promotionType !== 104) refuse(255, '活动已结束')
    const on = !activity.remindMemberIds.includes(memberId)
    // Removing the member first prevents duplicates, and concatenating the empty array adds
    // nothing. With members 3 and 7 listed, a call by 7 leaves 3; the next call adds 7 again.
    activity.remindMemberIds = activity.remindMemberIds.filter((id) => id !== memberId).concat(on ? memberId : [])
    return say(on ? '开抢前5分钟提醒您' : '已取消提醒')
  },
  'GET spell/teamList': (call) => {
    const activity = call.world.activities.find((one) => sameId(one.promotionId, call.data.spellId))
    return { list: activity?.promotionType === 102 ? openTeams(call.world, activity, call.guest()) : [] }
  },
  // Every member may buy two of a special-price goods.
  'GET bargainGoods/getLimitNum': () => ({ limitNum: 2 }),

  'GET coupon/storeCouponList': (call) => {
    const own = offered(call).filter((row) => sameId(row.storeId, call.data.storeId))
    return paged(call, own)
  },
  'GET coupon/couponCenter': (call) => ({
    couponList: whole(call, Number(call.data.publishType) === HOME_POPUP ? welcome(call) : offered(call)),
  }),
  'GET coupon/oneTouchReceiveCoupon': (call) => {
    const own = call.member()
    // `welcome` cuts the list to two before it drops the taken ones, so a third coupon does not
    // move up. Once both are taken, the call is refused.
    const rows = welcome(call)
    if (!rows.length) refuse(255, '您已经领过了')
    for (const row of rows)
      takeCoupon(
        call.world,
        call.world.coupons.find((one) => one.couponId === row.couponId)!,
        own,
      )
  },
  'GET coupon/receiveCoupon': ({ world, data, member }) => {
    const own = member()
    const coupon = world.coupons.find((one) => sameId(one.couponId, data.couponId)) ?? refuse(255, '墟券不存在')
    const taken = takeCoupon(world, coupon, own)
    // `takeCoupon` returns a text as the reason for a refusal, otherwise the member's new coupon.
    if (typeof taken === 'string') refuse(255, taken)
    return say('领取成功!', { ...couponRow(world, coupon, own), publishValue: taken.value })
  },
  'GET coupon/list': (call) => {
    const { memberId } = call.member()
    const own = call.world.memberCoupons
      .filter((one) => one.memberId === memberId)
      .map((one) => memberCouponRow(call.world, one))
    // Filters before paging, so that a page holds only coupons in the wanted state.
    return paged(
      call,
      own.filter((row) => sameId(row.useState, call.data.useState)),
    )
  },
  'GET coupon/queryBestCoupon': ({ world, data }) => {
    const { goods, product } = productOf(world, data.productId) ?? refuse(255, '商品不存在')
    // A `productPrice` that is missing, zero or not a number falls back to the product's current
    // price.
    return { finalPrice: bestCoupon(world, goods, Number(data.productPrice) || priceNow(world, product)) }
  },

  // The address to draw has gone to the poster service with the job; here every poster looks the same.
  'GET promotion/share/getSharePosterOSSurl': () => ({
    fileUrl: '/img/poster/red-envelope-red.svg?text=送你一份心意&small=打开看看吧',
  }),
  'GET platformCoin/summary': ({ member }) => ({ availableAmount: member().coins }),
  'GET sign/activity/detail': ({ world, member }) => {
    member()
    return {
      isSign: 1,
      isRemind: Number(world.settings.sign_remind),
      notice: { imgPath: '/img/poster/basket-mint.svg?text=今天签到了吗&small=签到领积分，积分换好礼' },
    }
  },
  'GET fair/today': () => ({ fairDay: false, fairName: '古市', fairLunarDateName: '逢三、逢八' }),
} satisfies Routes
