import type { IntegralOrder, IntegralOrderDetail } from '@/api/integral/front/order'
import type { NumAction } from '@/features/goods/state'
import { safeDecode, type Query } from '@/platform/page'
import { parseTime } from '@/utils/countdown'
import type { Amount } from '@/utils/types'

export const ORDER_LIST = '/standard/point/order/list'

/** Returns the id of the product to show. A scanned code has it as the first value of `scene`, encoded twice. */
export const askedProduct = ({ scene, productId = '' }: Query) =>
  scene ? safeDecode(safeDecode(scene)).split(',')[0] : productId

const MAX_PIECES = 999

/** Returns the quantity after a tap on minus or plus, or after typing. */
export function editNum(typed: number | string, action: NumAction, stock: number) {
  const text = String(typed)
  const pieces = /^0|\./.test(text) || Number(text) <= 0 ? 1 : Number(text.replace(/\D/g, ''))
  if (action === 'reduce') return Math.max(1, pieces - 1)
  return Math.max(1, Math.min(action === 'add' ? pieces + 1 : pieces, stock, MAX_PIECES))
}

/** Formats an amount of money with two decimals. Zero becomes an empty text. */
export const cashOf = (amount: Amount | null | undefined) => (Number(amount) ? Number(amount).toFixed(2) : '')

export const state = { CANCELLED: 0, TO_PAY: 10, PAID: 20, SHIPPED: 30, COMPLETED: 40 }

export const ACTIONS = {
  cancel: '取消订单',
  pay: '立即支付',
  logistics: '查看物流',
  receive: '确认收货',
  delete: '删除订单',
}
export type Action = keyof typeof ACTIONS

const BY_STATE: Record<number, Action[] | undefined> = {
  [state.CANCELLED]: ['delete'],
  [state.TO_PAY]: ['cancel', 'pay'],
  [state.SHIPPED]: ['logistics', 'receive'],
  [state.COMPLETED]: ['logistics', 'delete'],
}

export const isDelivered = ({ isVirtualGoods }: { isVirtualGoods: number }) => Number(isVirtualGoods) === 1

export const actionsOf = (order: Pick<IntegralOrder, 'orderState' | 'isVirtualGoods'>) =>
  (BY_STATE[order.orderState] ?? []).filter((action) => action !== 'logistics' || isDelivered(order))

const MINUTE_MS = 60_000
const TO_PAY_MS = 86_400_000

/** Returns the minute in which an order closes or is confirmed automatically, or NaN if it does neither. */
export function deadlineOf(order: Pick<IntegralOrderDetail, 'orderState' | 'createTime' | 'autoReceiveTime'>) {
  const moments: Record<number, number | undefined> = {
    [state.TO_PAY]: parseTime(order.createTime) + TO_PAY_MS,
    [state.SHIPPED]: parseTime(order.autoReceiveTime),
  }
  return Math.floor((moments[order.orderState] ?? NaN) / MINUTE_MS) * MINUTE_MS
}

/** Formats the time left. With less than two minutes left, the text is empty. */
export function timeLeftText(seconds: number) {
  const [days, hours, minutes] = [seconds / 86400, (seconds / 3600) % 24, (seconds / 60) % 60].map(Math.floor)
  if (days) return `${days} 天 ${hours} 小时 ${minutes} 分钟 `
  if (hours) return `${hours} 小时 ${minutes} 分钟 `
  return minutes > 1 ? `${minutes} 分钟 ` : ''
}

const LOG_LABELS: Record<number, string | undefined> = {
  10: '创建时间：',
  20: '付款时间：',
  30: '发货时间：',
  40: '完成时间：',
}

export const historyOf = ({ orderLogList }: IntegralOrderDetail) =>
  (orderLogList ?? [])
    .map(({ orderStateLog, logTime }) => ({ label: LOG_LABELS[orderStateLog] ?? '取消时间：', value: logTime }))
    .reverse()
