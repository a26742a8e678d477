/*
 * Turns a goods record and the place of its card into what the card shows and what a tap sends.
 * The goods page and the cart get separate sets of parameters, built from the same record and
 * place. Inside a host app, neither set is used: the app gets just the product id and does the
 * rest.
 */
import type { GoodsInfo } from '@/api/goods/front/goods'
import { addPiece } from '@/components/cart/addPiece'
import appEvent, { hostRecord } from '@/utils/app-event'
import { ryxStatEvent } from '@/utils/stat'
import { cartTopic, topicChain, type TopicPlace } from '@/components/deco/topicChain'
import type { Amount } from '@/utils/types'
import { openDetail } from './openDetail'
import { isSignedIn, promptLogin } from '@/utils/login'

/** Topic pages that led to a card and, on a restaurant's order page, the code of the table. */
export interface CardPlace extends TopicPlace {
  qrCodeId?: number | string
}

/**
 * Accepts 0 but no negative number. Null and empty text are excluded first, because `Number` turns
 * both into 0.
 */
const counts = (amount: Amount | null | undefined) =>
  amount !== undefined && amount !== null && amount !== '' && Number(amount) >= 0

/**
 * The market price is the last resort and is not checked: prices of -1, -1 and 20 give 20.
 */
export const priceOf = ({ goodsPrice, productPrice, marketPrice }: GoodsInfo) =>
  [goodsPrice, productPrice].find(counts) ?? marketPrice

export const salesOf = ({ actualSales, saleNum }: GoodsInfo) => (counts(actualSales) ? actualSales : saleNum) ?? 0

/**
 * `||` also passes over an id of 0 or an empty text, which `??` would keep.
 */
export const productIdOf = ({ productId, defaultProductId }: GoodsInfo) => productId || defaultProductId || ''

export const DISPLAY_ONLY = 3
export const PAID_AT_SHOP = 4

const promotionLabels: Record<string, string> = { 102: '拼团', 103: '预售', 104: '秒杀', 105: '阶梯团', 602: '排队' }
export const promotionLabel = (promotionType: unknown) => promotionLabels[String(promotionType)]

/**
 * Returns an empty object for 0 or a missing type, so that spreading it adds no key.
 */
const recommendation = ({ recommendType }: GoodsInfo) => (Number(recommendType) > 0 ? { recommendType } : {})

/**
 * The table code and the shop are added together or not at all. Spreading `false` adds nothing.
 */
export function detailQuery(goods: GoodsInfo, place: CardPlace) {
  return {
    productId: productIdOf(goods),
    goodsId: goods.goodsId,
    unionStoreId: goods.unionStoreId ?? '',
    ...recommendation(goods),
    ...(Number(place.qrCodeId) > 0 && { qrCodeId: place.qrCodeId, storeId: goods.storeId }),
    ...topicChain('goodsCard', place),
  }
}

export function cartLine(goods: GoodsInfo, place: CardPlace) {
  return {
    productId: productIdOf(goods),
    unionStoreId: goods.unionStoreId ?? '',
    number: 1,
    ...recommendation(goods),
    ...(Number(place.qrCodeId) > 0 && { cartType: 3, storeId: goods.storeId }),
    ...cartTopic(place),
  }
}

export function openGoods(goods: GoodsInfo, place: CardPlace) {
  const host = hostRecord()
  if (host) appEvent.goGoodsDetail(host, productIdOf(goods))
  else openDetail(detailQuery(goods, place), { picture: goods.mainImage || goods.goodsImage, name: goods.goodsName })
}

/** Adds one piece to the cart. Returns false if nothing was added here: for guests, in the host app, or if refused. */
export async function addToCart(goods: GoodsInfo, place: CardPlace): Promise<boolean> {
  // Comes before the host check, so guests are asked there too. Even after they agree, nothing is
  // added, and they must tap again.
  if (!isSignedIn()) {
    await promptLogin({ text: '请登录后再加入购物车' })
    return false
  }
  const host = hostRecord()
  if (host) {
    appEvent.addCart(host, productIdOf(goods))
    return false
  }
  const added = await addPiece(cartLine(goods, place))
  // Refused pieces must not be counted in the statistics.
  if (added)
    ryxStatEvent({ behaviorType: 'cart', goodsId: goods.goodsId, storeId: goods.storeId }, recommendation(goods))
  return added
}
