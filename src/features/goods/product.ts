import type { GoodsData, ProductAnswer, Spec, SpecValue } from '@/api/goods/front/goods'
import type { Id } from '@/utils/types'
import type { GoodsState, Tap } from './state'

export const ON_SALE = 3

/** Values of `isVirtualGoods`, the kind of the goods. */
export const kind = { PHYSICAL: 1, DISPLAY_ONLY: 3, PAID_AT_SHOP: 4, REDEEMED: 5 }

export const same = (a: Id | null | undefined, b: Id | null | undefined) => String(a ?? '') === String(b ?? '')

export const isChosen = ({ checkState }: SpecValue) => String(checkState) === '1'
export const isMissing = ({ checkState }: SpecValue) => String(checkState) === '3'

export const isOnSale = (state: GoodsState) => Number(state.goodsData?.state) === ON_SALE
export const inStock = ({ product }: GoodsState) => Number(product?.productStock) !== 0
export const goodsKind = (state: GoodsState) => Number(state.goodsData?.isVirtualGoods) || kind.PHYSICAL

/** Returns the specifications with the tapped value chosen in place of the former one. */
export const mark = (specs: Spec[], tap: Tap): Spec[] =>
  specs.map((spec) =>
    same(spec.specId, tap.specId)
      ? {
          ...spec,
          specValueList: spec.specValueList.map((value) => {
            if (same(value.specValueId, tap.specValueId)) return { ...value, checkState: '1' }
            return isChosen(value) ? { ...value, checkState: '2' } : value
          }),
        }
      : spec,
  )

/** Returns the ids of the chosen values in the order of the specifications, joined by commas. */
export const chosenIds = (specs: Spec[]) =>
  specs
    .flatMap((spec) => spec.specValueList.filter(isChosen))
    .map((value) => value.specValueId)
    .join(',')

/** Calls `put` to change the state. If the current product has changed, clears its estimated price and returns true. */
function use(state: GoodsState, put: () => void) {
  const before = state.productId
  put()
  if (same(before, state.productId)) return false
  state.finalPrice = null
  return true
}

/** Stores a goods response, but keeps the chosen stay. Returns whether the current product has changed. */
export const takeGoods = (state: GoodsState, goods: GoodsData) =>
  use(state, () => {
    state.goodsData = goods
    state.defaultProduct = goods.defaultProduct
    state.choiceSpecDes = null
    state.specs = goods.specs ?? []
    state.deliverInfo = goods.deliverInfo
  })

/**
 * Stores the response to a specification choice. Returns whether the current product has changed. The stay is kept if
 * the choice was made for it (`forStay`), or if the response leaves out `productPeriodList`.
 */
export const takeChoice = (state: GoodsState, answer: ProductAnswer, forStay: boolean) =>
  use(state, () => {
    const keepsStay = forStay || answer.productPeriodList === undefined
    state.choiceSpecDes = answer.defaultProduct
    state.specs = answer.specs ?? []
    state.deliverInfo = answer.deliverInfo
    if (state.goodsData) {
      const before = state.goodsData.productPeriodList
      // If the goods had bookable days and the response has null, this product has no days left.
      const productPeriodList = answer.productPeriodList ?? (keepsStay ? before : before && [])
      state.goodsData = { ...state.goodsData, shareLink: answer.shareLink, productPeriodList }
    }
    state.noEdit = false
    if (!keepsStay) state.calendarData = []
  })
