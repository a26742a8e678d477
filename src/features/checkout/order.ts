import type { ConfirmRecord, OrderCoupon, ReserveField, StoreGroup } from '@/api/business/front/orderOperate'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import { safeDecode, type Query } from '@/platform/page'
import { subtractMoney } from '@/utils/money'
import type { Amount, Id } from '@/utils/types'

export interface Invoice {
  /** The title, as the page shows it; empty without an invoice. */
  invoice_info: string
  /** "1" goods, "2" categories. */
  invoice_content: string
  invoiceId: Id
}

/** All that the buyer has chosen. What is asked, shown, checked and submitted follows from it and the last answer. */
export interface Choices {
  orderAddress: OrderAddress | null
  numbers: number
  /** "1" sent, "2" picked up, "3" at the table; empty until the allowed ones are known. */
  userDeliveryType: string
  /** 0 once the buyer has given a coupon back: then the backend picks none by itself. */
  isAutoCheckCoupon: 0 | 1
  platformCouponCode: string
  /** By shop. */
  storeCouponCode: Record<Id, string>
  /** The red packets that pay, by shop; where there is no entry the backend picks them. */
  redPacketIdList: Record<Id, Id[]>
  integral: number
  /** Notes by shop. */
  remark: Record<Id, string>
  invoice: Invoice
  virtualPre: ReserveField[]
  check_agreement: boolean
}

export interface Order {
  /** What the page was opened with. */
  preParam: Query
  /** The days of a booking. */
  productPeriodList: { useDate: string; periodPrice: Amount }[]
  /** Cover and blessing of a gift. */
  giftLog: { coverPath?: string; blessingNotes?: string }
  choices: Choices
  /** The last answer that was accepted; empty before the first. */
  allData: ConfirmRecord
  /** When that was, in milliseconds: red packets run out from then on. */
  pricedAt: number
  /** Kind of goods, as the first answer said. */
  isVG: number
  /** Allowed delivery types; null until they are known. */
  userDeliveryTypeResult: string[] | null
  /** Points: whether they may pay, how many make a yuan, from which amount on, up to which percentage. */
  intRuleList: (string | null)[]
}

export const kind = { PHYSICAL: 1, VIRTUAL: 2, REDEEMED: 5 }
export const delivery = { SENT: '1', PICKUP: '2', TABLE: '3' }
export const promotion = { PRESALE: 103, LADDER: 105, CASH_BACK: 602 }
export const packet = { CASH: 1, GOODS: 2, COIN: 3 }
const IN_FULL = 2
const STAGES: Record<number, 'deposit' | 'balance' | undefined> = { 101: 'deposit', 102: 'balance' }

function readPeriods(text = ''): Order['productPeriodList'] {
  for (const json of [text, safeDecode(text)]) {
    try {
      const days = JSON.parse(json)
      if (Array.isArray(days)) return days
    } catch {
      continue
    }
  }
  return []
}

export function newOrder(preParam: Query, invoice: Invoice, giftLog: Order['giftLog'] = {}): Order {
  const choices: Choices = {
    orderAddress: null,
    numbers: Number(preParam.numbers) || 1,
    userDeliveryType: Number(preParam.redPacketType) ? delivery.PICKUP : '',
    isAutoCheckCoupon: 1,
    platformCouponCode: '',
    storeCouponCode: {},
    redPacketIdList: {},
    integral: 0,
    remark: {},
    invoice,
    virtualPre: [],
    check_agreement: false,
  }
  return {
    preParam,
    productPeriodList: readPeriods(preParam.productPeriodList),
    giftLog,
    choices,
    allData: { storeGroupList: [], totalAmount: 0 },
    pricedAt: 0,
    isVG: kind.PHYSICAL,
    userDeliveryTypeResult: null,
    intRuleList: [],
  }
}

// Which kind of order it is.
export const isGift = ({ preParam }: Order) => !!Number(preParam.giftBuy)
export const isTable = ({ preParam }: Order) => !!preParam.qrCodeId
export const isBalance = ({ preParam }: Order) => !!preParam.orderSn
export const isOfCart = ({ preParam }: Order) => Number(preParam.ifcart) === 1
export const isBooking = ({ productPeriodList }: Order) => productPeriodList.length > 0
/** 0 when no red packets pay. */
export const packetKind = ({ preParam }: Order) => Number(preParam.redPacketType) || 0
export const isOfOneShop = ({ allData }: Order) => allData.storeGroupList.length === 1

/** What is due now of a presale or ladder group; nothing for any other order. */
export function stageOf({ promotionType, presellInfo, ladderGroupInfo }: ConfirmRecord) {
  if (Number(promotionType) === promotion.LADDER) return STAGES[ladderGroupInfo?.ladderGroupState ?? 0]
  if (Number(promotionType) === promotion.PRESALE && presellInfo?.type !== IN_FULL)
    return STAGES[presellInfo?.presellState ?? 0]
}

/** A gift goes to somebody else; a balance goes the way of its deposit. */
export const choosesDelivery = (order: Order) =>
  !isGift(order) && stageOf(order.allData) !== 'balance' && !order.allData.productPeriodInfo

/** The buyer has agreed to fetch the goods. */
export const isFetched = (order: Order) => choosesDelivery(order) && order.choices.userDeliveryType === delivery.PICKUP

/** What stands on top of the page. */
export function headOf(order: Order): 'address' | 'reserve' | null {
  if (isGift(order) || packetKind(order)) return null
  return order.isVG === kind.PHYSICAL && !isTable(order) ? 'address' : 'reserve'
}

/** What the seller wants to know. */
export function reserveRows(order: Order): ReserveField[] {
  const isAsked = headOf(order) === 'reserve' || isBooking(order) || order.isVG === kind.VIRTUAL
  const rows = isAsked ? order.choices.virtualPre : []
  return isBalance(order) ? rows.filter((row) => row.reserveValue) : rows
}

/** What the buyer fills in is checked and goes with the order. */
export const sentReserves = (order: Order) => (isBalance(order) ? [] : reserveRows(order))

/** The goods and their prices as one text, to tell whether an answer is about the same. */
export const goodsPrint = ({ allData }: Order) =>
  allData.storeGroupList
    .flatMap((group) => group.productList.map((row) => `${row.productId}x${row.buyNum}@${row.price}`))
    .join()

const isSent = ({ choices }: Order) => ![delivery.PICKUP, delivery.TABLE].includes(choices.userDeliveryType)

/** The answer holds the freight, which falls away when the goods are not sent. */
export function amountDue(order: Order): Amount {
  const { totalAmount, storeGroupList } = order.allData
  if (isSent(order)) return totalAmount
  const freight = stageOf(order.allData) === 'deposit' ? [] : storeGroupList.map((group) => group.expressFee)
  return subtractMoney(totalAmount, ...freight)
}

/** Of one shop; 0 is free. */
export const freightOf = (order: Order, { expressFee }: StoreGroup) =>
  isSent(order) && Number(expressFee) ? expressFee! : 0

const checkedOf = (coupons?: OrderCoupon[]) => coupons?.find((coupon) => coupon.checked)
export const platformCoupon = ({ availableCouponList }: ConfirmRecord) => checkedOf(availableCouponList)

const SHOP_COUPON = 1
/** A red packet that works like a shop coupon; only the backend picks it. */
export const VISIT_PACKET = 2

/** The coupon that an answer has taken for a shop. */
export function shopCoupon({ selectedCouponType, availableCouponList, redPocketCouponList }: StoreGroup) {
  if (selectedCouponType === SHOP_COUPON) return { type: SHOP_COUPON, coupon: checkedOf(availableCouponList) }
  const coupon = checkedOf(redPocketCouponList)
  return { type: coupon || selectedCouponType === VISIT_PACKET ? VISIT_PACKET : 0, coupon }
}
