import type { Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** A card of the presale, pin-group or ladder list. */
export interface ZoneGoods {
  productId: Id
  promotionId?: Id
  /** A ladder group's name for `promotionId`. */
  groupId?: Id
  promotionType: number
  goodsImage: string
  goodsName: string
  productPrice: Amount
  presellPrice?: Amount
  /** Of a pin group or a ladder group. */
  spellPrice?: Amount
  saleNum?: number
  requiredNum?: number
  spellDiscount?: Amount
  leaderDiscount?: Amount
}

export interface ZoneQuestion {
  current?: number
  pageSize?: number
  labelId?: Id
  productId?: Id
  storeId?: Id
}

export interface ZoneListing {
  /** Each zone has names of its own for a label's id and name. */
  labelList?: Record<string, Id>[] | null
  goodsList?: ZoneGoods[]
  pagination?: Pagination
}
