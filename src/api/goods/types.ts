import type { Listing } from '@/utils/request'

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
  goodsList?:
    { productId: Id; goodsId: Id; goodsImage?: string; goodsName: string; productPrice?: Amount | null }[] | null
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

/** The pin group that a goods takes part in. */
export interface PinGroupInfo {
  spellPrice?: Amount | null
  /** Members a group needs. */
  requiredNum: Amount
  /** For the member who opens a group; 0 when there is none. */
  leaderPrice?: Amount
  saleNum?: Amount
  /** 0 not started, 1 running. */
  state: Id
  startTime?: string
  /** Seconds. */
  distanceEndTime: number
}

export interface LadderGroupInfo {
  advanceDeposit: Amount
  currentPrice: Amount
  /** Before any step. */
  productPrice: Amount
  /** The step reached, from 1; 0 for none. */
  currentLadderLevel: number
  ruleList?: { ladderLevel: number; ladderPrice: Amount; joinGroupNum: number }[]
  startTime?: string
  /** Seconds; 0 once it has ended. */
  distanceEndTime: number
  /** 1 not started, 2 running, 3 ended. */
  ladder_run: number
}

export interface PresaleInfo {
  /** 1 deposit first, 2 full payment. */
  type: Id
  presellPrice: Amount
  productPrice: Amount
  firstMoney?: Amount
  /** What the deposit counts for in the balance. */
  firstExpand?: Amount
  saleNum?: Amount
  startTime?: string
  endTime?: string
  remainStartTime?: string
  remainEndTime?: string
  deliverTime?: string
  /** Seconds. */
  distanceEndTime: number
  /** 1 before the start, 2 running, 3 over. */
  pre_run: number
}

/** One specification combination of a goods. */
export interface Product {
  productId: Id
  productPrice: Amount
  marketPrice?: Amount | null
  /** 0: sold out. */
  productStock: number
  promotionId?: Id | null
  /** 102 pin group, 103 presale, 104 seckill, 105 ladder group, 106 activity price, 602 cash-back queue. */
  promotionType?: Id | null
  goodsPics?: string[] | null
  /** The chosen values as one text. */
  getSpecValues?: string | null
  getSpecValueIds?: string | null
}

export interface SpecValue {
  specValueId: Id
  specValue: string
  image?: string | null
  /** "1" chosen, "3" not available. */
  checkState?: string | null
}

export interface Spec {
  specId: Id
  specName: string
  specValueList: SpecValue[]
}

/** A day that can be booked. */
export interface BookableDay {
  useDate: string
  periodPrice?: Amount | null
}

export interface PresetStay {
  useDateStart: string
  useDateEnd: string
}

/** What the goods answer and the answer to a specification choice have in common. */
export interface ProductAnswer {
  defaultProduct: Product
  specs?: Spec[] | null
  deliverInfo?: { expressFee?: Amount | null } | null
  shareLink?: string
  productPeriodList?: BookableDay[] | null
  defaultProductPeriod?: PresetStay | null
}

export interface GoodsData extends ProductAnswer {
  goodsId: Id
  goodsName: string
  goodsBrief?: string | null
  /** 3: on sale. */
  state: number
  sales?: number | null
  /** The member collects the goods. */
  followGoods?: boolean
  shareImage?: string
  goodsVideo?: string | null
  brandName?: string | null
  goodsParameterList?: { parameterName: string; parameterValue: string }[] | null
  topTemplateContent?: string | null
  goodsDetails?: string | null
  bottomTemplateContent?: string | null
  /** 2: the detail is `detailsImgs`. */
  detailsType?: number
  /** A JSON list of { img }. */
  detailsImgs?: string | null
  /** 1 physical, 2 virtual, 3 for display only, 4 paid at the shop, 5 verified at the shop. */
  isVirtualGoods?: number
  displaySlogan?: string | null
  serviceLabels?: { labelName: string; description: string }[] | null
  forbidCityName?: string | null
  forbidProvinceInfoList?: { provinceName: string; cityName: string }[] | null
  areaInfo?: string | null
  address?: string | null
  storeInf?: GoodsStore | null
  unionStoreInf?: { storeId: Id; storeName: string; storeLogo: string } | null
}

export interface GoodsStore {
  storeId: Id
  storeName: string
  storeLogo?: string
  /** 1: run by the platform. */
  isOwnStore?: number
  followNumber?: number | null
  descriptionScore?: Amount | null
  serviceScore?: Amount | null
  deliverScore?: Amount | null
}

export interface GoodsComment {
  memberAvatar?: string
  memberName: string
  /** 1 to 5. */
  score: number
  content?: string | null
  createTime: string
  specValues?: string | null
  images?: string[] | null
  /** The shop's answer. */
  replyContent?: string | null
}

/** One page of reviews, with the counts of all kinds. */
export interface GoodsComments extends Listing<GoodsComment> {
  commentsCount?: number
  /** "98%" */
  highPercent?: string
  hasPicCount?: number
  highCount?: number
  middleCount?: number
  lowCount?: number
}

export interface FullDiscount {
  promotionName: string
  /** What is stressed stands in angle brackets. */
  descriptionList?: string[] | null
}
