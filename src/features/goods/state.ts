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

/** Records of the activities in which the current product takes part. The others are null. */
export interface Activities {
  /** A seckill or an ordinary activity price. It begins or ends at `turnsAt`. */
  secKillInfo: Seckill | null
  preSellInfo: PreSell | null
  ladderInfo: Ladder | null
  pinInfo: SpellDetail | null
}

/** Day of a confirmed stay. Its date and price go to the order. */
export interface StayDay {
  useDate: string
  periodPrice: string
  /** "今天", "明天" or the weekday. Only the first and the last day have it. */
  desc?: string
}

/** The specification value that the user has tapped. */
export interface Tap {
  specId: Id
  specValueId: Id
}

/** Purpose for which the specification popup was opened, except for pin groups (拼团). */
type BuyMode = 'add' | 'buy' | 'pay' | ''
/** How to buy in a pin group: 0 alone, 1 open a group, 2 offer both, 3 join a group. */
export type PinMode = 0 | 1 | 2 | 3 | null

export type OpenMode = 'add' | 'buy' | 'pay' | 'pinAlone' | 'pinLeague' | 'joinLeague' | ''

export interface FinalButton {
  text: string
  price?: Amount
  /** Without it the button is grey, and its text says why nothing can be bought. */
  act?: 'cart' | 'buy' | 'display' | 'share'
  /** Shown as a note above the buttons. */
  above?: boolean
  /** A tap sets `pinButState` to this. */
  pin?: PinMode
}

export type NumAction = 'add' | 'reduce' | 'edit'

export type ActivityKind = 'seckill' | 'usual' | 'preSell' | 'ladder' | 'spell'

/** How the goods pages of promoters and regional markets differ from the storefront's. The storefront sets no field. */
export interface GoodsRules {
  openPopup?: (state: GoodsState, mode?: OpenMode) => boolean
  /** Prices at the top of the specification popup. */
  headPrices?: (state: GoodsState) => Amount[]
  finalButtons?: (state: GoodsState) => FinalButton[]
  checkFields?: (state: GoodsState) => Record<string, unknown>
  orderQuery?: (state: GoodsState) => Record<string, unknown>
  /** Runs before the order check. Returns whether the purchase continues. */
  preCheck?: (state: GoodsState) => Promise<boolean>
  /** Page where the goods can still be bought after the link's activity has ended. */
  whenOver?: (state: GoodsState) => Address
  activitiesOf?: (product: Product) => ActivityKind[]
  /** The only price on a regional market's goods page. Hides activity bands, tags and the estimated price. */
  zonePrice?: (state: GoodsState) => Amount
  editNum?: (state: GoodsState, action: NumAction) => string
  couponButton?: (coupon: Pick<ShopCoupon, 'isReceive' | 'useState'>) => CouponButton | null
  mostReviews?: number

  /** Hides the calendar. Stays are booked on the storefront's goods page. */
  noCalendar?: boolean
  /** Loads an ordinary activity price (普通活动) with the goods, but not after the buyer has chosen a specification. */
  usualOnLoadOnly?: boolean
  /** Shows the stock in the popup during activities, too. */
  alwaysShowsStock?: boolean
  /** Limits the quantity in a seckill by the product's stock, not by the seckill's. */
  productStockOnly?: boolean
  /** Inside a host app, that app confirms the order. */
  ordersInHost?: boolean
  /** Requests the coupons without a page size. */
  unsizedCoupons?: boolean
  /** Requests all coupons of the shop, not only those for the product. */
  shopWideCoupons?: boolean
  /** Shows discounts for large orders (满优惠) even if they have no description. */
  keepsEmptyOffers?: boolean
  /** Does not show the amount of a random coupon after it was received. */
  hidesDrawnCoupon?: boolean
  /** Prefers the address last chosen for an order to the default address. */
  prefersStoredAddress?: boolean
  /** Shows free delivery as an amount, not as "免运费". */
  freightAsAmount?: boolean
  /** Shows place and freight on one line only if freight and sales are known. Free delivery reads "快递:免运费" there. */
  fullDeliveryLine?: boolean
}

interface Facts extends Activities {
  readonly rules: GoodsRules
  /** Query of the page. Ids and activity may come from a scanned code or a cash-back queue (排队免单) instead. */
  preParam: Query
  /** Null until the goods have loaded. */
  goodsData: GoodsData | null
  /** Whether the activities and the other parts of the page have loaded, too. */
  isWhole: boolean
  /** Product of the last load. `choiceSpecDes` is the product that the buyer has chosen since then. */
  defaultProduct: Product | null
  choiceSpecDes: Product | null
  specs: Spec[]
  deliverInfo: ProductAnswer['deliverInfo']

  /** The chosen product is loading. Nothing can be bought until it has loaded. */
  choosing: boolean
  /** Number of specification choices that were refused or got no response. */
  lostChoices: number
  /** The activities of the product are loading. Nothing can be bought until they have loaded. */
  pricing: boolean

  /** Pieces left in the running seckill. */
  seckillStock: number
  /** Estimated price after the best coupon. Null while it is unknown. */
  finalPrice: Amount | null

  /** Quantity. While the user is typing, it is the typed string. */
  currentSpecNum: number | string
  noEdit: boolean
  showSpecModelType: BuyMode
  pinButState: PinMode
  spellTeamId: Id
  isGift: boolean

  /** Days of the confirmed stay, from the first to the last. */
  calendarData: StayDay[]
  /** Id of the delivery address. */
  sourceId: Id

  /** Whether the goods are in a cash-back queue (排队免单). */
  showEntrance: boolean
  fanliAmount: Amount
  spreaderAmount: Amount

  /** Purchase limit of special-price goods (特价). -1: the member has reached it. */
  bargainGoods_limitNum: Id
  bargainGoodsLimitLoading: boolean

  /** Virtual members (虚拟会员) may buy more than the stock. */
  userIsVirtually: boolean
  /** 1 after the buyer has gone on to an order. The goods then reload whenever the page is shown. */
  showState: 0 | 1
}

/**
 * State of a goods page. Only its own fields are reactive, so replace records instead of changing them:
 * `state.deliverInfo = { ...state.deliverInfo, expressFee }`.
 */
export interface GoodsState extends Facts {
  /** The current product: the chosen one, or else that of the last load. */
  readonly product: Product | null
  readonly productId: Id
  readonly goodsId: Id
  /** Activity of the current product. Empty without one. */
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
 * State and functions of a goods page. Its components get them from `useGoodsPage()`. Most components are mounted only
 * after the first response. Code that must handle this response runs in the page itself: `useSomething(goods)`.
 */
export interface GoodsPage {
  state: GoodsState
  /** Loads or reloads the goods and everything that depends on it. */
  getGoodsDetailDynamic: () => Promise<void>
  /**
   * Chooses a specification value. Without a `tap` it reloads the chosen product. With `reload` false, for a stay that
   * was just confirmed, only the product and its price are loaded, and the `onChosen` functions do not run.
   */
  selectSpecVal: (tap: Tap | null, reload?: boolean) => Promise<void>
  /**
   * Runs `run` after each response to a goods load, with null after a refusal. If `run` returns a promise, the page
   * waits for it before it shows the parts below the name.
   */
  onLoaded: (run: (answer: GoodsData | null) => unknown) => void
  /** Runs `run` after each successful choice of a specification. */
  onChosen: (run: (answer: ProductAnswer) => void) => void
  /** Returns whether a member is signed in. Asks a guest to log in. */
  requireMember: () => boolean
}

const pageKey: InjectionKey<GoodsPage> = Symbol('goods page')

export const provideGoodsPage = (page: GoodsPage) => provide(pageKey, page)

export function useGoodsPage(): GoodsPage {
  const page = inject(pageKey)
  if (!page) throw new Error('useGoodsPage() outside a goods page')
  return page
}
