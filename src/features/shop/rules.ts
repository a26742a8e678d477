import type { ShelfGoods } from '@/api/goods/front/goods'
import type { StoreDetail } from '@/api/seller/front/store'
import type { StoreHeadline } from '@/api/system/front/headlines'
import { tapOf } from '@/components/deco/links'
import { chainOfQuery } from '@/components/deco/topicChain'
import type { Tap } from '@/components/deco/types'
import { productIdOf } from '@/components/goods/goodsCard'
import { safeDecode, withKeys, type Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import type { Id } from '@/utils/types'

/** Reads the query of a shop's home. */
export function readEntry(query: Query) {
  const { scene, redPacketType, promotionId, promotionType, index, follow } = query
  const [sceneShop, sceneTable] = safeDecode(safeDecode(scene)).split(',')
  const qrCodeId = Math.max(0, parseInt(query.qrCodeId ?? '') || parseInt(sceneTable) || 0)
  return {
    vid: scene ? sceneShop : (query.vid ?? ''),
    keyword: (!scene && safeDecode(query.sc_name)) || undefined,
    /** Restaurant table whose code was scanned (扫码下单), or 0. */
    qrCodeId,
    needsLogin: !!scene || qrCodeId > 0,
    /** Position and follower count of the shop in the list that opened it. */
    listed: index && Number(index) >= 0 ? { index: Number(index), follow } : undefined,
    /** Red packet that the member is spending, under the query keys of the goods page. */
    packet: redPacketType
      ? { redPacketType, promotionPacketId: promotionId, promotionPacketType: promotionType }
      : undefined,
    chain: chainOfQuery(query),
    opensOnGoods: 'goods_list' in query,
    freeQueueId: query.freeQueueId,
  }
}

export type ShopEntry = ReturnType<typeof readEntry>

const UNION = 3
const TABLE_CART = 3

export const unionOf = (shop?: StoreDetail) => Number(shop?.webStoreType) === UNION && { unionStoreId: shop!.storeId }

/** Returns the filter for goods that a red packet can pay for. */
export const packetFilter = (redPacketType: unknown) => (redPacketType ? { deliveryType: 2, isVirtualGoods: 1 } : {})

export const goodsFilter = ({ vid, keyword, packet }: ShopEntry) => ({
  storeId: vid,
  keyword,
  ...packetFilter(packet?.redPacketType),
})

export const goodsQuery = (productId: Id | undefined, goodsId: Id, entry: ShopEntry, shop?: StoreDetail) => ({
  productId,
  goodsId,
  ...unionOf(shop),
  ...(entry.qrCodeId > 0 && { qrCodeId: entry.qrCodeId, storeId: entry.vid }),
  ...entry.chain,
  ...entry.packet,
})

export const searchQuery = (
  { vid, qrCodeId, chain, packet }: ShopEntry,
  shop?: StoreDetail,
  storeInnerLabelId?: Id,
) => ({
  vid,
  storeInnerLabelId,
  ...unionOf(shop),
  ...(qrCodeId > 0 && { qrCodeId }),
  ...chain,
  ...packet,
})

/** Returns the query of the goods page when it is opened from the search in a shop. */
export const foundGoodsQuery = ({ defaultProductId, goodsId, storeId }: ShelfGoods, query: Query) => ({
  productId: defaultProductId,
  goodsId,
  unionStoreId: query.unionStoreId || undefined,
  ...(Number(query.qrCodeId) > 0 && { qrCodeId: query.qrCodeId, storeId }),
  ...chainOfQuery(query),
  ...(query.redPacketType && {
    redPacketType: query.redPacketType,
    promotionPacketId: query.promotionPacketId,
    promotionPacketType: query.promotionPacketType,
  }),
})

export const tableCart = ({ qrCodeId, vid }: ShopEntry) =>
  qrCodeId > 0 ? { cartType: TABLE_CART, storeId: vid } : undefined

const firstTopics = ({ zhuangTiIds }: { zhuangTiIds: string }) => zhuangTiIds.split(',').slice(0, 4)

export const cartLine = (goods: ShelfGoods, { qrCodeId, chain }: ShopEntry) => ({
  productId: productIdOf(goods),
  number: 1,
  ...(qrCodeId > 0 && { cartType: TABLE_CART, storeId: goods.storeId }),
  ...(chain && { decoId: firstTopics(chain).at(-1), navigationId: chain.navigationId }),
})

export const sharedAddress = (address: string, { chain }: ShopEntry) =>
  withKeys(address, chain ? { ...chain, zhuangTiIds: firstTopics(chain).join(',') } : {})

const AD_LIST = '/ad_active/index'
const AD_PACKET = '/ad_active/redPacket_detail'

/** Returns what the arrow in the title bar does. `stack` has the paths of the open pages. */
export function arrowLeads({ qrCodeId, packet }: ShopEntry, stack: string[]) {
  if (qrCodeId > 0) return 'ask'
  return stack.length < 2 || (!packet && stack.includes(AD_LIST)) ? 'home' : 'back'
}

export const backKeyLeads = ({ qrCodeId }: ShopEntry, stack: string[]) =>
  !qrCodeId && (stack.includes(AD_LIST) || stack.includes(AD_PACKET)) ? 'home' : 'back'

const DAY_MS = 86_400_000

/** Whether to show the shop's opening picture, which appears once a day. Remembers the time if so. */
export function mayShowScreen(vid: string, pictures: unknown[], now = Date.now()) {
  const key = `storeIsCookie${vid}`
  if (!pictures.length) {
    storage.remove(key)
    return false
  }
  if (now - Number(storage.get<number>(key)) <= DAY_MS) return false
  storage.set(key, now)
  return true
}

export const isLinkHeadline = ({ clickType }: StoreHeadline) => Number(clickType) === 2

/** Returns the link of a headline, or undefined if it has none or it is not valid JSON. */
export function headlineTap(headline: StoreHeadline): Tap | undefined {
  try {
    const urlInfo = JSON.parse(headline.urlInfo ?? '')
    const link = { ...headline, url_type: headline.urlType, url: urlInfo.url, info: urlInfo.info, urlInfo }
    return tapOf(link)
  } catch {
    return undefined
  }
}
