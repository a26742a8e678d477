import type { Amount, Id } from '@/utils/types'

/** A stored picture has `image` and `imageUrl`, a newly uploaded picture has `path` and `url`. */
export interface GoodsPicture {
  image?: string
  imageUrl?: string
  path?: string
  url?: string
  isMain?: Id
  width?: number
  height?: number
}

export interface SpecValue {
  /** Empty until the value is saved in the shop's library. */
  specValueId: Id
  specValue: string
  imageList?: GoodsPicture[] | null
  specId?: Id
  specName?: string
}

export interface GoodsSpec {
  specId: Id
  specName: string
  /** 1: each value of this specification has its own pictures. */
  isMainSpec?: Id
  specValueList: SpecValue[]
}

export interface PricePeriod {
  startDate: string
  endDate: string
  marketPeriodPrice: Amount
  periodPrice: Amount
}

/** Numbers that a seller enters for a product. */
export interface ProductFigures {
  marketPrice?: Amount | null
  productPrice?: Amount | null
  productStock?: Amount | null
  productStockWarning?: Amount | null
  /** The platform's commission in percent. `cashRatio`: discount for the cashback queue (排队免单), also in percent. */
  scaling?: Amount | null
  cashRatio?: Amount | null
  weight?: Amount | null
  length?: Amount | null
  width?: Amount | null
  height?: Amount | null
}

export interface SellerProduct extends ProductFigures {
  productId?: Id
  /** Used only in the editor, never sent: id of the stored product that this product replaces. */
  formerId?: Id
  goodsId?: Id
  platformProductId?: Id | null
  specInfoList?: SpecValue[] | null
  specValueList?: SpecValue[] | null
  /** This field and the next three are comma-separated lists. Only in responses. */
  specs?: string | null
  specIds?: string | null
  specValues?: string | null
  specValueIds?: string | null
  isDefault?: Id
  state?: number
  productSaleList?: { productPrice?: Amount }[] | null
  productPeriodList?: PricePeriod[] | null
  productCode?: string | null
  barCode?: string | null
}

/** Fee if a booking is cancelled at least `beforeHour` hours before `startTime` of the booked day. */
export interface GoodsRefundRule {
  startTime?: string
  beforeHour: Amount
  penaltyPercentStr?: Amount
  /** Share of the price, from 0 to 1. */
  penaltyPercent: Amount
  startHour: Amount
  startMin: Amount
}

export interface ReserveInfo {
  reserveType: number
  reserveName: string
  isRequired: number
}

type Level = 'Province' | 'City' | 'Area' | 'Town' | 'Community'
export type PlaceField = `${'origin' | 'dispatch'}${`${Level | 'Village'}Code` | 'AreaInfo' | 'Address'}`
export type PickupField = `delivery${`${Level}Code` | 'AreaInfo' | 'Address' | 'Phone'}`
export type DeliveryTimeField =
  `${'international' | 'domestic' | `within${'Province' | 'City' | 'County' | 'Town' | 'Community' | 'Village'}`}DeliveryTime`
type CategoryField = `categoryId${1 | 2 | 3 | 4 | 5 | 6 | 7}`
type SupplyField =
  `${'supplyProvince' | 'supplyCity' | 'area' | 'town' | 'community' | 'village'}Code` | 'areaInfo' | 'address'
type TextField =
  'goodsName' | 'goodsBrief' | 'goodsShelfLifeNew' | 'salesLicense' | 'categoryPath' | 'goodsDetails' | 'displaySlogan'
export type ChoiceField =
  | 'standardType'
  | 'storeIsRecommend'
  | 'isCashback'
  | 'isVatInvoice'
  | 'invoiceTaxType'
  | 'isOnePiece'
  | 'isSupportSevenDayReturn'
  | 'afterSaleService'
type NumberField = 'brandId' | 'virtualSales' | 'deliveryDuration' | 'freightFee' | 'freightId'

/** Item of a shop, as sellers create, load and edit it. */
export interface GoodsRecord
  extends
    Partial<Record<TextField | PlaceField | PickupField | SupplyField, string | null>>,
    Partial<Record<ChoiceField | NumberField | DeliveryTimeField | CategoryField, Id | null>>,
    ProductFigures {
  goodsId?: Id
  storeName?: string
  helpUnit?: string | null
  /** 1 physical, 2 virtual, 3 display only, 4 paid at the shop, 5 booking. */
  isVirtualGoods?: Id
  storeInnerLabelList?: { innerLabelId: Id; innerLabelName: string }[] | null
  goodsLabelList?: { goodsLabelId: Id; goodsLabelName: string }[] | null
  imageList?: GoodsPicture[] | null
  detailsType?: number
  /** This field and the next three are JSON strings. */
  detailsImgs?: string | null
  dispatchDuration?: string | null
  pickupDuration?: string | null
  refundRule?: string | null
  /** "1" delivery, "2" pickup, joined by ",". */
  deliveryType?: string | null
  sellNow?: boolean | number | null
  goodsRefundRuleDTOList?: GoodsRefundRule[] | null
  reserveInfoList?: ReserveInfo[] | null
  specInfoList?: GoodsSpec[] | null
  productList?: SellerProduct[] | null
}
