/*
 * Fetches the goods and products of the regional page and fits them to the shared `GoodsSource`.
 * Each answer holds the goods or product and, separately, the terms of the offer. `loadedGoods`
 * and `chosenProduct` merge the two into a `RegionalProduct`, from which the page's rules read
 * price, stock and activity. Requests for the activities themselves go to the storefront's source.
 */
import {
  goodsPromotionGoodDetails,
  goodsPromotionProductInfo,
  type GoodsData,
  type Product,
  type ProductAnswer,
  type UsualTerms,
} from '@/api/goods/front/goods'
import { safeDecode, type Query } from '@/platform/page'
import type { Answer } from '@/utils/request'
import type { Amount } from '@/utils/types'
import { ON_SALE } from '../product'
import { scenePartsOf } from '../storefront/entry'
import { source as storefront } from '../storefront/source'
import type { GoodsSource } from '../useGoodsDetail'

export interface RegionalProduct extends Product {
  usualPrice?: Amount
  /** Set only after a specification was chosen, like `hasActivity`. */
  usualStock?: number | null
  /**
   * Whether the product itself came with an activity, regardless of the type in the terms.
   */
  hasActivity?: boolean
}

/** Reads the page's query. Drops the keys of restaurant tables, queues and topics, which this page does not support. */
export function entryOf(query: Query) {
  const { active_id, promotionId, promotionType, videoId, scene } = query
  // A scanned code replaces product, goods and promoter together, so nothing is mixed in from the
  // query. Without a promoter in the code, the id is empty.
  const [productId, goodsId, spreaderMemberId = ''] = scene
    ? scenePartsOf(scene)
    : [query.productId, query.goodsId, safeDecode(query.u)]
  // Empty values are left out, so later code can treat a missing key and an empty one alike.
  const given = Object.entries({ active_id, promotionId, promotionType, videoId, productId, goodsId })
  return { preParam: Object.fromEntries(given.filter(([, value]) => value)) as Query, spreaderMemberId }
}

/** Marks the goods as available. Hides their union shop (对口帮扶馆), origin and regions without delivery. */
export function loadedGoods(goods: GoodsData, terms: UsualTerms | null): GoodsData {
  // Stock and type of the terms are left out on purpose of this object, so the product's own
  // values stay in force until a specification is chosen.
  const defaultProduct: RegionalProduct = { ...goods.defaultProduct, usualPrice: terms?.usualPrice }
  const untold = { forbidCityName: null, areaInfo: null, unionStoreInf: null }
  return { ...goods, ...untold, state: ON_SALE, defaultProduct }
}

/**
 * The type of the terms replaces the product's, even with undefined if there are no terms.
 * `hasActivity` is therefore worked out from the type in the answer, which would otherwise be
 * lost.
 */
export function chosenProduct(answer: ProductAnswer, terms: UsualTerms | null): ProductAnswer {
  const defaultProduct: RegionalProduct = {
    ...answer.defaultProduct,
    usualPrice: terms?.usualPrice,
    usualStock: terms?.productStock,
    promotionType: terms?.promotionType,
    hasActivity: !!Number(answer.defaultProduct.promotionType),
  }
  return { ...answer, defaultProduct }
}

/**
 * Swaps the data but keeps the rest of the answer, such as its state, for the caller.
 */
const holding = <Data>(answer: Answer, data: Data | null | undefined) => ({ ...answer, data }) as Answer<Data>

export const source: GoodsSource = {
  async goods({ productId, goodsId, preParam: { promotionId, promotionType } }) {
    const answer = await goodsPromotionGoodDetails({ productId, goodsId, source: '', promotionId, promotionType })
    const { goodsFrontDetailVO: goods, frontUsualDetailVO: terms = null } = answer.data ?? {}
    // Without goods in the answer, the empty value is passed on instead of a half-filled object.
    return holding(answer, goods && loadedGoods(goods, terms))
  },
  // Works like `goods`, but for the chosen specification values, and sends the link's activity
  // along.
  async product({ goodsId, preParam: { promotionId, promotionType } }, specValueIds) {
    const answer = await goodsPromotionProductInfo({ goodsId, promotionId, promotionType, specValueIds })
    const { productInfoVO: product, frontUsualDetailVO: terms = null } = answer.data ?? {}
    return holding(answer, product && chosenProduct(product, terms))
  },
  activity: storefront.activity,
}
