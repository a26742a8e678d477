import { computed, ref, shallowRef } from 'vue'
import { orderOperateConfirm, type OrderCoupon } from '@/api/business/front/orderOperate'
import { cashbackProductCashInfo } from '@/api/promotion/front/cashback'
import { usePage } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { toCents, toYuan, twoDecimals } from '@/utils/money'
import { dataOf, reportFailure, reportLost } from '@/utils/request'
import type { Amount } from '@/utils/types'
import { until } from '@/utils/until'
import { orderFields, pricedCoupons, withoutCoupons, type Coupons } from './rules'

const TYPING_MS = 100

type Change = (before: Coupons) => Coupons

/** The amount that the buyer types in a shop, with price, coupons and cash-back. It cannot change while `isHeld`. */
export function useShopAmount(isHeld = () => false) {
  const page = usePage()
  const { productId, promotionId = '' } = page.query

  const money = ref('')
  const showPay = ref(false)
  const cents = computed(() => toCents(money.value))
  /** Coupons after the newest pricing. */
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

  /** Coupons that still have to be priced. Undefined if the backend's price is on screen. */
  let wish: { coupons: Coupons; source: 1 | 2 } | undefined
  /** Coupon choices that were made while the amount was being priced. */
  let waiting: Change[] = []
  let stopDelay = () => {}

  async function confirmOrder() {
    // After a new login, the page repeats this request, even if its coupon choice was dropped when it failed.
    if (!wish) throw new Cancelled()
    const { coupons: asked, source } = wish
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
      // If a new coupon choice could not be priced, the former price stays valid.
      if (wish?.source === 2) wish = undefined
      reportFailure(failure)
    },
  })

  function price() {
    stopDelay()
    void pricing.reload()
  }

  /** Removes the coupons and prices the amount again. */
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
      price()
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

  /** Prices the amount if necessary. Returns whether the backend's price is on screen. */
  async function settled() {
    if (wish && cents.value && !pricing.loading) price()
    await until(() => !pricing.loading)
    return !wish && !pricing.failed
  }

  function priceWith(...changes: Change[]) {
    const before = wish?.coupons ?? coupons.value
    wish = { coupons: changes.reduce((chosen, change) => change(chosen), before), source: 2 }
    price()
  }
  function choose(change: Change) {
    if (isHeld()) return
    if (wish?.source !== 1) return priceWith(change)
    waiting.push(change)
    void settled()
  }
  /** Returns the coupon after a tap. Compares with the screen, so a second tap before the response changes nothing. */
  const toggled = (shown: string | undefined, code: string) => (shown === code ? '' : code)

  page.on('show', () => void (cents.value && !isHeld() && reset()))

  return {
    money,
    cents,
    showPay,
    payable,
    payMoney,
    storeYouHui,
    /** Shop that gets the order, or '' before the first pricing. */
    storeName: computed(() => pricing.data?.answer.storeGroupList?.[0]?.storeName ?? ''),
    fanMoney: computed(() => (estimate.data && !estimate.failed ? twoDecimals(estimate.data.finalAmount) : '0')),
    coupons,
    platformCouponList,
    moneyPut,
    moneyBlur,
    /** Prices the amount like `settled`, but returns true if only an earlier coupon choice has failed. */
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
