import { computed, ref, shallowRef } from 'vue'
import { orderOperateConfirm, type OrderCoupon } from '@/api/business/front/orderOperate'
import { cashbackProductCashInfo } from '@/api/promotion/front/cashback'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { toCents, toYuan } from '@/utils/money'
import { dataOf, reportFailure, reportLost } from '@/utils/request'
import type { Amount } from '@/utils/types'
import { orderFields, pricedCoupons, withoutCoupons, type Coupons } from './rules'

const TYPING_MS = 100

type Change = (before: Coupons) => Coupons

/** The amount that a buyer types in a shop, with its price, coupons and cash-back. It rests while `isHeld`. */
export function useShopAmount(isHeld = () => false) {
  const page = usePage()
  const { productId, promotionId = '' } = page.query

  const money = ref('')
  const showPay = ref(false)
  const cents = computed(() => toCents(money.value))
  /** As the newest pricing has left them. */
  const coupons = shallowRef(withoutCoupons({ groups: [] }))
  const platformCouponList = shallowRef<OrderCoupon[]>([])
  const storeYouHui = ref<Amount>(0)
  const payable = computed(() => Math.max(0, cents.value - toCents(storeYouHui.value)))
  const payMoney = computed(() =>
    showPay.value ? (payable.value ? toYuan(payable.value) : '0') : (page.query.payMoney ?? '0'),
  )

  const estimate = useLoad(
    () => dataOf(cashbackProductCashInfo({ productId, promotionId, number: cents.value, payAmount: payMoney.value })),
    { immediate: false, renews: false, report: reportLost },
  )

  /** What is being priced; nothing once the screen shows the backend's price. */
  let wish: { coupons: Coupons; source: 1 | 2 } | undefined
  /** Chosen while the amount was being priced. */
  let waiting: Change[] = []
  let asking = Promise.resolve()
  let stopDelay = () => {}

  async function confirmOrder() {
    const { coupons: asked, source } = wish!
    const fields = { addressId: '', orderSn: '', source, ...orderFields(productId, cents.value, asked) }
    const answer = await dataOf(orderOperateConfirm(fields))
    return { answer, coupons: pricedCoupons(asked, answer, source) }
  }
  const pricing = useLoad(confirmOrder, {
    immediate: false,
    renews: false,
    onLoad({ answer, coupons: priced }) {
      wish = undefined
      coupons.value = priced
      storeYouHui.value = answer.totalDiscount ?? 0
      platformCouponList.value = answer.availableCouponList ?? []
      if (waiting.length) priceWith(...waiting.splice(0))
      void estimate.reload()
    },
    report(failure) {
      // A choice that did not get through leaves the last pricing in force.
      if (wish?.source === 2) wish = undefined
      reportFailure(failure)
    },
  })

  function price() {
    stopDelay()
    return (asking = pricing.reload())
  }

  /** Drops the coupons and prices the amount anew. */
  function reset(ms = 0) {
    stopDelay()
    pricing.cancel()
    estimate.cancel()
    estimate.data = undefined
    coupons.value = withoutCoupons(coupons.value)
    storeYouHui.value = 0
    wish = { coupons: coupons.value, source: 1 }
    waiting = []
    if (!cents.value) return
    stopDelay = page.timeout(() => {
      void estimate.reload()
      void price()
    }, ms)
  }

  function moneyPut(text: string) {
    if (isHeld()) return
    const isSame = showPay.value && toCents(text) === cents.value
    showPay.value = true
    money.value = text
    if (!isSame) reset(TYPING_MS)
  }

  function moneyBlur() {
    if (cents.value || !page.isTop) return
    toast('金额不能低于0.01元！')
    money.value = ''
  }

  /** Answers whether the screen shows the backend's price for the amount in the field, asking for it if need be. */
  async function settled() {
    if (wish && cents.value && !pricing.loading) void price()
    while (pricing.loading) await asking
    return !wish && !pricing.failed
  }

  function priceWith(...changes: Change[]) {
    const before = wish?.coupons ?? coupons.value
    wish = { coupons: changes.reduce((chosen, change) => change(chosen), before), source: 2 }
    void price()
  }
  function choose(change: Change) {
    if (isHeld()) return
    if (wish?.source !== 1) return priceWith(change)
    waiting.push(change)
    void settled()
  }
  /** By what is on screen: who taps again before the answer means the same. */
  const toggled = (shown: string | undefined, code: string) => (shown === code ? '' : code)

  page.on('show', () => void (cents.value && !isHeld() && reset()))

  return {
    money,
    cents,
    showPay,
    payable,
    payMoney,
    storeYouHui,
    /** Whose order it would be; empty before the first pricing. */
    storeName: computed(() => pricing.data?.answer.storeGroupList?.[0]?.storeName ?? ''),
    fanMoney: computed(() => (estimate.data && !estimate.failed ? toYuan(toCents(estimate.data.finalAmount)) : '0')),
    coupons,
    platformCouponList,
    moneyPut,
    moneyBlur,
    /** As `settled`; a coupon choice that has failed before does not stand in the way. */
    isPriced: async () => (!wish && !pricing.loading) || settled(),
    chooseStoreCoupon(code: string) {
      const storeCouponCode = toggled(coupons.value.groups[0]?.storeCouponCode, code)
      choose((before) => ({
        ...before,
        groups: before.groups.map((group, at) => (at ? group : { ...group, storeCouponCode })),
      }))
    },
    choosePlatformCoupon(code: string) {
      const platform = { code: toggled(coupons.value.platform.code, code) }
      choose((before) => ({ ...before, platform }))
    },
  }
}
