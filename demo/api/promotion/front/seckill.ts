/*
 * Serves seckill deals, promotion type 104, from the activities in the demo world. Lists are built
 * by seckillRows with a test that differs by screen, and are then cut by paged or returned through
 * whole. Reminders are the one thing changed here: isRemind switches a member's id in
 * remindMemberIds, and the detail reads the same array.
 */
import type * as calls from '@/api/promotion/front/seckill'
import { isOver, isRunning } from '../../../areas/goods/goods'
import { askedActivity } from '../../../areas/promotion/detail'
import { seckillNow } from '../../../areas/promotion/liveBlocks'
import { labelsOf } from '../../../areas/zones/lists'
import { askedSeckill, bannerOf, seckillRows, stageRows } from '../../../areas/zones/seckill'
import { paged, refuse, sameId, say, whole, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/seckill/detail': (call) => {
    // Guests may open the detail: without a member the id 0 is looked up, so isRemind is false
    // unless 0 is in the list.
    const { activity, product, common, price, state } = askedActivity(call, 104)
    return {
      ...common,
      state,
      seckillPrice: price,
      isRemind: activity.remindMemberIds.includes(call.guest()?.memberId ?? 0),
      stageProductId: activity.stageProductId,
      upperLimit: common.buyLimit,
      productStock: product.productStock,
      seckillStock: activity.stocks[product.productId],
    }
  },
  'GET v3/promotion/front/seckill/getStock': ({ world, data }) => {
    const activity = world.activities.find(
      (one) => one.promotionType === 104 && sameId(one.promotionId, data.promotionId),
    )
    // A missing activity, or a product without a stock entry, counts as stock 0 instead of being
    // refused.
    return { stock: activity?.stocks?.[Number(data.productId)] ?? 0 }
  },
  'GET v3/promotion/front/seckill/getIndexSeckillInfo': ({ world, data }) => {
    const now = seckillNow(world)
    // Answers only for the current seckill. Any other id gives null.
    return sameId(now.seckillId, data.seckillId) ? now : null
  },
  'GET v3/promotion/front/seckill/randomGoodsList': ({ world }) => ({ list: seckillNow(world).randomSeckillGoodsList }),
  'GET v3/promotion/front/seckill/listStoreGoods': (call) => ({
    // A `seckillId` comes from a block on a shop's decorated page, which shows only running seckills.
    list: whole(
      call,
      seckillRows(call, (one) => (call.data.seckillId ? isRunning(one) : !isOver(one))),
    ),
  }),
  'GET v3/promotion/front/seckill/banner': (call) => ({
    seckillName: askedSeckill(call).seckillName,
    banner: JSON.stringify(bannerOf(call.world)),
  }),
  'GET v3/promotion/front/seckill/getSeckillLabel': ({ world }) => ({ list: labelsOf(world, 104) }),
  'GET v3/promotion/front/seckill/getSeckillStage': (call) => ({ list: whole(call, stageRows(call)) }),
  'GET v3/promotion/front/seckill/goodsList': (call) =>
    paged(
      call,
      seckillRows(call, (one) => sameId(one.stageId, call.data.stageId)),
    ),
  'POST v3/promotion/front/seckill/isRemind': ({ world, data, member }) => {
    const { memberId } = member()
    const activity = world.activities.find(
      (one) => one.promotionType === 104 && sameId(one.stageProductId, data.stageProductId),
    )
    // The search has already tested the type. Repeating it here covers the case of no match and
    // also narrows the type, so that remindMemberIds can be used below.
    if (activity?.promotionType !== 104) refuse(255, '活动已结束')
    // Must be read before the next line changes the list, because the message depends on it too.
    const on = !activity.remindMemberIds.includes(memberId)
    // The id is removed first and added back only when switching on, so a member is listed at most
    // once.
    activity.remindMemberIds = activity.remindMemberIds.filter((id) => id !== memberId).concat(on ? memberId : [])
    return say(on ? '开抢前5分钟提醒您' : '已取消提醒')
  },
} satisfies Answers<typeof calls>
