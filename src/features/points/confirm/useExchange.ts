import { computed, ref, shallowRef } from 'vue'
import type { ReserveField } from '@/api/business/front/orderOperate'
import {
  integralOrderOperateConfirm,
  integralOrderOperateSubmit,
  type IntegralConfirmData,
  type IntegralSubmit,
} from '@/api/integral/front/orderOperate'
import { integralOrderDetail, integralOrderList } from '@/api/integral/front/order'
import { integralOrderPayPayInfo } from '@/api/integral/front/orderPay'
import { memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import { firstAddress } from '@/features/checkout/choices'
import { checkPreMsg } from '@/features/checkout/reserves'
import { isPaidOrClosed } from '@/features/payment/rules'
import { useOrderOnce } from '@/features/payment/useOrderOnce'
import { device } from '@/platform/device'
import { usePage, type Address } from '@/platform/page'
import { toast } from '@/platform/ui'
import { bankBuyer, isInBank, payCcb, POINTS_ORDER } from '@/utils/bank'
import { useLoad, type Load } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, isRefusal, isTransient, rowsOf } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import { isDelivered, ORDER_LIST, state } from '../rules'
import { useExchangeCheck } from '../useExchangeCheck'
import { useInvoiceChoice } from './useInvoiceChoice'

const NOTICE_MS = 2000
/** For a text with the backend's reason, which may be long. It stays on the screen when the next page opens. */
const REASON_MS = 4000
const VIRTUAL = 2
const ORDER_FROM: Record<string, number | undefined> = { android: 3, ios: 4 }

/** The backend's price and the points that it was calculated for. The order must send the same points. */
type Priced = IntegralConfirmData & { useIntegral: number }

/** Returns the time of the member's newest order of this product, if any. */
async function newestTimes(productId: number) {
  const orders = await rowsOf(integralOrderList({ current: 1, pageSize: 10 }))
  const newest = orders.find(
    ({ orderState, orderProductList: lines }) =>
      Number(orderState) !== state.CANCELLED && lines.some((line) => Number(line.productId) === productId),
  )
  return newest ? [(await dataOf(integralOrderDetail({ orderSn: newest.orderSn }))).createTime] : []
}

/** Provides the confirmation page of an exchange (积分兑换): price, choices, and an order that is submitted once. */
export function useExchange() {
  const page = usePage()
  const { number = '' } = page.query
  const productId = Number(page.query.productId)
  const orderAddress = shallowRef<OrderAddress>()
  const reserves = ref<ReserveField[]>()
  const remark = ref('')
  const { invoice, chooseInvoice } = useInvoiceChoice()
  const { exception, mayExchange } = useExchangeCheck()
  const sent = useOrderOnce<string>()
  /** Prevents a duplicate order of the product, also from a page that was opened later. */
  const exchange = duplicateGuard('exchange', productId, {
    newest: () => newestTimes(productId),
    records: ORDER_LIST,
  })
  const orderedAs = ref(sent.kept)
  let asked: number | undefined

  /** The address at the tap on the order button. Changing the address does not affect a running order. */
  let tappedAddress: OrderAddress | undefined
  /** Reloaded when the page is shown: the chosen address may have been changed or deleted. */
  const addresses = useLoad(() => rowsOf(memberAddressList()), {
    immediate: false,
    renews: true,
    onLoad: (all) =>
      (orderAddress.value = firstAddress(all, orderAddress.value?.addressId) ?? firstAddress(all) ?? all[0]),
  })
  page.on('show', () => void (pricing.data && !orderedAs.value && addresses.reload()))

  async function priceAt(useIntegral?: number): Promise<Priced> {
    const answer = await dataOf(integralOrderOperateConfirm({ productId, number: Number(number), useIntegral }))
    return { ...answer, useIntegral: useIntegral ?? answer.integralAmount }
  }

  /** Loads the price for the last offered amount of points. If that is refused, the backend's own choice is used. */
  async function firstPrice() {
    const priced = await priceAt()
    const most = priced.integralList?.at(-1)
    if (!most || most === priced.useIntegral) return priced
    return priceAt(most).catch((failure) => {
      if (!isRefusal(failure)) throw failure
      return priced
    })
  }

  async function confirmOrder() {
    const [priced] = await Promise.all([
      asked === undefined ? firstPrice() : priceAt(asked),
      reserves.value || addresses.reload(),
    ])
    return priced
  }

  const pricing: Load<Priced> = useLoad(confirmOrder, {
    immediate: false,
    onLoad: ({ reserveNameList }) =>
      (reserves.value ??= (reserveNameList ?? []).map((field) => ({ ...field, reserveValue: '' }))),
  })

  /** Loads the price for the given points, or again for those chosen last. A refused choice does not count. */
  async function price(useIntegral = pricing.loading ? asked : pricing.data?.useIntegral) {
    asked = useIntegral
    await pricing.reload()
    return !pricing.failed
  }

  function changeAddress(address: OrderAddress) {
    orderAddress.value = address
    void price()
  }

  const isOrdered = computed(() => !!orderedAs.value)
  const lacksPoints = computed(() => {
    const { memberIntegral = 0, integralAmount = 0 } = pricing.data ?? {}
    return !isOrdered.value && Number(integralAmount) > 0 && Number(memberIntegral) < Number(integralAmount)
  })

  let leadsOn = false
  function leaveTo(address: Address, text = '', duration = NOTICE_MS) {
    leadsOn = true
    toast(text, { duration })
    return page.leave(address, text ? NOTICE_MS : 0)
  }

  /** Opens the order list. Without it, the member would not notice that the order exists. */
  const payLater = () => leaveTo(ORDER_LIST, '订单已提交，请在订单列表查看')

  /** Opens the order list if the outcome is unknown. Another submit could create a second order. */
  const lookInList = () => leaveTo(ORDER_LIST, sent.lookIn('订单列表'), REASON_MS)

  async function goPay(paySn: string) {
    // Then open the order list: a member who returns from the bank without having paid finds the order there.
    if (isInBank()) return page.isTop && (await payCcb({ paySn }, POINTS_ORDER)) && leaveTo(ORDER_LIST)
    try {
      await accepted(integralOrderPayPayInfo({ paySn, payFrom: 1 }))
      return leaveTo({ path: '/standard/point/product/pay', query: { paySn, payMethodType: 'create' } })
    } catch (failure) {
      if (isTransient(failure)) return payLater()
      if (!isPaidOrClosed(failure)) throw failure
      return leaveTo(ORDER_LIST, `${failure.message},2s后自动跳转订单列表`)
    }
  }

  async function submit(priced: Priced) {
    const fields = Number(priced.isVirtualGoods) === VIRTUAL ? reserves.value : undefined
    if (isDelivered(priced) && !tappedAddress?.addressId) return toast('请设置收货地址')
    if (fields && !fields.every(checkPreMsg)) return
    const order: IntegralSubmit = {
      addressId: tappedAddress?.addressId,
      orderFrom: ORDER_FROM[device.platform],
      productId,
      number,
      remark: remark.value,
      invoiceId: invoice.value.invoiceId,
      integral: priced.useIntegral,
      reserveInfoList: fields?.map(({ reserveName, reserveValue, reserveNameId }) => ({
        reserveName,
        reserveValue,
        reserveNameId,
      })),
      ...bankBuyer(),
    }
    const paySn = await sent.submit(
      async () => ({
        state: 200,
        // `send()` returns nothing if the response was lost but the order has arrived.
        data: (await exchange.send(() => dataOf(integralOrderOperateSubmit(order)), order)) ?? {},
      }),
      (serial) => serial,
    )
    if (!paySn) return lookInList()
    orderedAs.value = paySn
    ryxStatEvent({ behaviorType: 'buy' })
    return page.closed ? tellOrdered() : goPay(paySn)
  }

  /** Tells a member who left the page too early that the order was submitted. */
  function tellOrdered() {
    toast('订单已提交，请在“我的积分订单”中查看', { duration: NOTICE_MS })
    return page.leave()
  }
  page.on('unload', () => void (isOrdered.value && !leadsOn && tellOrdered()))

  async function order(atNewPrice: boolean) {
    if (orderedAs.value) return goPay(orderedAs.value)
    const { cashPrice, integralPrice } = pricing.data!.product
    const goesOn = await (atNewPrice ? price() : mayExchange({ number, productId, cashPrice, integralPrice }))
    if (goesOn && !lacksPoints.value && !page.closed) return submit(pricing.data!)
  }

  const run = useSubmit(async (atNewPrice: boolean) => {
    if (!atNewPrice) tappedAddress = orderAddress.value
    if (!pricing.loading && !lacksPoints.value) return page.wait(order(atNewPrice), { mask: false })
  })

  // After a reload, do not load the price of a submitted order again: its points are already spent.
  if (sent.unknown) lookInList()
  else if (!sent.kept) void price()
  else if (isInBank()) leaveTo(ORDER_LIST)
  else goPay(sent.kept).catch(payLater)

  return {
    ...{ pricing, orderAddress, reserves, remark, invoice, exception, lacksPoints, isOrdered },
    ...{ price, changeAddress, chooseInvoice },
    isBusy: run.busy,
    submitOrder: () => run(false),
    goNext: () => run(true),
  }
}
