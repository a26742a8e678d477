/*
 * Derives the icon, tone, title and text lines for an order's state from the order and a countdown
 * text. `headerOf` takes the look from a table and the lines from `next`, which may contain empty
 * or missing entries; they are filtered out at the end. Nothing is stored between calls, so a
 * changed `stateTime` shows only after another call.
 */
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import type { Tone } from '@/components/controls/types'
import { activity, isBalanceOf, isGift, state, type Order } from './record'

export interface StateHeader {
  icon: string
  tone: Tone
  title: string
  /** The next step and its time, or why the order was cancelled. */
  lines: string[]
}

const LOOKS: Record<number, Pick<StateHeader, 'icon' | 'tone'> | undefined> = {
  [state.TO_PAY]: { icon: 'clock-o', tone: 'red' },
  [state.PAID]: { icon: 'passed', tone: 'orange' },
  [state.SHIPPED]: { icon: 'logistics', tone: 'orange' },
  [state.COMPLETED]: { icon: 'checked', tone: 'green' },
  [state.AFTER_SALE]: { icon: 'after-sale', tone: 'grey' },
}
const OVER = { icon: 'close', tone: 'grey' } as const

/**
 * States without an entry in `LOOKS`, such as 0 (cancelled) and 50 (closed), get the grey look of
 * `OVER`.
 */
export const looksOf = (orderState: number) => LOOKS[orderState] ?? OVER

/**
 * A gift order without a `giftStateValue` falls back to the ordinary state text.
 */
export const stateText = (order: Order) => (isGift(order) && order.giftStateValue) || order.orderStateValue

function untilPaid(order: BuyerOrder, stateTime: string) {
  const { orderType, presellInfo, ladderGroupDetailInfo } = order
  // This must come before the check of `stateTime`: while a presale balance is not open yet, the
  // countdown runs with an empty text, and the line with the opening time would be lost.
  if (isBalanceOf(order, activity.PRESALE) && !presellInfo?.isStartRemainPay)
    return `${presellInfo?.remainStartTime ?? ''} 开始付尾款`
  if (!stateTime && orderType !== activity.SECKILL) return ''
  // For a ladder group balance with `depositRemainTime` 30, the countdown leads to the creation of
  // the balance ("生成"). At 0, below 0 or without a value, the comparison is false and the text
  // announces the automatic closing.
  const isMaking = isBalanceOf(order, activity.LADDER) && Number(ladderGroupDetailInfo?.depositRemainTime) > 0
  return `剩余${stateTime}${isMaking ? '生成' : '自动关闭'}`
}

function next(order: BuyerOrder, stateTime: string) {
  const { orderState, orderType, presellInfo, refuseReason, refuseRemark } = order
  switch (orderState) {
    case state.TO_PAY:
      return [untilPaid(order, stateTime)]
    case state.PAID:
      return [orderType === activity.PRESALE && presellInfo?.deliverTime ? `${presellInfo.deliverTime} 开始发货` : '']
    case state.SHIPPED:
      return [stateTime && `还剩${stateTime}自动确认`]
    case state.CANCELLED:
      return [refuseReason, refuseRemark]
    default:
      return []
  }
}

/** Returns the content of the coloured band at the top of the order page. `stateTime` is the countdown. */
export const headerOf = (order: BuyerOrder, stateTime: string): StateHeader => ({
  ...looksOf(order.orderState),
  title: order.orderState === state.AFTER_SALE ? '售后中' : stateText(order),
  lines: next(order, stateTime).filter((line) => !!line) as string[],
})
