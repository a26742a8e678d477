/*
 * Builds the price rows of an order and its total. `amountsOf` serves the ordinary view and has a
 * branch of its own for unpaid presales and ladder groups, which are paid in two stages.
 * `giverAmounts` serves the giver of a gift. Both end their rows with `discounts`, which leaves
 * out amounts that are not above zero.
 */
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import { twoDecimals } from '@/utils/money'
import type { Amount } from '@/utils/types'
import { activity, gift, isBooking, isGift, stage, state } from './record'

interface AmountRow {
  label: string
  value: string
  /** Says whether the coupon was returned after a cancellation or refund. `why` has the reason. */
  returned?: string
  why?: string
}

export interface Amounts {
  rows: AmountRow[]
  /**
   * Unlike the rows, whose values are finished texts with a currency sign, the total keeps the raw
   * amount.
   */
  total: { label: string; value: Amount | undefined }
}

/**
 * Null becomes 0 and a missing amount becomes NaN. Neither is above 0, and nor is '0.00'.
 */
const isSet = (amount: Amount | null | undefined) => Number(amount) > 0
/**
 * An amount of 3 becomes "-¥3", and a missing one "-¥0".
 */
const off = (label: string, amount: Amount | null | undefined): AmountRow => ({ label, value: `-¥${amount ?? 0}` })

/**
 * A code without an entry gives `undefined`, which adds nothing when it is spread into a row.
 */
const RETURNS: Record<number, Pick<AmountRow, 'returned' | 'why'> | undefined> = {
  1: { returned: '已退回墟券' },
  2: { returned: '无法退回墟券', why: '因用券商品未全部退回' },
}

/** Whether the freight is shown. For a gift it is known only when the giving is complete. */
function isFreightShown(order: BuyerOrder) {
  // Bookings leave first, so no later state can show freight for them. An unpaid or cancelled gift
  // shows none either, because its state is not above `PAID`.
  if (isBooking(order)) return false
  const isGiftReady = order.orderState === state.PAID && order.giftState === gift.COMPLETE
  return !isGift(order) || isGiftReady || order.orderState > state.PAID
}

/**
 * `isSettled` allows the notes about returned coupons. Without it the return codes are ignored.
 */
function discounts(order: BuyerOrder, isSettled: boolean): AmountRow[] {
  const { platformVoucherAmount, storeVoucherAmount, platformCoinAmount, lotteryAmount, integralCashAmount } = order
  const returnOf = (code?: number) => (isSettled ? RETURNS[code ?? 0] : undefined)
  // An unset amount leaves `false` in the list, which the filter at the end removes. The entries
  // are in display order.
  return [
    isSet(platformVoucherAmount) && {
      ...off('平台墟券', platformVoucherAmount),
      ...returnOf(order.returnPlatformCouponState),
    },
    isSet(storeVoucherAmount) && { ...off('网店墟券', storeVoucherAmount), ...returnOf(order.returnStoreCouponState) },
    isSet(platformCoinAmount) && off('墟币支付', platformCoinAmount),
    isSet(lotteryAmount) && off(order.redPacketType === 1 ? '现金红包支付' : '商品红包支付', lotteryAmount),
    isSet(integralCashAmount) && off('积分抵扣', integralCashAmount),
  ].filter((row) => !!row)
}

/** Returns the amounts of an order. A paid ladder group (阶梯团) has none: the card of its payment stages shows them. */
export function amountsOf(order: BuyerOrder): Amounts | undefined {
  const { orderState, orderType, orderSubState, totalMoney, fullDiscountAmount, totalExpress, actualPayment } = order
  const isToPay = orderState === state.TO_PAY
  const isLadder = orderType === activity.LADDER
  if (isLadder && !isToPay) return undefined

  const freight = { label: '运费', value: `¥${totalExpress ?? 0}` }
  const fullOff = off('满优惠', fullDiscountAmount)
  // These orders get no row for the goods total, and their total depends on the current stage.
  if (isToPay && (isLadder || orderType === activity.PRESALE)) {
    const remainAmount = (isLadder ? order.ladderGroupDetailInfo : order.presellInfo)?.remainAmount
    // A balance of 0 counts as known and shows the freight. Only a missing or empty one hides it.
    const hasFreight = (remainAmount ?? '') !== '' && !isBooking(order)
    // At the deposit stage money is due whatever the balance is. Later, only a balance above 0 is
    // due.
    const isDue = orderSubState === stage.DEPOSIT || isSet(remainAmount)
    return {
      rows: [
        ...(isLadder && !isSet(fullDiscountAmount) ? [] : [fullOff]),
        ...(hasFreight ? [freight] : []),
        ...discounts(order, false),
      ],
      total: { label: isDue ? '需付款' : '实付款', value: actualPayment },
    }
  }
  // The same flag decides the freight row and the "(含运费)" in the total, so the two cannot
  // disagree.
  const hasFreight = isFreightShown(order)
  return {
    rows: [
      { label: isToPay ? '商品总额' : '商品合计', value: `¥${isToPay ? twoDecimals(totalMoney) : totalMoney}` },
      fullOff,
      ...(hasFreight ? [freight] : []),
      ...discounts(order, !isToPay),
    ],
    total: { label: `实付款${hasFreight ? '(含运费)' : ''}`, value: actualPayment },
  }
}

/** Returns the amounts that the giver of a paid gift sees under its goods. */
export function giverAmounts(order: BuyerOrder): Amounts | undefined {
  const { orderState, orderType, giftState = 0, totalMoney, fullDiscountAmount, totalExpress, actualPayment } = order
  // Returns nothing for a gift that is given but not yet accepted, so the freight check below does
  // not meet `GIVEN`.
  if (orderState === state.TO_PAY || orderType === activity.LADDER || giftState === gift.GIVEN) return undefined
  const hasFreight = giftState > gift.PAID && giftState !== gift.FREIGHT_DUE
  // While the freight is due, its row is hidden and the total says that it is not included. States
  // without an entry get no note.
  const note = { [gift.FREIGHT_DUE]: '(不包含运费)', [gift.COMPLETE]: '(含运费)' }[giftState] ?? ''
  return {
    rows: [
      { label: '商品合计', value: `¥${totalMoney}` },
      off('满优惠', fullDiscountAmount),
      ...(hasFreight ? [{ label: '运费', value: `¥${totalExpress ?? 0}` }] : []),
      ...discounts(order, false),
    ],
    total: { label: `实付款${note}`, value: actualPayment },
  }
}
