import type { GiftListRow } from '@/api/business/front/gift'
import type { BuyerOrder, OrderRow } from '@/api/business/front/orderInfo'
import type { Side } from '@/features/order/buttons'
import { gift } from '@/features/order/record'
import { safeDecode } from '@/platform/page'
import { momentIn } from '@/utils/clock'

/** Filters of the gift lists. Their values are not gift states. */
export const FILTERS: Record<Side, { value: number; label: string }[]> = {
  send: [
    { value: -1, label: '全部' },
    { value: 1, label: '待送出' },
    { value: 2, label: '已送出' },
    { value: 3, label: '待领取' },
  ],
  receive: [
    { value: -1, label: '全部' },
    { value: 1, label: '待兑换' },
    { value: 2, label: '已兑换' },
  ],
}

/** Returns a row of the gift list as an order, for the order actions. `until` is the end of its countdown. */
export const asOrder = (row: GiftListRow): OrderRow & { until: number } => ({
  ...{ parentSn: '', paySn: '', orderStateValue: '', orderType: 0, orderSubState: 0, giftOrderType: 2 },
  ...row,
  orderGiftVO: row,
  goodsNum: row.orderProductListVOList.length,
  totalMoney: row.orderAmount,
  until: momentIn(row.giftState === gift.GIVEN ? row.giftCollectionLeaveTime : row.giftRedemptionLeaveTime),
})

export const showsAddress = ({ giftState = 0, showAddress }: BuyerOrder, side: Side) =>
  giftState >= gift.FREIGHT_DUE && (side === 'receive' || showAddress === 1)

/** Returns the gift's id and creation time from the query. A scanned code has both in `scene`. */
export function openingKey({ scene, orderGiftId = '', createTime }: Record<string, string | undefined>) {
  if (!scene) return { orderGiftId, createTime: safeDecode(createTime) }
  const [id, time = ''] = safeDecode(safeDecode(scene)).split(',')
  return { orderGiftId: id, createTime: time }
}
