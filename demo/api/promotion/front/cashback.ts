/*
 * Serves the pages of a cashback activity, in which buyers wait in a queue for a reward. Most
 * calls find the activity with `cashbackOf` and read its `queue` or its `listedIds`. A place with
 * a `receiveTime` counts as paid out, and one without it as still waiting; the sums on the index
 * page rest on this. The product call goes through `askedActivity` and works out the reward for a
 * given payment.
 */
import type * as calls from '@/api/promotion/front/cashback'
import { cashbackOf, rewardOf, sumOf } from '../../../areas/cashback/queue'
import type { Place } from '../../../areas/cashback/records'
import { goodsOf, storeOf } from '../../../areas/goods/find'
import { goodsCard } from '../../../areas/goods/goods'
import { askedActivity } from '../../../areas/promotion/detail'
import { storeCard } from '../../../areas/shop/stores'
import { appLink, storePoster } from '../../../codes'
import { paged, whole, type Answers, type Call } from '../../../core'

const RULES =
  '<p>1. 活动期间购买活动商品，付款后按先后顺序排队。</p><p>2. 轮到您时，奖励直接存入余额，可在钱包中查看。</p><p>3. 订单退款后退出排队，已到账的奖励从退款中扣除。</p>'

/**
 * Cuts the places to the first 100, so the caller must put them in order first. `isPay` is 0 for a
 * place without an `orderSn`.
 */
const rowsOf = (call: Call, places: Place[]) => ({
  list: whole(call, places.slice(0, 100)).map(({ orderSn, memberName, amount, addTime, receiveTime }) => ({
    isPay: orderSn ? 1 : 0,
    ...{ memberName, amount, addTime, receiveTime },
  })),
})

export default {
  'GET v3/promotion/front/cashback/index': ({ world, data, guest }) => {
    const { activityName, banner, activityType, startTime, endTime, queue } = cashbackOf(world, data.promotionId)
    const own = queue.filter(({ memberId }) => memberId === guest()?.memberId)
    // `totalCashbackAmount` counts what the whole queue has received. The two member sums split
    // the member's own places: waiting in `memberCashbackAmount`, received in
    // `memberReceiveAmount`.
    return {
      ...{ activityName, banner, activityType, startTime, endTime },
      activityRule: RULES,
      totalCashbackAmount: sumOf(queue.filter((place) => place.receiveTime)),
      memberCashbackAmount: sumOf(own.filter((place) => !place.receiveTime)),
      memberReceiveAmount: sumOf(own.filter((place) => place.receiveTime)),
    }
  },
  'GET v3/promotion/front/cashback/goodsList': (call) => {
    const { world, data } = call
    // `listedIds` is read as goods ids here and as shop ids in the shop list. An id that is not
    // found gives an empty array, which `flatMap` drops.
    const goods = cashbackOf(world, data.promotionId).listedIds.flatMap((id) => goodsOf(world, id) ?? [])
    const activityList = [{ name: '排队免单', color: ['#e8590c', '#da1212'] }]
    // Filters by state before paging, so goods in another state leave no gaps on a page.
    return paged(
      call,
      goods.filter((one) => one.state === 3).map((one) => ({ ...goodsCard(world, one, call.guest()), activityList })),
    )
  },
  'GET v3/promotion/front/cashback/storeList': (call) => {
    const { world, data } = call
    const stores = cashbackOf(world, data.promotionId).listedIds.flatMap((id) => storeOf(world, id) ?? [])
    return paged(
      call,
      stores.map((store) => storeCard(world, store)),
    )
  },
  'GET v3/promotion/front/cashback/share/wechat': (call) => {
    const { activityName, banner } = cashbackOf(call.world, call.data.promotionId)
    return { title: activityName, subtitle: '下单排队，按顺序返现', image: appLink(call, banner) }
  },
  'GET v3/promotion/front/cashback/share/poster': async (call) => {
    const { activityName: title, banner } = cashbackOf(call.world, call.data.promotionId)
    // The poster needs a square picture: uses the banner's motif without its text.
    const picture = banner.replace('slide', 'logo').split('?')[0]
    const { fileUrl } = await storePoster(call, { picture, title, link: call.data.shareUrl })
    return { fileUrl }
  },
  'GET v3/promotion/front/cashback/rank100': (call) => rowsOf(call, cashbackOf(call.world, call.data.cashbackId).queue),
  'GET v3/promotion/front/cashback/newList': (call) => {
    // `filter` makes a new array, so the sort below does not reorder the stored queue, whose order
    // the `rank100` call shows. The newest places come first.
    const taken = cashbackOf(call.world, call.data.cashbackId).queue.filter(({ orderSn }) => orderSn)
    return rowsOf(
      call,
      taken.sort((a, b) => b.addTime.localeCompare(a.addTime)),
    )
  },
  'GET v3/promotion/front/cashback/productCashInfo': (call) => {
    const { activity, common } = askedActivity(call, 602)
    // Works out the buyer's amount from `payAmount`, while `spreaderAmount` comes unchanged from
    // the activity.
    const finalAmount = rewardOf(activity, call.data.payAmount)
    return { ...common, finalAmount, spreaderAmount: activity.spreaderAmount }
  },
} satisfies Answers<typeof calls>
