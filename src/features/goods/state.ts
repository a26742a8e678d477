import { inject, provide, shallowReactive, type InjectionKey } from 'vue'
import type { GoodsData, Product, ProductAnswer, Spec } from '@/api/goods/front/goods'
import type { LadderDetail } from '@/api/promotion/front/ladder'
import type { PreSellDetail } from '@/api/promotion/front/preSell'
import type { SeckillDetail } from '@/api/promotion/front/seckill'
import type { ShopCoupon } from '@/api/promotion/front/coupon'
import type { SpellDetail } from '@/api/promotion/front/spell'
import type { CouponButton } from '@/components/coupon/coupons'
import type { Address, Query } from '@/platform/page'
import type { Amount, Id } from '@/utils/types'

export type Seckill = SeckillDetail & { turnsAt?: number }
type PreSell = PreSellDetail & { pre_run: number }
type Ladder = LadderDetail & { ladder_run: number }

/** The activities of the product in use; null where it has none. */
export interface Activities {
  /** A seckill or an ordinary activity price; it begins or ends at `turnsAt`. */
  secKillInfo: Seckill | null
  preSellInfo: PreSell | null
  ladderInfo: Ladder | null
  pinInfo: SpellDetail | null
}

/** A day of a confirmed stay; its date and price go to the order. */
export interface StayDay {
  useDate: string
  periodPrice: string
  /** "今天", "明天" or the weekday, on the first and the last day. */
  desc?: string
}

/** A value in the specification list. */
export interface Tap {
  specId: Id
  specValueId: Id
}

/** How the specification popup was opened, for goods without an activity. */
type BuyMode = 'add' | 'buy' | 'pay' | ''
/** 0 alone, 1 open a group, 2 both are offered, 3 join a group. */
export type PinMode = 0 | 1 | 2 | 3 | null

export type OpenMode = 'add' | 'buy' | 'pay' | 'pinAlone' | 'pinLeague' | 'joinLeague' | ''

export interface FinalButton {
  text: string
  price?: Amount
  /** Without one the button only tells why nothing can be bought. */
  act?: 'cart' | 'buy' | 'display' | 'share'
  /** Stands over the others. */
  above?: boolean
  /** Becomes the way to take part in the group. */
  pin?: PinMode
}

export type NumAction = 'add' | 'reduce' | 'edit'

export type ActivityKind = 'seckill' | 'usual' | 'preSell' | 'ladder' | 'spell'

/** Where a zone's goods page differs from the storefront's. What it leaves out is done as there. */
export interface GoodsRules {
  openPopup?: (state: GoodsState, mode?: OpenMode) => boolean
  /** The prices in the head of the specification popup. */
  headPrices?: (state: GoodsState) => Amount[]
  finalButtons?: (state: GoodsState) => FinalButton[]
  checkFields?: (state: GoodsState) => Record<string, unknown>
  orderQuery?: (state: GoodsState) => Record<string, unknown>
  /** Asked before the order check; answers whether the purchase goes on. */
  preCheck?: (state: GoodsState) => Promise<boolean>
  /** Where the goods can be bought once the link's own promotion is over. */
  whenOver?: (state: GoodsState) => Address
  activitiesOf?: (product: Product) => ActivityKind[]
  /** The zone's own price is the only one on show: activities get no bands or tags, and nothing is estimated. */
  zonePrice?: (state: GoodsState) => Amount
  editNum?: (state: GoodsState, action: NumAction) => string
  couponButton?: (coupon: Pick<ShopCoupon, 'isReceive' | 'useState'>) => CouponButton | null
  mostReviews?: number

  /** Stays are booked on the shop's own goods page. */
  noCalendar?: boolean
  /** An ordinary activity price is read with the goods, never after a choice. */
  usualOnLoadOnly?: boolean
  /** The popup tells the stock in activities too. */
  alwaysShowsStock?: boolean
  /** What is left for a seckill does not bound the quantity. */
  productStockOnly?: boolean
  /** Inside the maker's host app, that app confirms the order. */
  ordersInHost?: boolean
  /** The coupons are asked for without a page size. */
  unsizedCoupons?: boolean
  /** All coupons of the shop are asked for, not those of the product. */
  shopWideCoupons?: boolean
  /** A full discount without texts still makes a row. */
  keepsEmptyOffers?: boolean
  /** A random coupon that was taken does not show its amount. */
  hidesDrawnCoupon?: boolean
  /** The address last chosen for an order comes before the default one. */
  prefersStoredAddress?: boolean
  /** No freight is told as an amount too, not as "免运费". */
  freightAsAmount?: boolean
  /** The delivery takes one line only when freight and sales are known, and then names "快递" even where it is free. */
  fullDeliveryLine?: boolean
}

interface Facts extends Activities {
  readonly rules: GoodsRules
  /** What the page was opened with, with the ids and the promotion of a scanned code or a queue put in. */
  preParam: Query
  /** Null until the first goods answer: nothing is drawn before. */
  goodsData: GoodsData | null
  /** What the page shows beside the goods has been answered too. */
  isWhole: boolean
  /** The product of the last load, and the one that the buyer has chosen since. */
  defaultProduct: Product | null
  choiceSpecDes: Product | null
  specs: Spec[]
  deliverInfo: ProductAnswer['deliverInfo']

  /** A specification choice is under way; nothing may be bought until it has been answered. */
  choosing: boolean
  /** Grows with each choice that was refused or got no answer. */
  lostChoices: number
  /** The same while the activities of the product are being read. */
  pricing: boolean

  /** What is left for the running seckill. */
  seckillStock: number
  /** The price after the best coupon; null while it is not known for the product in use. */
  finalPrice: Amount | null

  /** Holds the typed text until the field is left. */
  currentSpecNum: number | string
  noEdit: boolean
  showSpecModelType: BuyMode
  pinButState: PinMode
  spellTeamId: Id
  isGift: boolean

  /** The days of the confirmed stay of a booking goods, first to last. */
  calendarData: StayDay[]
  /** The delivery address chosen on the page. */
  sourceId: Id

  /** The cash-back queue is on. */
  showEntrance: boolean
  fanliAmount: Amount
  spreaderAmount: Amount

  /** Above 0: the most pieces of a special-price goods; -1: the member has had them all. */
  bargainGoods_limitNum: Id
  bargainGoodsLimitLoading: boolean

  /** A virtual member is not held to the stock. */
  userIsVirtually: boolean
  /** 1 once the buyer went on to the order: every later show loads the goods anew. */
  showState: 0 | 1
}

/**
 * All that a goods page knows. Its records are replaced, never changed in place:
 * `state.deliverInfo = { ...state.deliverInfo, expressFee }`.
 */
export interface GoodsState extends Facts {
  /** The product in use: the one on show, and the one that would be bought now. */
  readonly product: Product | null
  readonly productId: Id
  readonly goodsId: Id
  /** The activity of the product in use; empty without one. */
  readonly promotionId: Id
  readonly promotionType: number
}

export function newGoodsState(preParam: Query = {}, rules: GoodsRules = {}): GoodsState {
  const facts: Facts = {
    rules,
    preParam,
    goodsData: null,
    isWhole: false,
    defaultProduct: null,
    choiceSpecDes: null,
    specs: [],
    deliverInfo: null,
    choosing: false,
    lostChoices: 0,
    pricing: false,
    secKillInfo: null,
    preSellInfo: null,
    ladderInfo: null,
    pinInfo: null,
    seckillStock: 1,
    finalPrice: null,
    currentSpecNum: 1,
    noEdit: false,
    showSpecModelType: '',
    pinButState: null,
    spellTeamId: 0,
    isGift: false,
    calendarData: [],
    sourceId: '',
    showEntrance: false,
    fanliAmount: '',
    spreaderAmount: '',
    bargainGoods_limitNum: '',
    bargainGoodsLimitLoading: false,
    userIsVirtually: false,
    showState: 0,
  }
  return shallowReactive({
    ...facts,
    get product() {
      return this.choiceSpecDes ?? this.defaultProduct
    },
    get productId() {
      return this.product?.productId ?? this.preParam.productId ?? ''
    },
    get goodsId() {
      return this.goodsData?.goodsId ?? this.preParam.goodsId ?? ''
    },
    get promotionId() {
      return this.product?.promotionId || ''
    },
    get promotionType() {
      return Number(this.product?.promotionType) || 0
    },
  })
}

/**
 * What a goods page offers to the parts that stand on it. What must hear the first answer is set up by the page itself,
 * as `useSomething(goods)`: widgets are drawn only after it. Widgets get the page with `useGoodsPage()`.
 */
export interface GoodsPage {
  state: GoodsState
  /** Loads the goods and all that hangs on it anew. */
  getGoodsDetailDynamic: () => Promise<void>
  /**
   * Chooses a specification value, or reads the marked ones again when none is given. With `reload` false only the
   * product and its price are read, for a stay that has just been confirmed; `onChosen` does not run then.
   */
  selectSpecVal: (tap: Tap | null, reload?: boolean) => Promise<void>
  /**
   * Runs after every answer to a goods load, refusals included (`answer` is null then). What it asks for itself and
   * shows on the page it answers as a promise.
   */
  onLoaded: (run: (answer: GoodsData | null) => unknown) => void
  /** Runs after every specification choice that was taken. */
  onChosen: (run: (answer: ProductAnswer) => void) => void
  /** Whether a member is signed in; a guest is asked to sign in. */
  isMember: () => boolean
}

const pageKey: InjectionKey<GoodsPage> = Symbol('goods page')

export const provideGoodsPage = (page: GoodsPage) => provide(pageKey, page)

export function useGoodsPage(): GoodsPage {
  const page = inject(pageKey)
  if (!page) throw new Error('useGoodsPage() outside a goods page')
  return page
}
