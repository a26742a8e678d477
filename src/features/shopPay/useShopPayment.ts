import { computed, ref, shallowRef, watch } from 'vue'
import { checkRefusalOf, orderOperateCheck, orderOperateSubmit } from '@/api/business/front/orderOperate'
import {
  orderPayDoPay,
  orderPayPayExpressFee,
  orderPayPayInfo,
  type PayInfo,
  type PayMethod,
  type PayRequest,
} from '@/api/business/front/orderPay'
import { confirmAmount, followPaySerial } from '@/features/checkout/paySerial'
import { orderFrom } from '@/features/checkout/requests'
import { orderLookup } from '@/features/payment/orderLookup'
import { successQuery } from '@/features/payment/rules'
import { useOrderOnce } from '@/features/payment/useOrderOnce'
import { usePayment } from '@/features/payment/usePayment'
import { offerPayPassword } from '@/features/payment/usePayPassword'
import { noteSuccess } from '@/features/payment/useSuccess'
import { device } from '@/platform/device'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { memberNote } from '@/utils/memberNotes'
import { toCents } from '@/utils/money'
import { accepted, isRefusal, Refusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Amount } from '@/utils/types'
import { couponsOf, orderFields, originFields } from './rules'
import { useShopAmount } from './useShopAmount'
import { useShopMethods } from './useShopMethods'

const PICKUP = 2
const BY_AMOUNT = 4
const PIECE_PRICE = 0.01
const FROM_WEB = 2
const READY = 3
const SILENT = 267
const PROMOTION_CHANGED = 5
const AT_ONCE = { mask: false }

/** Orders and pays the amount that the buyer types in a shop. */
export function useShopPayment() {
  const page = usePage()
  const { query } = page
  const isFreight = query.payType === 'expressFee'
  const asked = {
    payFrom: (query.payMethodType ?? 'create') === 'create' ? 1 : 2,
    ...(isFreight && { giftId: query.giftId }),
  }

  const isPasswordOpen = ref(false)
  const passwordVal = ref('')
  const isHeld = (): boolean => order.busy.value || payment.isPaying.value || isPasswordOpen.value
  const amount = useShopAmount(isHeld)
  const methods = useShopMethods()

  /** The page's query, with the topic (专题) that led here and the activity. A refused activity is removed from it. */
  const origin = shallowRef(query)

  const sent = useOrderOnce<{ paySn: string; cents: number; coupons?: string[] }>()
  let paySn = sent.kept?.paySn ?? ''
  /** Whether the backend confirmed the last submit. The next submit then skips the warning about a second order. */
  let isAnswered = !!paySn
  /**
   * The last order, which the next tap may pay (see `isNew`). It is cleared if its first payment is refused or the buyer
   * declines a changed price, so that the next tap makes a new order. An order with coupons then stays, because a new
   * order could not use them again.
   */
  let owed = sent.kept
  let orderedAt = 0
  /** Whether the backend may still carry out a payment of the last order. */
  const isInDoubt = () => payment.isInDoubt(orderedAt)
  /** Order from before a reload. If it is paid, no success page opens: the shop might count it as a second payment. */
  let earlier = paySn

  /** Stores the payment information. If nothing is due, ends the payment and returns false. */
  function takeInfo(info: PayInfo): boolean {
    methods.payInfo.value = info
    const isZero = Number(info.dealState) === READY && Number(info.needPay ?? NaN) === 0
    if (isZero && paySn === earlier) void payment.over({ message: '订单已提交，请到我的订单查看' })
    else if (isZero) payment.paid(0)
    return !isZero
  }

  const { records, isPaid } = orderLookup(() => paySn, isFreight)
  const payment = usePayment({
    ask: () => orderPayPayInfo({ paySn, ...asked }),
    onInfo: takeInfo,
    leave(isDirect) {
      if (isFreight && isDirect) router.back()
      const skipsPassword = isDirect && !!amount.cents.value && methods.skipsPassword(amount.money.value)
      noteSuccess(paySn)
      router.redirect({
        path: '/expackage/order/tradeSuccess',
        query: successQuery(origin.value, paySn, skipsPassword),
      })
    },
    records,
    isPaid: async () => paySn !== earlier && isPaid(),
    clearPassword: () => (passwordVal.value = ''),
  })
  // This only notes that the page has opened. Later calls check the payment, if there is an order.
  if (page.isTop) payment.shown(false)
  page.on('show', () => void (paySn && (payment.isPaying.value || !order.busy.value) && payment.shown(false)))
  /** The newest payment and since when its outcome is unknown. It is stored to avoid a second order after a reload. */
  const tried = memberNote<{ paySn: string; since?: number }>('shopPayment')
  const before = tried.get()
  // An order from before a reload may have been paid.
  if (paySn) payment.lookBack(before?.paySn === paySn ? (before.since ?? Date.now()) : 0)
  watch(payment.isPaying, (isPaying) => {
    if (!isPaying) tried.set(isInDoubt() ? { since: Date.now(), ...tried.get(), paySn } : undefined)
  })

  /** The amount due that the buyer has last seen. */
  const due = ref<Amount>('')
  function setPasswordPopup(state: 'open' | 'close') {
    isPasswordOpen.value = state === 'open'
    passwordVal.value = ''
  }

  /** Checks whether an order was refused because its activity is not running. The next order then has no activity. */
  async function dropsActivity(number: number) {
    const { productId, promotionId, promotionType } = origin.value
    if (!promotionId) return false
    const goods = { isCart: false, isAloneBuy: false, productId, number, productPrice: PIECE_PRICE }
    const check = accepted(orderOperateCheck({ ...goods, promotionId, promotionType }))
    const reason = await check.then(() => null, checkRefusalOf)
    if (Number(reason?.state) !== PROMOTION_CHANGED) return false
    origin.value = { ...origin.value, promotionId: '', promotionType: '' }
    toast('活动已结束或尚未开始，再点“立即支付”将不参加活动', { duration: 2000 })
    return true
  }

  async function refused(failure: unknown, number: number) {
    passwordVal.value = ''
    if (isRefusal(failure) && (await dropsActivity(number))) return null
    if (failure instanceof Refusal && failure.code === SILENT) return null
    throw failure
  }

  /** Submits the order. Returns whether the backend confirmed it. An unconfirmed order may exist all the same. */
  async function submit(fields: ReturnType<typeof orderFields>, payPwd?: string) {
    if (isAnswered) sent.forget()
    isAnswered = false
    const body = {
      ...fields,
      ...originFields(origin.value),
      userDeliveryType: PICKUP,
      orderFrom: orderFrom(device.platform) ?? FROM_WEB,
      source: 3,
      isVirtualGoods: BY_AMOUNT,
      payPwd,
    }
    const order = await sent
      .submit(
        () => page.wait(orderOperateSubmit(body), AT_ONCE),
        (serial) => ({ paySn: serial, cents: fields.number, coupons: couponsOf(fields) }),
      )
      .catch((failure) => refused(failure, fields.number))
    if (order === undefined) {
      toast(sent.lookIn(), { duration: 2000 })
      if (sent.hasReason()) passwordVal.value = ''
    }
    if (!order) return false
    owed = order
    paySn = order.paySn
    orderedAt = Date.now()
    return (isAnswered = true)
  }

  async function pay({ payType, payMethod }: PayMethod, payPwd: string) {
    const request: PayRequest = { payType, payMethod, source: 'app', paySn }
    if (isFreight) request.giftId = query.giftId
    if (methods.isLong()) {
      request.payChannelType = 1
      request.pageRetUrl = `${globalData.apiUrl}expackage/order/tradeSuccess?orderSn=${paySn}&sourceType=tradeSuccess&fromLcg=1&`
    }
    async function send() {
      if (payMethod === 'balance') {
        if (await methods.hasSetPassword()) request.payPwd = payPwd
        else void offerPayPassword()
      }
      return isFreight ? orderPayPayExpressFee(request) : orderPayDoPay(request)
    }
    earlier = ''
    tried.set({ paySn })
    return payment.pay(payMethod, send, payMethod === 'balance')
  }

  const order = useSubmit(async (method: PayMethod, password?: string) => {
    if (!(await page.wait(amount.isPriced(), AT_ONCE)) || page.closed) return
    const asksPassword = method.payMethod === 'balance' && !password && !methods.skipsPassword(amount.money.value)
    if (!password) due.value = amount.payMoney.value
    if (asksPassword && amount.payable.value) return setPasswordPopup('open')
    const payPwd = amount.payable.value ? password : undefined
    if (payPwd && !(await methods.hasSetPassword())) return void offerPayPassword()

    const fields = orderFields(query.productId, amount.cents.value, amount.coupons.value)
    const coupons = couponsOf(fields)
    // A tap makes a new order if there is none to pay, the amount has changed or a coupon was added. An added coupon is
    // ignored while a payment of the last order may still be carried out: the buyer could pay twice.
    const isOther = coupons.some((code) => !owed?.coupons?.includes(code))
    const isNew = owed?.cents !== fields.number || (isOther && !isInDoubt())
    if (isNew && (payment.isPaying.value || !(await submit(fields, payPwd)))) return

    const outcome = await page.wait(followPaySerial(page, paySn, asked), AT_ONCE)
    if (outcome.state === 'over') return payment.over({ message: outcome.msg })
    // The backend refused to tell the state. The payment may still be carried out.
    if (outcome.state === 'refused') return toast(outcome.msg || '支付结果确认中，请到我的订单查看')
    if (outcome.state === 'failed') {
      sent.forget()
      owed = undefined
      return toast('支付失败，请重试！')
    }
    if (isNew && !amount.payable.value) outcome.info.needPay ??= 0
    if (!takeInfo(outcome.info)) return
    if (!(await confirmAmount(outcome.info, toCents(due.value)))) {
      if (!coupons.length && !isInDoubt()) owed = undefined
      return
    }
    due.value = outcome.info.needPay ?? due.value
    if (asksPassword) return setPasswordPopup('open')
    if ((await pay(method, password ?? '')) === 'refused' && isNew && !coupons.length) owed = undefined
  })

  const askMethods = useSubmit(async () => {
    await page.wait(methods.list.reload(), AT_ONCE)
    const { selData, list } = methods
    if (selData.value) toast(`请确认使用${selData.value.payMethodName}付款，再点“立即支付”`)
    else toast(list.failed ? '网络不给力，请稍后再试' : '暂无支付方式')
  })

  const ableClick = computed(() => !order.busy.value && payment.ableClick.value)

  async function clickPay() {
    if (order.busy.value || !(await payment.isReady())) return
    if (payment.isPaying.value) return payment.remind()
    if (!(await methods.choice.settled())) return
    const method = methods.selData.value
    if (!amount.cents.value) return toast('请输入金额！')
    if (!method) return askMethods()
    return order(method)
  }

  function confirmPassword() {
    if (passwordVal.value.length < 6) return toast('请输入6~20位密码', { duration: 1000 })
    if (!payment.isPaying.value) return order(methods.selData.value!, passwordVal.value)
  }

  return {
    amount,
    methods,
    origin,
    isHeld: computed(isHeld),
    isFixed: computed(() => order.busy.value || payment.isFixed.value),
    ableClick,
    busyText: computed(() => (order.busy.value ? '支付中...' : payment.busyText.value)),
    due,
    clickPay,
    isPasswordOpen,
    passwordVal,
    setPasswordPopup,
    confirmPassword,
  }
}
