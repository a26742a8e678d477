import type { GoodsRecord, PricePeriod, SellerProduct } from '@/api/goods/seller/goodsRecord'

export interface Spec {
  specId: number
  specName: string
  specValueList: { specValueId: number; specValue: string; image?: string; pictures?: string[] }[]
}

/** One combination of specification values. */
export interface Product {
  productId: number
  goodsId: number
  specValueIds: number[]
  /** "5斤装 大果"; empty without specifications. */
  specValues: string
  productPrice: number
  marketPrice: number
  productStock: number
  productImage: string
  /** A group price that the seller cannot change. */
  teamProductPrice?: number
  /** For freight: kilograms and centimetres. */
  weight?: number
  length?: number
  width?: number
  height?: number
  /** Ratios, sizes and the like, which only its seller sees. */
  entered?: SellerProduct
}

export interface Goods {
  goodsId: number
  storeId: number
  /** Of the third level. */
  categoryId: number
  goodsName: string
  goodsBrief: string
  mainImage: string
  goodsPics: string[]
  goodsVideo?: string
  brandName: string
  /** 3 on sale, 12 taken off sale; all are in `seller/goods/states.ts`. */
  state: number
  /** 1 physical, 2 virtual, 3 display only, 4 paid at the shop, 5 booking. */
  isVirtualGoods: number
  sales: number
  goodsParameterList: { parameterName: string; parameterValue: string }[]
  specs: Spec[]
  products: Product[]
  defaultProductId: number
  /** HTML. */
  goodsDetails: string
  serviceLabels: { labelName: string; description: string }[]
  /** Its freight follows a template, else a fee of its own, else its shop's. */
  freightTemplateId?: number
  freightFee?: number
  /** Holds without a template: read it with `forbiddenPlaces`. */
  forbidProvinceInfoList: { provinceName: string; cityName: string }[]
  /** Bookable periods (kind 5). */
  periods: { date: string; price: number; stock: number }[]
  createTime: string
  /** The seller's form as it was last sent; without it the shop's own terms hold. */
  entered?: GoodsRecord
  /** The ranges that `periods` were made of. */
  pricePeriods?: PricePeriod[]
  /** Products that an edit has dropped; carts and orders may still hold them. */
  formerProducts?: Product[]
  /** 2: imported from the platform's library. */
  goodsType?: 1 | 2
  /** Weighed out: its seller's record names no products. */
  isBulk?: boolean
  isRecommended?: boolean
  auditReason?: string
  auditComment?: string
  offlineReason?: string
}

declare module '../../world' {
  interface World {
    goods: Goods[]
  }
}
