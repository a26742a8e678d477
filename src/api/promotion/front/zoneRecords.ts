import type { Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Goods in the lists of presales (预售), pin groups (拼团) and ladder groups (阶梯团). */
export interface ZoneGoods {
  productId: Id
  promotionId?: Id
  /** Ladder groups have this field in place of `promotionId`. */
  groupId?: Id
  promotionType: number
  goodsImage: string
  goodsName: string
  productPrice: Amount
  presellPrice?: Amount
  /** Price in a pin group or a ladder group. */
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
  /** Labels. The names of their id and name fields differ by zone, such as `presellLabelId`. */
  labelList?: Record<string, Id>[] | null
  goodsList?: ZoneGoods[]
  pagination?: Pagination
}
