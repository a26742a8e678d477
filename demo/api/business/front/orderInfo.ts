/*
 * Lists a member's orders, shows one in detail and prepares gifts for sharing. `listed` does the
 * filtering and sorting, and `paged` cuts its result into pages. The detail route accepts any
 * order that `sharedOrder` finds, while the sharing routes need `ownOrder`.
 */
import type * as calls from '@/api/business/front/orderInfo'
import { storeOf } from '../../../areas/goods/find'
import { giftOf, giveGift } from '../../../areas/order/gifts'
import { originOf, ownOrder, ownOrders, sharedOrder } from '../../../areas/order/own'
import type { Order } from '../../../areas/order/records'
import { awaitsShop, detailFor, giftRecord, orderRow } from '../../../areas/order/views'
import { storePoster } from '../../../codes'
import { DAY, paged, refuse, sameId, timeText, whole, type Answers, type Call } from '../../../core'

/**
 * The position in this list is the id that `timeList` gives to the app and `listed` reads back, so
 * a new period in the middle would shift the later ids. 0 days means no limit.
 */
const PERIODS: [name: string, days: number][] = [
  ['全部', 0],
  ['近一周', 7],
  ['近一个月', 30],
  ['近三个月', 90],
  ['近半年', 180],
]

function listed(call: Call) {
  const { world, data } = call
  // A missing, non-numeric or unknown id falls back to 0 days. Id 2 gives 30 days.
  const days = PERIODS[Number(data.time) || 0]?.[1] ?? 0
  // Times are compared as text. The empty text sorts before any other, so without a period every
  // order passes.
  const since = days ? timeText(Date.now() - days * DAY) : ''
  const keyword = String(data.keyword ?? '').trim()
  // A keyword may match the order number, the shop name or the name of any of the goods.
  const texts = (order: Order) => [
    order.orderSn,
    storeOf(world, order.storeId)!.storeName,
    ...order.lines.map((line) => line.goodsName),
  ]
  // A filter that was not sent lets orders through, except that a missing `giftOrderType` means 1.
  // The newest orders come first, and the order number decides between equal times so that the
  // pages stay stable.
  return ownOrders(call)
    .filter(
      (order) =>
        order.giftOrderType === (Number(data.giftOrderType) || 1) &&
        (!data.orderState || sameId(order.orderState, data.orderState)) &&
        (!Number(data.isConfirmOrderState) || awaitsShop(order)) &&
        (Number(data.evaluateState) !== 1 || order.evaluateState !== 3) &&
        order.createTime >= since &&
        (!keyword || texts(order).some((text) => text.includes(keyword))),
    )
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.orderSn.localeCompare(a.orderSn))
    .map((order) => orderRow(world, order, originOf(call)))
}

export default {
  'GET v3/business/front/orderInfo/timeList': (call) =>
    whole(
      call,
      PERIODS.map(([name], id) => ({ id, name })),
    ),
  'GET v3/business/front/orderInfo/list': (call) => paged(call, listed(call)),
  'POST v3/business/front/orderInfo/detail': (call) =>
    detailFor(call.world, sharedOrder(call), originOf(call), call.member().memberId),
  'GET v3/business/front/orderInfo/giftSharePoster': async (call) => {
    const order = ownOrder(call)
    // Called only for its check of the gift state, before a poster is drawn.
    giftOf(order, 1, 2, 3, 4, 5)
    // The poster shows the first line, even if the gift has several.
    const [{ productImage: picture, goodsName: title }] = order.lines
    const { responseId } = await storePoster(call, {
      picture,
      title,
      highlight: '送你一份心意',
      link: call.data.currentUrl,
    })
    return { responseId }
  },
  'GET v3/business/front/orderInfo/giftShare': (call) => giveGift(ownOrder(call)),
  'GET v3/business/front/orderInfo/getShareInfo': (call) => {
    const order = ownOrder(call)
    const gift = giftRecord(call.world, order, originOf(call)) ?? refuse(255, '该订单不是礼品订单')
    return { ...gift, goodsName: order.lines[0].goodsName }
  },
} satisfies Answers<typeof calls>
