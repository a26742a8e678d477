import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface PlatformGoodsItem {
  platformGoodsId: Id
  goodsName: string
  mainImage: string
  goodsPrice: Amount
}

export interface PlatformProduct {
  platformProductId: Id
  specValues?: string | null
  productPrice: Amount
}

export interface PlatformGoodsDetail {
  goodsName: string
  imageList?: string[] | null
  minPrice: Amount
  maxPrice?: Amount | null
  goodsDetails?: string | null
  productList?: PlatformProduct[] | null
}

export const platformGoodsList = get('v3/goods/seller/mobile/goods/platform/list')<
  { belongStoreType: number; current: number; pageSize?: number; categoryId?: Id; goodsName?: string },
  Listing<PlatformGoodsItem>
>

export const platformGoodsDetail = get('v3/goods/seller/mobile/goods/platform/detail')<
  { platformGoodsId: Id },
  PlatformGoodsDetail
>

export const platformGoodsImport = post('v3/goods/seller/mobile/goods/platform/goodsImport')<{
  /** True: the goods are on sale after an audit. False: they are saved, but not on sale (仓库中). */
  importState: boolean
  platformGoodsId: Id
  platformProductIds: string
  productStock: string
  changeType: 1 | ''
  changeValue: string
  /** Freight: 0 a fixed fee, 1 by a freight template. */
  feightType: number
  freightFee: string
  freightId: Id
}>

/** Loads products of the platform's library with their retail prices. */
export const listPlatformProduct = post('v3/goods/seller/mobile/goods/listPlatformProduct')<
  { platformProductIds: Id },
  PlatformProduct[]
>
