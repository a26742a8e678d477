/*
 * Builds the titles, prices and addresses under which a goods page is shared. Each function reads
 * the goods state and changes nothing. The link builders and the page card get their parameters
 * from one helper, which picks keys by kind of link, so a new parameter goes into the key table.
 * Activity ids in the addresses come from the page's query, but the price in the title follows the
 * activity of the current product.
 */
import type { ShareLink } from '@/components/share/send'
import { safeDecode, type ShareCard, type ShareTarget } from '@/platform/page'
import { filters } from '@/utils/filters'
import { promotion } from '../activity'
import { goodsKind, kind } from '../product'
import type { GoodsState } from '../state'

const LONGEST_CHAIN = 4

/** Keys that each kind of share link adds to its address, in this order. */
const KEYS = {
  weChat: ['promotionId', 'promotionType', 'goodsId', 'unionStoreId', 'topic'],
  container: ['promotionId', 'promotionType', 'goodsId', 'wholeTopic'],
  chat: ['promotionId', 'promotionType', 'unionStoreId'],
  timeline: ['unionStoreId'],
} as const

/**
 * Returns no fields unless `isJinGang` is a number other than 0; a missing value becomes NaN and
 * counts as no. With `longest` 4, the ids "1,2,3,4,5" become "1,2,3,4". Without `longest`, `slice`
 * keeps them all.
 */
function topicOf({ preParam: { isJinGang, zhuangTiIds, navigationId = '' } }: GoodsState, longest?: number) {
  if (!Number(isJinGang)) return {}
  return { isJinGang: 1, zhuangTiIds: safeDecode(zhuangTiIds).split(',').slice(0, longest).join(','), navigationId }
}

/**
 * Every pair starts with "&", so the result can only follow an address that already has a query.
 */
function suffix(state: GoodsState, link: keyof typeof KEYS) {
  const pairs = KEYS[link].flatMap((key): unknown[][] => {
    if (key === 'topic') return Object.entries(topicOf(state, LONGEST_CHAIN))
    if (key === 'wholeTopic') return Object.entries(topicOf(state))
    const value = key === 'goodsId' ? state.goodsId : state.preParam[key]
    return value ? [[key, value]] : []
  })
  return pairs.map((pair) => `&${pair.join('=')}`).join('')
}

/**
 * Returns something falsy when there is no activity, its record has not loaded or it is of another
 * type, such as a presale. `getSharePrice` then falls back to the product's price.
 */
function activityPrice({ promotionId, promotionType, secKillInfo, pinInfo }: GoodsState) {
  if (!promotionId) return
  if (promotionType === promotion.SECKILL) return secKillInfo?.seckillPrice && filters.toFix(secKillInfo.seckillPrice)
  if (promotionType === promotion.PIN) return pinInfo?.spellPrice
}

export function getSharePrice(state: GoodsState) {
  if (goodsKind(state) === kind.PAID_AT_SHOP) return ''
  // `||` also skips a price of 0 or an empty one. A seckill at 12 gives "12.00元 "; without its
  // record, the product's 20 gives "20元 ". The space at the end separates the price from the name
  // in the title.
  return `${activityPrice(state) || state.choiceSpecDes?.productPrice || state.defaultProduct?.productPrice}元 `
}

const shareTitle = (state: GoodsState) => getSharePrice(state) + state.goodsData?.goodsName

/**
 * Leaves an address without this size as it is, so shrinking a picture twice does no harm.
 */
export const smallImage = (address?: string) => address?.replace('w_300,h_300', 'w_120,h_120')

export function weChatLink(state: GoodsState): ShareLink | undefined {
  if (!state.goodsData?.shareLink) return
  const { shareLink, goodsBrief, shareImage } = state.goodsData
  return {
    href: shareLink + suffix(state, 'weChat'),
    title: shareTitle(state),
    summary: goodsBrief ?? '',
    imageUrl: smallImage(shareImage),
  }
}

export const containerLink = (state: GoodsState) => ({
  title: state.goodsData?.goodsName ?? '',
  desc: '',
  url: (state.goodsData?.shareLink ?? '') + suffix(state, 'container'),
  icon: state.defaultProduct?.goodsPics?.[0] ?? '',
})

export function posterQuery(state: GoodsState) {
  const { promotionId = '', promotionType = '', unionStoreId } = state.preParam
  const { productId } = state
  return {
    productId,
    source: '',
    promotionId,
    promotionType,
    pageSource: 1,
    ...topicOf(state, LONGEST_CHAIN),
    unionStoreId,
  }
}

export function pageCard(state: GoodsState, to: ShareTarget): ShareCard | undefined {
  if (!state.goodsData) return
  const query = `productId=${state.productId}&goodsId=${state.goodsId}${suffix(state, to)}`
  const place = to === 'chat' ? { path: `/standard/product/detail?${query}` } : { query }
  return { title: shareTitle(state), imageUrl: state.goodsData.shareImage, ...place }
}
