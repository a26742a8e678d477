type Id = number | string
type Amount = number | string

/** One goods of a list: what the shared goods cards read. */
export interface GoodsInfo {
  goodsId: Id
  /** The specification that the card opens and adds; `defaultProductId` stands in for it. */
  productId?: Id
  defaultProductId?: Id
  goodsName: string
  mainImage?: string
  goodsImage?: string
  goodsPic?: string
  goodsPrice?: Amount | null
  productPrice?: Amount | null
  marketPrice?: Amount | null
  actualSales?: Amount | null
  saleNum?: Amount | null
  storeId?: Id
  storeName?: string
  /** The paired-assistance union shop through which the goods is offered. */
  unionStoreId?: Id
  recommendType?: Id
  /** 3: for display only; 4: paid at the shop; else ordinary goods. */
  isVirtualGoods?: Id
  state?: Id | null
}

/** One shop of a list. */
export interface StoreInfo {
  storeId: Id
  storeName: string
  storeLogoUrl?: string
  /** 1: run by the platform. */
  isOwnShop?: Id
  followNumber?: Id
  orderFinishedCount?: Id
  /** 3: a paired-assistance union shop. */
  webStoreType?: Id
  goodsListVOList?: StoreGoods[] | null
}

export interface StoreGoods {
  goodsId: Id
  defaultProductId?: Id
  goodsImage?: string
  goodsPrice?: Amount | null
  isVirtualGoods?: Id
}

export interface RankInfo {
  rankId: Id
  rankName: string
  goodsList?: { productId: Id; goodsId: Id; goodsImage?: string; goodsName: string; productPrice?: Amount | null }[] | null
}

/** One goods that promoters share. */
export interface SpreaderGoods {
  productId: Id
  promotionType?: Id
  promotionId?: Id
  spreaderGoodsId?: Id
  goodsImage?: string
  productImage?: string
  goodsName: string
  goodsBrief?: string
  productPrice?: Amount | null
}
