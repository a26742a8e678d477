import { makeActivities } from './seed/activities'
import { categories } from './seed/categories'
import { makeCoupons } from './seed/coupons'
import { makeGoods } from './seed/goods'
import { makeAddresses, makeMembers } from './seed/members'
import { makeReviews } from './seed/reviews'
import { settings } from './seed/settings'
import { applyStates } from './seed/states'
import { makeStores } from './seed/stores'

/*
 * What the demonstration backend knows. Amounts are yuan as numbers (add them up with `cents`), times are
 * "YYYY-MM-DD HH:mm:ss", ids are numbers, pictures are addresses below "/img/".
 */

export interface Member {
  memberId: number
  memberName: string
  memberNickName: string
  memberAvatar: string
  memberMobile: string
  memberEmail: string
  /** 0 unknown, 1 man, 2 woman. */
  gender: number
  memberBirthday: string
  /** Texts that only the personal page shows: true name, workplace and the like, by field name. */
  profile: Record<string, string>
  home?: RegionCodes & { detailAddress: string }
  password: string
  /** Empty: none set yet. */
  payPwd: string
  balance: number
  /** Points. */
  integral: number
  /** Platform coins, in yuan. */
  coins: number
  /** Balance payments up to this need no password; 0 for none. */
  freePayAmount: number
  /** One per signed-in phone. */
  tokens: string[]
  locked: boolean
  /** WeChat identity bound to the member. */
  openid: string
  isVirtually: number
  /** The member's own shop. */
  storeId: number
  spreaderMemberId: number
  followGoodsIds: number[]
  followStoreIds: number[]
  lookLogs: { productId: number; createTime: string }[]
  createTime: string
}

/** Six region levels; 0 for a level that was not chosen. */
export interface RegionCodes {
  provinceCode: string | number
  cityCode: string | number
  districtCode: string | number
  townCode: string | number
  committeeCode: string | number
  villageCode: string | number
}

export interface Address extends RegionCodes {
  addressId: number
  memberId: number
  memberName: string
  telMobile: string
  /** Names of the chosen levels, joined. */
  addressAll: string
  detailAddress: string
  isDefault: number
}

export interface Store {
  storeId: number
  storeName: string
  storeLogo: string
  storeBanner: string
  /** 1: run by the platform. */
  isOwnStore: number
  /** 3: union shop of paired assistance. */
  webStoreType: number
  /** Member who owns it. */
  memberId: number
  mainBusiness: string
  notice: string
  servicePhone: string
  areaInfo: string
  address: string
  lng: number
  lat: number
  openTime: string
  followNumber: number
  orderFinishedCount: number
  descriptionScore: number
  serviceScore: number
  deliverScore: number
  /** Freight of an order of this shop, and the goods total from which it is free. */
  expressFee: number
  freeFreightFrom: number
  /** Full-reduction rules of the whole shop, in rising order. */
  fullDiscounts: { full: number; minus: number }[]
  createTime: string
}

export interface Category {
  categoryId: number
  categoryName: string
  /** 0 on the first level. */
  parentId: number
  grade: 1 | 2 | 3
  image: string
}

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
  forbidProvinceInfoList: { provinceName: string; cityName: string }[]
  /** Bookable periods (kind 5). */
  periods: { date: string; price: number; stock: number }[]
  createTime: string
}

interface ActivityBase {
  promotionId: number
  promotionName: string
  goodsId: number
  startTime: string
  endTime: string
  /** Price by product, where the activity has one. */
  prices: Record<number, number>
  /** Units each buyer may take; 0 for no limit. */
  buyLimit: number
  saleNum: number
}
export interface Pin extends ActivityBase {
  promotionType: 102
  leaderPrices: Record<number, number>
  requiredNum: number
  teams: { spellTeamId: number; memberIds: number[]; endTime: string; state: 1 | 2 | 3 }[]
}
export interface Presale extends ActivityBase {
  promotionType: 103
  /** 1 deposit now and balance later, 2 full payment. */
  type: 1 | 2
  firstMoney: number
  /** What the deposit counts for in the balance. */
  firstExpand: number
  remainStartTime: string
  remainEndTime: string
  deliverTime: string
}
export interface Seckill extends ActivityBase {
  promotionType: 104
  stageProductId: number
  seckillStock: number
  remindMemberIds: number[]
}
export interface LadderGroup extends ActivityBase {
  promotionType: 105
  advanceDeposit: number
  joinedNum: number
  /** By rising number of buyers; `off` is the share of the price that is paid, 0.9 for 10% less. */
  rules: { joinGroupNum: number; off: number }[]
  remainStartTime: string
  remainEndTime: string
}
export interface UsualPrice extends ActivityBase {
  promotionType: 106
}
export interface CashBackQueue extends ActivityBase {
  promotionType: 602
  finalAmount: number
  spreaderAmount: number
}
export type Activity = Pin | Presale | Seckill | LadderGroup | UsualPrice | CashBackQueue

export interface CartLine {
  cartId: number
  memberId: number
  /** 1 normal, 2 gift basket, 3 catering table, further types as their pages need them. */
  cartType: number
  goodsId: number
  productId: number
  storeId: number
  unionStoreId: number
  buyNum: number
  isChecked: 0 | 1
  promotionId: number
  promotionType: number
}

/** A coupon as the shop or platform offers it. */
export interface Coupon {
  couponId: number
  /** 0: the platform's. */
  storeId: number
  couponName: string
  /** 1 amount off, 2 discount, 3 random amount. */
  couponType: 1 | 2 | 3
  /** Yuan, or 折 for type 2. */
  publishValue: number
  randomMax: number
  /** Goods total from which it can be used. */
  limitQuota: number
  publishNum: number
  receivedNum: number
  /** How many one member may take; 0 for no limit. */
  limitReceive: number
  effectiveStart: string
  effectiveEnd: string
  /** 1 everything, 2 `goodsIds`, 3 `cateIds`. */
  useType: 1 | 2 | 3
  goodsIds: number[]
  cateIds: number[]
  description: string
  /** Drawn on a visit to the shop: never offered in lists, used like a coupon of the shop. */
  isVisit?: boolean
}

/** A member's copy of a coupon. */
export interface MemberCoupon {
  couponCode: string
  couponId: number
  memberId: number
  /** Drawn value of a random amount; else the coupon's. */
  value: number
  /** 1 unused, 2 used, 3 expired. */
  useState: 1 | 2 | 3
  receiveTime: string
  orderSn: string
}

/** Won in the shops' activities; pays for goods in red-packet shopping. */
export interface RedPacket {
  redPacketId: number
  memberId: number
  /** 1 cash of one shop, 2 one piece of a product, 3 platform coins. */
  redPacketType: 1 | 2 | 3
  storeId: number
  productId: number
  amount: number
  availableAmount: number
  validStartTime: string
  validEndTime: string
}

export interface OrderLine {
  orderProductId: number
  goodsId: number
  productId: number
  goodsName: string
  productImage: string
  specValues: string
  productShowPrice: number
  productNum: number
  isGift: 0 | 1
  /** Activity that gave the price; 0 for none. */
  promotionId: number
  commented: boolean
  /** What the buyer paid for the line, all discounts off. */
  paidAmount: number
}

/** An order that a friend opens and has sent to an address of his own. Its id is the order's number. */
export interface Gift {
  /** 1 paid, 2 given, 3 opened by the friend, 4 address given and freight due, 5 complete. */
  giftState: 1 | 2 | 3 | 4 | 5
  coverPath: string
  blessingNotes: string
  receiveMemberId: number
  giveTime: string
  receiveTime: string
  exchangeTime: string
}

/** The part of one shop; orders submitted together share `parentSn` and `paySn`. */
export interface Order {
  orderSn: string
  parentSn: string
  paySn: string
  memberId: number
  storeId: number
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 received, 50 closed. */
  orderState: number
  /** 101 deposit, 102 balance stage; 0 for one payment. */
  orderSubState: number
  /** Activity code, 0 for none. */
  orderType: number
  promotionId: number
  /** 1 open, 3 evaluated. */
  evaluateState: number
  isVirtualGoods: number
  giftOrderType: number
  /** 1 express, 2 pickup, 3 dine-in. */
  userDeliveryType: number
  /** The shop has accepted the paid order. */
  confirmed: boolean
  deleted: boolean
  lines: OrderLine[]
  address?: Address
  goodsAmount: number
  expressFee: number
  fullDiscountAmount: number
  storeVoucherAmount: number
  platformVoucherAmount: number
  integralCashAmount: number
  /** Red packets and platform coins. */
  lotteryAmount: number
  platformCoinAmount: number
  redPacketType: number
  redPackets: { redPacketId: number; amount: number }[]
  /** What was paid before the balance stage. */
  deposit: number
  /** What is due now, or was paid altogether. */
  actualPayment: number
  integral: number
  spellTeamId: number
  gift?: Gift
  /** Catering table. */
  qrCodeId: number
  orderReserveList: { reserveName: string; reserveValue: string }[]
  /** Booked days. */
  periods: { useDate: string; periodPrice: number }[]
  createTime: string
  /** An unpaid order closes by itself then. */
  cancelTime: string
  payTime: string
  deliverTime: string
  autoReceiveTime: string
  receiveTime: string
  delayDays: number
  paymentName: string
  tradeSn: string
  orderRemark: string
  refuseReason: string
  invoiceTitle: string
  orderLogs: { orderStateLog: number; logContent: string; logTime: string }[]
  routeList: { remark: string; acceptTime: string }[]
  logisticsCompany: string
  logisticsNo: string
}

export interface Payment {
  paySn: string
  memberId: number
  amount: number
  /** 1 order still being made, 2 failed, 3 ready to pay. */
  dealState: 1 | 2 | 3
  /** How often the app has asked for it. */
  asks: number
  paid: boolean
  payMethod: string
  payTime: string
  /** Milliseconds; a new order is ready after a moment even if nobody asks. */
  madeAt: number
  orderSns: string[]
  /** No longer payable: cancelled, or replaced by a later one. */
  closed: boolean
  /** It pays the freight of this gift. */
  giftId: string
  /** What wallets were given; money that comes too late or twice goes back. */
  trades: { tradeNo: string; payMethod: string; state: 'open' | 'paid' | 'refused' | 'returned' }[]
}

export interface Review {
  commentId: number
  goodsId: number
  productId: number
  specValues: string
  /** 0 for people who are no members of this world. */
  memberId: number
  memberName: string
  memberAvatar: string
  /** 1 to 5. */
  score: number
  content: string
  images: string[]
  replyContent: string
  createTime: string
}

export interface Invoice {
  invoiceId: number
  memberId: number
  /** 1 personal, 2 company. */
  titleType: number
  /** 1 VAT plain, 2 VAT special. */
  invoiceType: number
  invoiceTitle: string
  taxCode: string
  receiverEmail: string
  isDefault: number
}

export interface World {
  members: Member[]
  addresses: Address[]
  stores: Store[]
  categories: Category[]
  goods: Goods[]
  activities: Activity[]
  carts: CartLine[]
  coupons: Coupon[]
  memberCoupons: MemberCoupon[]
  redPackets: RedPacket[]
  orders: Order[]
  payments: Payment[]
  reviews: Review[]
  invoices: Invoice[]
  /** Prices that each member's order confirmation showed last, by product. */
  shownPrices: Map<number, Record<number, number>>
  /** Submits that are still to fail after they were accepted. */
  failingSubmits: number
  /** Platform settings by name; `seed/settings.ts` has their first values. */
  settings: Record<string, string>
  /** Puzzles given out and not yet used. */
  captchas: Map<string, { answer: string; passed: boolean }>
  /** A fresh id, unique in this world. */
  newId: () => number
  /** A fresh order, pay or coupon number. */
  newSn: () => string
}

/** The same market every time; times are relative to now. `state` names starting states, joined by ",". */
export function makeWorld(state = ''): World {
  let lastId = 900_000
  const stores = makeStores()
  const goods = makeGoods(stores, categories)
  const world: World = {
    members: makeMembers(),
    addresses: makeAddresses(),
    stores,
    categories,
    goods,
    activities: makeActivities(goods),
    carts: [],
    coupons: makeCoupons(goods),
    memberCoupons: [],
    redPackets: [],
    orders: [],
    payments: [],
    reviews: makeReviews(goods),
    invoices: [],
    shownPrices: new Map(),
    failingSubmits: 0,
    settings: { ...settings },
    captchas: new Map(),
    newId: () => ++lastId,
    newSn: () => `2026${String(++lastId).padStart(14, '0')}`,
  }
  applyStates(world, state)
  return world
}
