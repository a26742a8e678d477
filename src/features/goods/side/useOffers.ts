import { reactive, ref, shallowRef, watch, type ShallowRef } from 'vue'
import { goodsActivityList, type FullDiscount } from '@/api/goods/front/goods'
import {
  couponQueryBestCoupon,
  couponReceiveCoupon,
  couponStoreCouponList,
  type ShopCoupon,
  type TakenCoupon,
} from '@/api/promotion/front/coupon'
import { toast } from '@/platform/ui'
import { isOk, reportFailure, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { isSettling } from '../popup'
import type { GoodsPage } from '../state'
import { couponBase } from './coupons'

const RANDOM = 3

const noAnswer = () => undefined

export type Offers = ReturnType<typeof useOffers>

/** What makes the goods cheaper: the shop's coupons, full discounts, and the price after the best coupon. */
export function useOffers({ state, onLoaded, isMember }: GoodsPage) {
  const couponList = shallowRef<ShopCoupon[]>([])
  const fullDisList = shallowRef<FullDiscount[]>([])
  /** The random coupon that was just taken. */
  const rondomDes = shallowRef<TakenCoupon | null>(null)
  const couponModel = ref(false)

  /** Only the newest question is answered; a refusal is told and leaves the list as it was. */
  function reader<Row, Data>(
    rows: ShallowRef<Row[]>,
    ask: () => Promise<Answer<Data>>,
    read: (data: Data) => Row[] | null | undefined,
  ) {
    let asked = 0
    return async () => {
      const own = ++asked
      const answer = await ask().catch(noAnswer)
      if (own !== asked || !answer) return
      if (isOk(answer)) rows.value = read(answer.data) ?? []
      else reportFailure(answer)
    }
  }

  const getCouponList = reader(
    couponList,
    () =>
      couponStoreCouponList({
        storeId: state.goodsData?.storeInf?.storeId ?? '',
        productId: state.productId,
        current: 1,
        pageSize: 10,
      }),
    // "10.00" is shown as 10.
    ({ list }) => list?.map((coupon) => ({ ...coupon, publishValue: Number(coupon.publishValue) })),
  )
  const fullDiscountList = reader(
    fullDisList,
    () => goodsActivityList({ productId: state.productId }),
    (data) => data?.filter(({ descriptionList }) => descriptionList?.length),
  )

  async function queryBestCoupon() {
    const { product, productId } = state
    const answer = await couponQueryBestCoupon({ productId, productPrice: couponBase(state) }).catch(noAnswer)
    if (answer && isOk(answer) && product === state.product) state.finalPrice = answer.data?.finalPrice ?? null
  }

  const loads = ref(0)
  onLoaded(() => {
    loads.value++
    void getCouponList()
    void fullDiscountList()
  })
  // Asked once the product's own price is known; an estimate made from another price no longer holds.
  watch([() => state.product, () => isSettling(state), loads], ([product, settling], [before]) => {
    if (product?.productPrice !== before?.productPrice) state.finalPrice = null
    if (!settling) void queryBestCoupon()
  })

  const openCouponModel = () => void (couponModel.value = true)
  const closeModel = () => void (couponModel.value = false)
  const closeCoupon = () => void (rondomDes.value = null)

  const goReceive = useSubmit(async (coupon: ShopCoupon) => {
    if (!isMember()) return closeModel()
    const answer = await couponReceiveCoupon({ couponId: coupon.couponId }).catch(noAnswer)
    if (!answer) return
    if (isOk(answer)) toast('领取成功!')
    else reportFailure(answer)
    if (isOk(answer) && Number(coupon.couponType) === RANDOM) rondomDes.value = answer.data
    await getCouponList()
  })

  return reactive({
    couponList,
    fullDisList,
    rondomDes,
    couponModel,
    openCouponModel,
    closeModel,
    closeCoupon,
    goReceive,
  })
}
