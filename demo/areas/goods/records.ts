export interface Spec {
  specId: number
  specName: string
  specValueList: { specValueId: number; specValue: string; image?: string }[]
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
  /** For freight: kilograms and centimetres. */
  weight?: number
  length?: number
  width?: number
  height?: number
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
  /** 3 on sale, 5 taken off sale. */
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
}

declare module '../../world' {
  interface World {
    goods: Goods[]
  }
}
