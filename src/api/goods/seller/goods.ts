import { get, post, postJson } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { GoodsRecord, SellerProduct } from './goodsRecord'

export interface SellerGoodsListItem {
  goodsId: Id
  /** Id of the default product. `defaultProductId` is the same. */
  productId: Id
  defaultProductId: Id
  goodsName: string
  goodsBrief?: string | null
  goodsPrice: Amount
  /** Total stock of all variants. */
  goodsStock: number
  actualSales?: number
  mainImage: string
  shareImage?: string | null
  /** 1 the shop's own, 2 on consignment (代销). */
  goodsType: Id
  isVirtualGoods: Id
  /** 3 available; 20, 21 waiting for the audit; 4 refused; 11, 12, 15 not on sale (仓库中); 6 removed for a violation. */
  state: Id
  stateValue: string
  storeName: string
  /** True while the goods take part in an activity. They cannot be edited then. */
  isLock?: boolean | number | null
  auditReason?: string | null
  auditComment?: string | null
  offlineReason?: string | null
  productList?: { productId: Id; specValues: string | null; productPrice: Amount; productStock: Amount }[] | null
}

export interface SellerGoodsFilter {
  /** A group of states: 3 available, 2 in the audit or refused, 4 not on sale (仓库中), 6 removed for a violation. */
  state?: Id
  goodsName?: string
  StoreCategoryId?: Id
  goodsType?: Id
  isVirtualGoods?: Id
  /** 2: only goods that can be picked up. */
  deliveryType?: Id
  startTime?: string
  endTime?: string
}

export const sellerGoodsList = get('v3/goods/seller/mobile/goods/list')<
  Partial<Paging> & SellerGoodsFilter,
  Listing<SellerGoodsListItem>
>

type Marked = { goodsIds: string }
export const sellerGoodsLockup = post('v3/goods/seller/mobile/goods/lockup')<Marked>
export const sellerGoodsUpperShelf = post('v3/goods/seller/mobile/goods/upperShelf')<Marked>
export const sellerGoodsIsRecommend = post('v3/goods/seller/mobile/goods/isRecommend')<Marked & { isRecommend: number }>
export const sellerGoodsDeleteGoods = post('v3/goods/seller/mobile/goods/deleteGoods')<Marked>

export const sellerGoodsListProduct = get('v3/goods/seller/mobile/goods/listProduct')<{ goodsId: Id }, SellerProduct[]>
export const sellerGoodsEditProduct = postJson('v3/goods/seller/mobile/goods/editProduct')<{
  goodsId: Id
  productList: SellerProduct[]
}>

export const sellerGoodsGetGoodsInfo = get('v3/goods/seller/mobile/goods/getGoodsInfo')<{ goodsId: Id }, GoodsRecord>
export const sellerGoodsAdd = postJson('v3/goods/seller/mobile/goods/add')<GoodsRecord>
export const sellerGoodsEdit = postJson('v3/goods/seller/mobile/goods/edit')<GoodsRecord>
