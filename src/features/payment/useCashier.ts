import { computed, ref, shallowRef } from 'vue'
import {
  orderPayDoPay,
  orderPayPayExpressFee,
  orderPayPayInfo,
  orderPayPayMethod,
  type PayInfo,
  type PayMethod,
  type PayRequest,
} from '@/api/business/front/orderPay'
import { memberGetFreePayInfo } from '@/api/member/front/member'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { initClient } from '@/utils/initClient'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { isPaidResult, payInMiniProgram, useBackParams } from './miniProgram'
import { useMethodChoice } from './methodChoice'
import { getSetting } from './paypal'
import { orderLookup } from './orderLookup'
import { CUSTODY_METHODS, custodyMethods, isBalanceLocked, isPasswordFree, listedMethods, successQuery } from './rules'
import { usePayment } from './usePayment'
import { offerPayPassword, usePayPassword } from './usePayPassword'
import { noteSuccess } from './useSuccess'

const OF_ORDERS = ['create', 'orderList', 'orderDetail']
const LOCKED = '该订单在提交订单时，选择了微信支付或银联支付，暂无法使用余额支付，如需使用余额支付，请重新下单！'

declare global {
  interface Window {
    /** The campus app calls this to report a payment. */
    payBrenlow?: (result: string) => void
  }
}

/** Returns the state and the actions of the cashier page. */
export function useCashier() {
  const page = usePage()
  const query = page.requireQuery('paySn')
  const { paySn, giftId = '', payMethodType = 'create' } = query
  const isFreight = query.payType === 'expressFee'
  const host = { platform: storage.get('LaunchQuery')?.platform, jBrenlow: globalData.jBrenlow }

  const payInfo = shallowRef<PayInfo>()
  const payMethod = shallowRef<PayMethod[]>()
  const selData = shallowRef<PayMethod>(CUSTODY_METHODS[0])
  /** Whether the order is paid through the bank's custody channel (银行存管), which has its own payment methods. */
  const isLong = ref(false)
  const freePay = useLoad(() => dataOf(memberGetFreePayInfo(), null), { report: sayNothing })

  const isLockYuEr = computed(() => isLong.value && !!payInfo.value && isBalanceLocked(payInfo.value))
  const skipsPassword = () =>
    isPasswordFree(selData.value.payMethod, payInfo.value?.orderAmount, freePay.data?.id ? freePay.data.amount : 0)
  const serial = () => payInfo.value?.paySn ?? paySn

  const payment = usePayment({
    ask: () =>
      orderPayPayInfo({
        paySn,
        payFrom: payMethodType === 'create' ? 1 : 2,
        ...(isFreight && { giftId }),
      }),
    onInfo(info) {
      payInfo.value = info
      if (Number(info.payChannelType) === 1 && !query.redPacketType) isLong.value = true
    },
    leave(isDirect) {
      if (isFreight && isDirect) router.back()
      noteSuccess(serial())
      router.redirect({
        path: '/expackage/order/tradeSuccess',
        query: successQuery(query, serial(), isDirect && skipsPassword()),
      })
    },
    ...orderLookup(serial, !!query.giftBuy || isFreight, !!query.isBalance),
    clearPassword: () => (passwordVal.value = ''),
  })
  const password = usePayPassword()

  async function getPayMethod() {
    const type = OF_ORDERS.includes(payMethodType) ? 1 : 2
    payMethod.value = await rowsOf(orderPayPayMethod({ source: initClient(), type, paySn }))
    if (payMethod.value.length) selData.value = payMethod.value[0]
  }

  /** Loads the data that is still missing. There is no toast for a failure, because the page itself shows it. */
  const load = useLoad(() => Promise.all([payMethod.value || getPayMethod(), payInfo.value || payment.getPayInfo()]), {
    report: sayNothing,
  })

  const choice = useMethodChoice(selData, async (row) => {
    if (row.payMethod !== 'balance') return row
    const { balanceAvailable, orderAmount } = payInfo.value!
    if (!isLockYuEr.value) return (await password.canUseBalance(balanceAvailable, orderAmount)) ? row : undefined
    void modal({ title: '温馨提示', content: LOCKED, showCancel: false })
  })

  const isPasswordOpen = ref(false)
  const passwordVal = ref('')
  function setPasswordPopup(state: 'open' | 'close') {
    isPasswordOpen.value = state === 'open'
    passwordVal.value = ''
  }

  async function send() {
    const { payType, payMethod } = selData.value
    const request: PayRequest = { payType, payMethod, source: initClient(), paySn: serial() }
    if (isFreight) request.giftId = giftId
    if (isLong.value) request.payChannelType = 1
    if (payMethod === 'unionpay') {
      request.pageRetUrl = `${globalData.apiUrl}expackage/order/lcg_back_yinlian?orderSn=${serial()}&fromLcg=1`
    }
    if (payMethod === 'balance') {
      if (await password.hasSetPassword().catch(() => true)) request.payPwd = passwordVal.value
      else void offerPayPassword()
    }
    return isFreight ? orderPayPayExpressFee(request) : orderPayDoPay(request)
  }

  async function pay(hasIndicator: boolean) {
    const outcome = await payment.pay(selData.value.payMethod, send, hasIndicator)
    if (outcome === 'accepted') isPasswordOpen.value = false
  }

  const launch = () =>
    payment.launch(() =>
      payInMiniProgram({
        payType: selData.value.payType,
        paySn: serial(),
        isLiPin: query.giftBuy || isFreight ? 1 : 0,
        giftId: isFreight ? giftId : '',
        jBrenlow: host.jBrenlow,
      }),
    )

  async function clickPay() {
    if (!(await payment.isReady())) return
    if (payment.isPaying.value) return payment.remind()
    if (!(await choice.settled())) return
    const { payMethod } = selData.value
    if (isLong.value && !['unionpay', 'balance'].includes(payMethod)) return void launch()
    if (!isLong.value && host.jBrenlow && payMethod === 'wx') return toast('请选择支付方式！')
    if (payMethod === 'balance' && !skipsPassword()) return setPasswordPopup('open')
    void pay(payMethod === 'balance')
  }

  const payBrenlow = (result: string) => payment.shown(isPaidResult(result))
  if (host.jBrenlow) {
    window.payBrenlow = payBrenlow
    page.on('unload', () => void (window.payBrenlow === payBrenlow && delete window.payBrenlow))
  }

  useBackParams(payment.shown)
  getSetting().catch(sayNothing)

  return {
    payInfo,
    /** The payment methods to choose from; undefined until the methods and the amount have loaded. */
    rows: computed(() => {
      if (!payMethod.value || !payInfo.value) return undefined
      return isLong.value ? custodyMethods(host) : listedMethods(payMethod.value, host)
    }),
    canPay: computed(() => isLong.value || !!payMethod.value?.length),
    selData,
    isLockYuEr,
    isFreight,
    load,
    selectPayMethod: choice.choose,
    checking: choice.checking,
    clickPay,
    pay,
    ableClick: payment.ableClick,
    isPaying: payment.isPaying,
    isFixed: payment.isFixed,
    busyText: payment.busyText,
    isPasswordOpen,
    passwordVal,
    setPasswordPopup,
  }
}
