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
  /** The chosen values, such as "5斤装 大果"; empty without specifications. */
  specValues: string
  productPrice: number
  marketPrice: number
  productStock: number
  productImage: string
  /** A group-buy price (拼团) that the seller cannot change. */
  teamProductPrice?: number
  /** For the freight, in kilograms and centimetres. */
  weight?: number
  length?: number
  width?: number
  height?: number
  /** The seller's entries for this product that buyers do not see. */
  entered?: SellerProduct
}

export interface Goods {
  goodsId: number
  storeId: number
  /** Id of a third-level category. */
  categoryId: number
  goodsName: string
  goodsBrief: string
  mainImage: string
  goodsPics: string[]
  goodsVideo?: string
  brandName: string
  /** 3 for sale, 12 withdrawn from sale. All states are in `seller/goods/states.ts`. */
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
  /** Freight template. Without one `freightFee` applies, else the freight of the shop. */
  freightTemplateId?: number
  freightFee?: number
  /** Only valid without a freight template. Use `forbiddenPlaces` to read it. */
  forbidProvinceInfoList: { provinceName: string; cityName: string }[]
  /** Days that can be booked, if `isVirtualGoods` is 5. */
  periods: { date: string; price: number; stock: number }[]
  createTime: string
  /** The seller's form as it was last submitted. Without one, default values apply. */
  entered?: GoodsRecord
  /** Price ranges from which `periods` was made. */
  pricePeriods?: PricePeriod[]
  /** Products that an edit has removed. Carts and orders may still refer to them. */
  formerProducts?: Product[]
  /** 2: imported from the platform's library. */
  goodsType?: 1 | 2
  /** Sold by weight (散称). The seller's record then lists no products. */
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
