/*
 * Holds the state of a points goods page up to the step to the confirmation. The first load
 * fetches all details; a tapped specification is marked at once in `tapped`, and the reload then
 * asks just for the matching product. Success and failure both clear `tapped`, after which the
 * loaded specifications are shown again. An exchange starts through `held`, which runs
 * `goConfirm`: it checks the goods, the login and the exchange before it navigates.
 */
import { computed, ref, shallowRef } from 'vue'
import type { Spec } from '@/api/goods/front/goods'
import { integralMallDetails, integralMallProductInfo, type IntegralGoodsDetail } from '@/api/integral/front/mall'
import { useHeldTap } from '@/features/goods/heldTap'
import { chosenIds, mark, ON_SALE } from '@/features/goods/product'
import type { NumAction, Tap } from '@/features/goods/state'
import { router, usePage } from '@/platform/page'
import { useLoad, type Load } from '@/utils/load'
import { requireLogin } from '@/utils/loginGate'
import { dataOf, Refusal, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { askedProduct, editNum } from '../rules'
import { useExchangeCheck } from '../useExchangeCheck'

/** Provides the page of points goods: the choice of a product, its quantity, and the step to the confirmation. */
export function usePointsGoods() {
  const page = usePage()
  const productId = ref<Id>(askedProduct(page.query))
  const currentSpecNum = ref<number | string>(1)
  const goBuyDisableStatus = ref(false)
  const isChoosing = ref(false)
  /** The chosen specifications (规格), until the backend has responded. */
  const tapped = shallowRef<Spec[]>()
  let countBefore = currentSpecNum.value

  async function ask() {
    // Decided before the request, because `tapped` may have changed by the time the answer
    // arrives. Without loaded data there is nothing to choose from, so the details are requested.
    const shown = tapped.value && load.data
    const answer = await (shown
      ? dataOf(
          integralMallProductInfo({ integralGoodsId: shown.integralGoodsId, specValueIds: chosenIds(tapped.value!) }),
        )
      : dataOf(integralMallDetails({ integralProductId: productId.value })))
    // `onLoad` reads the product's id, so an answer without a product is treated as a refusal.
    if (!answer.defaultProduct) throw new Refusal(undefined)
    const { defaultProduct, specs, integralGoodsId } = answer
    return (shown ? { ...shown, defaultProduct, specs, integralGoodsId } : answer) as IntegralGoodsDetail
  }

  // Details and choices use the same load, so that a late response never replaces a newer one.
  const load: Load<IntegralGoodsDetail> = useLoad(ask, {
    onShow: true,
    onLoad({ defaultProduct }) {
      productId.value = defaultProduct.integralProductId
      // Set only by a load that is not a choice. A stock of 0, null or '' counts as none.
      if (!tapped.value && !Number(defaultProduct.productStock)) goBuyDisableStatus.value = true
      tapped.value = undefined
    },
    report(failure) {
      // Undoes the reset made by the choice: with a quantity of 3, a tap shows 1, and a refusal
      // brings back 3.
      if (tapped.value) currentSpecNum.value = countBefore
      tapped.value = undefined
      reportFailure(failure)
    },
  })

  const specs = computed(() => tapped.value ?? load.data?.specs ?? [])
  const stock = computed(() => Number(load.data?.defaultProduct.productStock) || 0)
  /** Why the goods cannot be exchanged, or an empty text. */
  const hindrance = computed(() => {
    if (Number(load.data?.state) !== ON_SALE) return '商品已下架'
    return stock.value > 0 ? '' : '库存不足'
  })

  function selectSpecVal(tap: Tap) {
    // The product must not change while its exchange is being checked, because `goNext` reads the
    // id afterwards.
    if (goConfirm.busy.value) return
    // Only the first of several unanswered choices saves the quantity; a second one would save the
    // 1 set by the first.
    if (!tapped.value) countBefore = currentSpecNum.value
    tapped.value = mark(specs.value, tap)
    // Reset the quantity now, not after the response: the buyer may change it meanwhile.
    currentSpecNum.value = 1
    return load.reload()
  }

  function change(action: NumAction) {
    // While another product loads, its stock is unknown.
    currentSpecNum.value = editNum(currentSpecNum.value, action, tapped.value ? Infinity : stock.value)
  }

  const goNext = () =>
    router.navigate({
      path: '/standard/point/product/confirm_order',
      query: { number: currentSpecNum.value, productId: productId.value, goodsId: load.data!.integralGoodsId },
    })

  const { exception, mayExchange } = useExchangeCheck()
  const goConfirm = useSubmit(async () => {
    if (hindrance.value || !requireLogin()) return
    // Applies the stock now, since a quantity changed during a choice had no such limit: with 9 in
    // stock, 12 becomes 9.
    change('edit')
    isChoosing.value = false
    const { cashPrice, integralPrice } = load.data!.defaultProduct
    const exchange = { number: currentSpecNum.value, productId: productId.value, cashPrice, integralPrice }
    // The buyer may have left during the check, so it navigates only if this page is still on top.
    if ((await page.wait(mayExchange(exchange))) && page.isTop) goNext()
  })

  const isSettling = computed(() => !!tapped.value)
  // A tap made while a choice is loading waits for the response, so that the exchange uses the
  // product that is marked.
  const held = useHeldTap<true>(
    { show: isChoosing, choice: [() => chosenIds(specs.value)], settling: () => isSettling.value },
    () => void goConfirm(),
  )

  return {
    load,
    productId,
    specs,
    stock,
    hindrance,
    currentSpecNum,
    isChoosing,
    exception,
    isSettling,
    held,
    // Goods that had no stock when loaded do not open the choice. If just a chosen product is out
    // of stock, it still opens, so that another can be picked.
    pressBar: () => void (isChoosing.value = !hindrance.value || !goBuyDisableStatus.value),
    selectSpecVal,
    change,
    goNext,
  }
}
