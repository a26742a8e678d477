import { safeDecode, type Address, type Query } from '@/platform/page'
import { promotion } from '../activity'
import { kind } from '../product'

type Value = number | string | null | undefined

/** Values from a scanned code. They replace those of the query. */
interface Opening {
  productId?: Value
  goodsId?: Value
  promotionId?: Value
  promotionType?: Value
  unionStoreId?: Value
  shareMemberId?: Value
  isJinGang?: Value
  zhuangTiIds?: Value
  navigationId?: Value
}

interface Shop {
  isVirtualGoods?: Value
  storeName?: Value
  isLong?: Value
}

export interface Entry {
  preParam: Query
  /** Promoter whose link or code opened the page. */
  spreaderMemberId: string
  /** Payment page that opens instead if the goods are paid at the shop. */
  payOffline: Address | null
}

const filled = (values: object): Query =>
  Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== undefined && value !== null && value !== '')
      .map(([key, value]) => [key, String(value)]),
  )

function enter(query: Query, opening: Opening, shop: Shop, spreaderMemberId: string): Entry {
  const preParam = filled({ ...query, ...filled(opening) })
  // Codes and lists of goods write 0 for "none".
  for (const key of ['unionStoreId', 'promotionId', 'promotionType']) if (preParam[key] === '0') delete preParam[key]
  const { goodsId = '', productId = '', freeQueueId, freeQueueActivity } = preParam
  const queue = { promotionId: freeQueueId ?? '', promotionType: freeQueueActivity ?? '' }

  if (Number(shop.isVirtualGoods) === kind.PAID_AT_SHOP) {
    const { promotionId = '', promotionType = '' } = preParam.promotionId || query.scene ? preParam : queue
    const to = {
      goodsId,
      productId,
      storeName: shop.storeName ?? '',
      isLong: shop.isLong || 0,
      promotionId,
      promotionType,
    }
    return { preParam, spreaderMemberId, payOffline: { path: '/expackage/order/pay_offline', query: to } }
  }
  if (freeQueueId && Number(freeQueueActivity) === promotion.CASH_BACK) Object.assign(preParam, queue)
  return { preParam, spreaderMemberId, payOffline: null }
}

/** Returns the id of the scanned poster, or undefined if the page was not opened by one. */
export function posterOf({ scene }: Query): string | undefined {
  const parts = scenePartsOf(scene)
  return parts.length === 1 ? parts[0] : undefined
}

export const scenePartsOf = (scene?: string) => (scene ? safeDecode(safeDecode(scene)).split(',') : [])

export function readQuery(query: Query): Entry {
  if (!query.scene) {
    const { isVirtualGoods, storeName, payChannelType: isLong } = query
    return enter(query, {}, { isVirtualGoods, storeName, isLong }, safeDecode(query.u))
  }
  const [productId, goodsId, promotionId, promotionType, fifth, isVirtualGoods, storeName, isLong] = scenePartsOf(
    query.scene,
  )
  // Short codes carry the promoter in the third place.
  const spreaderMemberId = fifth || (promotionType ? '' : promotionId) || ''
  return enter(
    query,
    { productId, goodsId, promotionId, promotionType },
    { isVirtualGoods, storeName, isLong },
    spreaderMemberId,
  )
}

const KEPT = [
  'productId',
  'goodsId',
  'shareMemberId',
  'promotionId',
  'promotionType',
  'unionStoreId',
  'isJinGang',
  'zhuangTiIds',
  'navigationId',
] as const

/** `poster` has the values that the backend has stored for the poster. It is null if there are none. */
export function readPoster(query: Query, poster: Record<string, Value> | null): Entry {
  const opening: Opening = Object.fromEntries(KEPT.map((key) => [key, poster?.[key]]))
  return enter(query, opening, { ...poster, isLong: poster?.payChannelType }, '')
}

export const isCashBack = ({ promotionId, promotionType }: Query) =>
  !!promotionId && Number(promotionType) === promotion.CASH_BACK
