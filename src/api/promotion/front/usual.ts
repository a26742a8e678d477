/*
 * Describes and requests ordinary-price activities of a region: banners, rules, areas, shops,
 * goods and a check before an order is confirmed. The list calls send the selected area together
 * with paging, and the two search calls add a keyword and a sort order to the same object. The
 * type arguments after each path exist only at compile time, so a change in an answer's shape has
 * to be followed here by hand.
 */
import { get } from '@/api/call'
import type { SeckillDetail } from '@/api/promotion/front/seckill'
import type { StoreTile } from '@/api/seller/front/store'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/**
 * Swaps the price field of a seckill: `seckillPrice` is removed and `usualPrice` is required, so
 * shared code that reads `seckillPrice` does not compile with this type.
 */
export type UsualDetail = Omit<SeckillDetail, 'seckillPrice'> & { usualPrice: Amount }

export const usualDetail = get('v3/promotion/front/usual/detail')<Record<string, unknown>, UsualDetail>

/** Regional activity and the selected area. Levels that are not selected are empty. */
export interface UsualScope {
  /**
   * Every code is a required string: a selection that stops at the city still sends `areaCode` and
   * `townCode`, as empty strings.
   */
  usualId: string
  provinceCode: string
  cityCode: string
  areaCode: string
  townCode: string
}

export interface UsualBanner {
  bannerImagePath: string
  /** JSON of the link, with `url_type` and `info`. */
  data?: string | null
  /**
   * Narrow this before use, as it can be text or an object; `typeof null` is also 'object', so
   * test for null first.
   */
  linkUrl?: string | object | null
}

export interface UsualContent {
  /** HTML. */
  customerRuleDesc?: string | null
  posterBackgroundImagePath?: string | null
}

export interface UsualArea {
  usualRegionCode: string
  usualRegionName: string
}

export interface UsualGoods {
  goodsId: Id
  productId: Id
  promotionId: Id
  promotionType: Id
  /** Contains HTML in search results. */
  goodsName: string
  mainImage?: string
  usualPrice: Amount
  productPrice?: Amount | null
  isVirtualGoods?: Id
  saleCountNum?: Id
  /** Percentage of good reviews. */
  commentScore?: Amount
  storeId: Id
  storeName?: string
}

export interface UsualStore extends StoreTile {
  commentScore?: Amount
  followNumber?: Id
  /**
   * Can be missing or null as well as empty, so a shop without goods needs a default before a
   * loop.
   */
  goodsListVOList?: UsualGoods[] | null
}

/** `sort`: 1 recommended, 2 by sales, 3 by price (goods) or by reviews (shops). */
export interface UsualSearch {
  keyword: string
  sort: number
  sortType: '' | 'ASC' | 'DESC'
}

/**
 * An intersection, not a nesting: the area codes and the paging fields lie side by side in one
 * flat object.
 */
type Scoped = UsualScope & Paging

export const usualBanner = get('v3/promotion/front/usual/banner')<{ usualId: string }, UsualBanner[] | null>
export const usualCmsInfo = get('v3/promotion/front/usual/cmsInfo')<{ usualId: string }, UsualContent | null>
export const usualQueryAreaUsualList = get('v3/promotion/front/usual/queryAreaUsualList')<Scoped, Listing<UsualArea>>
export const usualQueryJoinStoreLists = get('v3/promotion/front/usual/queryJoinStoreLists')<Scoped, Listing<StoreTile>>
export const usualQueryGoodsList = get('v3/promotion/front/usual/queryGoodsList')<Scoped, Listing<UsualGoods>>
export const usualQueryStoreLists = get('v3/promotion/front/usual/queryStoreLists')<
  Scoped & UsualSearch,
  Listing<UsualStore>
>
export const usualSearchGoodsLists = get('v3/promotion/front/usual/searchGoodsLists')<
  Scoped & UsualSearch,
  Listing<UsualGoods>
>

/**
 * A refusal is part of a normal answer: read the flag even when the call succeeds, and have a text
 * ready, since `errorMessage` may be missing or null.
 */
export const usualCheckPreConfirmOrder = get('v3/promotion/front/usual/checkPreConfirmOrder')<
  { buyNum: Id; productId: Id; promotionId?: Id },
  { checkPreConfirmOrderSuccessFlag: boolean; errorMessage?: string | null }
>
