/*
 * Prices an accepted quote and turns it into an order. The query gives the choice, the price load
 * fills the snapshot, and submit sends both with a request id. A successful answer goes to goOn,
 * which leaves for payment or the order page. If the order turns out to exist already, or the
 * response was lost, submit looks it up and goes through goToFormer, which asks first when that
 * order differs from the quote shown.
 */
import { computed } from 'vue'
import type { QuoteSnapshot } from '@/api/zozorazor/deals'
import { orderCreate, orderMine, orderQuote } from '@/api/zozorazor/ly'
import type { LyOrderRow } from '@/api/zozorazor/records'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { modal, toast } from '@/platform/ui'
import { parseTime } from '@/utils/countdown'
import { useLoad } from '@/utils/load'
import { toCents } from '@/utils/money'
import { dataOf, isOutcomeUnknown, Refusal, sayNothing, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { clearRequestId, failsWith, genRequestId, OFFLINE } from '../shared/client'
import { codeOf, fails, usableId } from '../shared/steps'
import { fmtMoney, lyOrderState } from '../shared/texts'

const ORDERED = '订单已提交，请到「我的订单」查看'
export const EXPIRED = '价格已过期，请重新核算'

const textOf = (answer?: Answer & { message?: string }) => answer?.msg || answer?.message || ''
/**
 * The code alone is not enough, because the backend also uses 200106 for other refusals, such as
 * too frequent requests. The message has to say that an order exists.
 */
const isOrdered = (failure: unknown) =>
  failure instanceof Refusal && Number(codeOf(failure)) === 200106 && /已(生成|发起)订单/.test(textOf(failure.answer))

export function useOrdering() {
  const page = usePage()
  const { query } = page
  const choice = {
    itemId: usableId(query.itemId),
    mmId: usableId(query.mmId),
    quoteId: usableId(query.quoteId),
    quoteVersion: usableId(query.quoteVersion),
    payMode: usableId(query.payMode) || 1,
  }
  const { itemId } = choice
  const isUsable = !!(itemId && choice.quoteId)
  // Without a match or quote id this resolves to an empty snapshot and sends no request;
  // withoutPrice then explains what is missing.
  const price = useLoad(async (): Promise<QuoteSnapshot> => (isUsable ? dataOf(orderQuote(choice), {}) : {}), {
    report: failsWith('算价失败', null),
  })
  const snapshot = computed(() => price.data ?? {})
  const validUntil = computed(() => parseTime(snapshot.value.expireTime))
  const withoutPrice = computed(() => {
    if (!isUsable) return '缺少报价信息，请先在议价页面接受红娘报价'
    if (price.loading) return '正在核算价格…'
    if (!price.failed) return '暂无可用报价，请先与红娘完成议价'
    // A Refusal carries the backend's own message. Other failures are shown as being offline.
    return price.failure instanceof Refusal ? textOf(price.failure.answer) || '算价失败' : OFFLINE
  })

  function goOn({ orderId, orderStatus }: Partial<LyOrderRow>) {
    // Without an id there is no page to open, so the user is pointed to the order list and the
    // request id is kept.
    if (!orderId) return toast(ORDERED)
    clearRequestId('order', itemId)
    toast(page.isTop ? '订单已生成，正在跳转' : ORDERED)
    return page.leave(
      `${orderStatus === lyOrderState.TO_PAY ? '/ly/pay/index' : '/ly/order/confirm'}?orderId=${orderId}`,
      400,
    )
  }

  /** Whether an existing order has another matchmaker or price than the quote on this page. */
  function isAnother({ mmName, payableAmt }: LyOrderRow) {
    const { matchmaker, payableAmt: price } = snapshot.value
    const isOtherName = !!mmName && !!matchmaker?.nameMask && mmName !== matchmaker.nameMask
    // Amounts are compared in cents, so 650 and 650.00 are equal. A missing name or amount on
    // either side does not count as a difference.
    return isOtherName || (payableAmt != null && price != null && toCents(payableAmt) !== toCents(price))
  }

  async function goToFormer(order: LyOrderRow) {
    if (!isAnother(order)) return goOn(order)
    const { orderId, mmName = '', orderStatusDesc, payableAmt } = order
    const content = [mmName, orderStatusDesc, fmtMoney(payableAmt)].filter(Boolean).join(' · ')
    if (page.isTop && (await modal({ page, title: '该匹配项已有订单', content, confirmText: '查看订单' })))
      return page.leave(`/ly/order/confirm?orderId=${orderId}`, 0)
  }

  async function findOrder() {
    // Looks through the first 20 orders at most. A failed request gives undefined, the same as no
    // match.
    const answer = await orderMine({ current: 1, pageSize: 20 }).catch(sayNothing)
    return answer?.data?.list?.find((one) => Number(one.itemId) === itemId)
  }

  const submit = useSubmit(async () => {
    if (validUntil.value <= serverNow()) {
      // An expired price is replaced but not ordered, so the user sees the new one and has to
      // submit again.
      toast(EXPIRED)
      return price.reload()
    }
    const { snapshotId = null, payableAmt } = snapshot.value
    // The request id depends on the price: with a reused id, the backend would return the order at the former price.
    const requestId = genRequestId('order', itemId, { ...choice, payableAmt })
    try {
      return goOn(await dataOf(orderCreate({ ...choice, snapshotId, requestId }), {}))
    } catch (failure) {
      const isThere = isOrdered(failure)
      // The order may exist although its response was lost.
      const order = isThere || isOutcomeUnknown(failure) ? await findOrder() : undefined
      // After a lost response, an order in another state than TO_PAY may be an older one, so it is
      // not taken for the result of this request. If the backend said that the order exists, its
      // state does not matter.
      if (order && (isThere || order.orderStatus === lyOrderState.TO_PAY)) return goToFormer(order)
      if (isThere) return toast('该匹配项已下单，请到「我的订单」查看')
      fails('下单失败')(failure)
      // The quote has a newer version, so the price on the page is replaced after the error is
      // shown.
      if (codeOf(failure) === 'QUOTE_VERSION_STALE') await price.reload()
    }
  })

  return { price, snapshot, validUntil, withoutPrice, submit }
}
