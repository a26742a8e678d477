type Id = number | string
type Amount = number | string | null

/** One goods of the points mall, as lists and cards carry it. */
export interface IntegralGoods {
  goodsId?: Id
  productId?: Id
  defaultProductId?: Id
  goodsName: string
  goodsBrief?: string
  mainImage?: string
  goodsImage?: string
  marketPrice?: Amount
  /** Points per piece. */
  integralPrice?: Amount
  /** Money per piece, beside the points. */
  cashPrice?: Amount
}

export interface IntegralSubLabel {
  labelId: Id
  labelName: string
  image?: string
}

export interface IntegralLabel {
  labelId: Id
  labelName: string
  children?: IntegralSubLabel[] | null
  /** JSON of the label's banners. */
  data?: string | null
  goodsList?: IntegralGoods[] | null
}
