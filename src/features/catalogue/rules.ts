import { safeDecode, type Query } from '@/platform/page'
import type { Paging } from '@/utils/pagedList'
import type { Id } from '@/utils/types'

export const BY_SALES = 1
/** The tab that shows shops instead of goods. */
export const STORES = 2
export const orders = [
  { code: 0, text: '综合排序' },
  { code: 5, text: '人气排序从高到低' },
  { code: 4, text: '价格排序从高到低' },
  { code: 3, text: '价格排序从低到高' },
]

/** Search conditions of a results page, from its address. The filter panel changes category, brands and prices. */
export interface SearchParams {
  keyword: string
  /** Category of the results. `cateId` is the one selected in the open filter panel. */
  categoryIds: string
  cateId: string
  brandId: string[]
  lowPrice: string
  highPrice: string
  storeId: string
  goodsIds: string
  storeInnerLabelId: string
  decoId: string
}

const isGiven = (value: unknown) => !!value && value !== 'undefined'

const givenOnly = (data: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(data).filter(([, value]) => isGiven(value)))

export function readSearch(query: Query): SearchParams {
  const given = givenOnly(query) as Query
  const decoded = (key: string) => safeDecode(given[key])
  return {
    // Some links to this page encode the keyword twice.
    keyword: safeDecode(decoded('keyword')),
    categoryIds: given.categoryId ?? '',
    cateId: '',
    brandId: given.brandId ? [decoded('brandId')] : [],
    lowPrice: '',
    highPrice: '',
    storeId: decoded('storeId'),
    goodsIds: decoded('goodsIds'),
    storeInnerLabelId: decoded('storeInnerLabelId'),
    decoId: given.decoId ?? '',
  }
}

/** Swaps the prices of a range that was typed the wrong way round, also in the input fields. */
export function turnPrices(params: Pick<SearchParams, 'lowPrice' | 'highPrice'>) {
  const { lowPrice, highPrice } = params
  if (lowPrice && highPrice && Number(lowPrice) > Number(highPrice)) {
    params.lowPrice = highPrice
    params.highPrice = lowPrice
  }
}

const SHOP_PLACE = ['Province', 'City', 'Area', 'Town', 'Community', 'Village'].map((level) => `store${level}Code`)

const pick = (query: Query, keys: string[]) => Object.fromEntries(keys.map((key) => [key, query[key]]))

export function goodsRequest(
  params: SearchParams,
  query: Query,
  { sort, attributes, current, pageSize }: Paging & { sort: number; attributes: Id[] },
) {
  const { categoryIds, lowPrice, highPrice, keyword, storeId, goodsIds, brandId, storeInnerLabelId, decoId } = params
  return givenOnly({
    pageSize,
    current,
    sort,
    isVirtualGoods: query.isVirtualGoods,
    searchType: isGiven(query.searchType) ? query.searchType : decoId ? 2 : 1,
    ...(decoId && { decoId, ...pick(query, ['indexMark', 'currentLevel', 'storeIds']) }),
    areaCode: query.areaCode,
    categoryIds,
    attributeInfo: attributes.join(),
    highPrice,
    lowPrice,
    keyword,
    storeId,
    goodsIds,
    brandIds: brandId.join(),
    storeInnerLabelId,
    ...pick(query, SHOP_PLACE),
  })
}

export const storeRequest = ({ keyword, categoryIds, decoId }: SearchParams, { current, pageSize }: Paging) =>
  givenOnly({ pageSize, current, keyword, categoryId: categoryIds, decoId, searchType: decoId ? 2 : 1 })

/** Returns the price with the best coupon, if that is lower than the normal price. */
export function estimateOf({
  goodsPrice,
  goodsCouponVO,
}: {
  goodsPrice?: Id | null
  goodsCouponVO?: { finalPrice?: Id | null } | null
}) {
  const finalPrice = goodsCouponVO?.finalPrice ?? ''
  if (finalPrice === '') return undefined
  const estimate = Number(finalPrice)
  return estimate >= 0 && estimate < Number(goodsPrice) ? estimate.toFixed(2) : undefined
}

/** Rounds a typed price to two decimals. */
export const roundPrice = (text: string) =>
  /\.\d{2,}$/.test(text) ? (Math.round(Number(`${text}e2`)) / 100).toFixed(2) : text.replace(/\.$/, '')

/** A banner of a category, with its link. */
export interface Banner {
  imgUrl: string
  link_type?: string
  link_value?: unknown
  info?: { defaultProductId?: Id; seckillId?: Id; [field: string]: unknown } | null
  title?: string
  url_type?: string
  login_check?: Id
  lunbo_check_id?: Id
  stageId?: Id
}

/** Reads the banners of a category. `text` is JSON, or the address of a single picture without a link. */
export function handleSwiperData(text: string | null | undefined): Banner[] {
  if (!text) return []
  if (!text.startsWith('[')) return [{ imgUrl: text }]
  try {
    return JSON.parse(text).filter((banner: Partial<Banner> | null) => banner?.imgUrl)
  } catch {
    console.warn('unreadable category banners:', text)
    return []
  }
}
