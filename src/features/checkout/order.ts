import type { ConfirmRecord, OrderCoupon, ReserveField, StoreGroup } from '@/api/business/front/orderOperate'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import { safeDecode, type Query } from '@/platform/page'
import { subtractMoney } from '@/utils/money'
import type { Amount, Id } from '@/utils/types'

export interface Invoice {
  /** Title of the invoice, as the page shows it. Empty without an invoice. */
  invoice_info: string
  /** "1": lists the goods (商品明细), "2": lists their categories (商品类别). */
  invoice_content: string
  invoiceId: Id
}

/** The buyer's choices. Together with the newest price response they determine the page and all requests. */
export interface Choices {
  orderAddress: OrderAddress | null
  numbers: number
  /** "1" delivery, "2" pick-up, "3" restaurant table. Empty until the allowed types are known. */
  userDeliveryType: string
  /** 0 after the buyer has removed a coupon. The backend then selects no coupon by itself. */
  isAutoCheckCoupon: 0 | 1
  platformCouponCode: string
  /** Coupon codes by shop id. */
  storeCouponCode: Record<Id, string>
  /** Ids of the red packets that pay, by shop id. Without an entry the backend selects them. */
  redPacketIdList: Record<Id, Id[]>
  integral: number
  /** Notes by shop id. */
  remark: Record<Id, string>
  invoice: Invoice
  virtualPre: ReserveField[]
  check_agreement: boolean
}

export interface Order {
  /** Query of the order confirmation page. */
  preParam: Query
  /** The booked days. */
  productPeriodList: { useDate: string; periodPrice: Amount }[]
  /** Cover and blessing of a gift. */
  giftLog: { coverPath?: string; blessingNotes?: string }
  choices: Choices
  /** The newest accepted price response. Empty before the first one. */
  allData: ConfirmRecord
  /** Time of `allData` in milliseconds. From this time on, the remaining seconds of red packets are counted down. */
  pricedAt: number
  /** Type of goods (`kind`) in the first price response. */
  isVG: number
  /** Allowed delivery types; null until they are known. */
  userDeliveryTypeResult: string[] | null
  /** Rules for paying with points: enabled or not, points per yuan, minimum amount, maximum percentage. */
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

export const isGift = ({ preParam }: Order) => !!Number(preParam.giftBuy)
export const isTable = ({ preParam }: Order) => !!preParam.qrCodeId
export const isBalance = ({ preParam }: Order) => !!preParam.orderSn
export const isOfCart = ({ preParam }: Order) => Number(preParam.ifcart) === 1
export const isBooking = ({ productPeriodList }: Order) => productPeriodList.length > 0
/** Returns the type of red packets that pay for the order, or 0. */
export const packetKind = ({ preParam }: Order) => Number(preParam.redPacketType) || 0
export const isOfOneShop = ({ allData }: Order) => allData.storeGroupList.length === 1

/** Returns which part of a presale or ladder group (阶梯团) is due. Undefined for other orders. */
export function stageOf({ promotionType, presellInfo, ladderGroupInfo }: ConfirmRecord) {
  if (Number(promotionType) === promotion.LADDER) return STAGES[ladderGroupInfo?.ladderGroupState ?? 0]
  if (Number(promotionType) === promotion.PRESALE && presellInfo?.type !== IN_FULL)
    return STAGES[presellInfo?.presellState ?? 0]
}

/** Whether the buyer chooses the delivery type. Not for gifts, bookings and balance payments (尾款). */
export const choosesDelivery = (order: Order) =>
  !isGift(order) && stageOf(order.allData) !== 'balance' && !order.allData.productPeriodInfo

/** Whether the buyer has chosen to pick up the goods. */
export const isPickup = (order: Order) => choosesDelivery(order) && order.choices.userDeliveryType === delivery.PICKUP

/** Returns the first block of the page: the address, the fields that the seller defined, or none. */
export function headOf(order: Order): 'address' | 'reserve' | null {
  if (isGift(order) || packetKind(order)) return null
  return order.isVG === kind.PHYSICAL && !isTable(order) ? 'address' : 'reserve'
}

/** Returns the fields that the seller defined for the buyer to fill in, such as a phone number. */
export function reserveRows(order: Order): ReserveField[] {
  const isAsked = headOf(order) === 'reserve' || isBooking(order) || order.isVG === kind.VIRTUAL
  const rows = isAsked ? order.choices.virtualPre : []
  return isBalance(order) ? rows.filter((row) => row.reserveValue) : rows
}

/** Returns the `reserveRows` to check and send. Balance payments (尾款) send none: the deposit already did. */
export const sentReserves = (order: Order) => (isBalance(order) ? [] : reserveRows(order))

/** Returns goods, quantities and prices as one string, to see whether they have changed. */
export const goodsPrint = ({ allData }: Order) =>
  allData.storeGroupList
    .flatMap((group) => group.productList.map((row) => `${row.productId}x${row.buyNum}@${row.price}`))
    .join()

const isSent = ({ choices }: Order) => ![delivery.PICKUP, delivery.TABLE].includes(choices.userDeliveryType)

/** Returns the amount to pay: the total, without the freight if nothing is delivered. A deposit includes no freight. */
export function amountDue(order: Order): Amount {
  const { totalAmount, storeGroupList } = order.allData
  if (isSent(order)) return totalAmount
  const freight = stageOf(order.allData) === 'deposit' ? [] : storeGroupList.map((group) => group.expressFee)
  return subtractMoney(totalAmount, ...freight)
}

/** Returns the freight of one shop. 0 means free. */
export const freightOf = (order: Order, { expressFee }: StoreGroup) =>
  isSent(order) && Number(expressFee) ? expressFee! : 0

const checkedOf = (coupons?: OrderCoupon[]) => coupons?.find((coupon) => coupon.checked)
export const platformCoupon = ({ availableCouponList }: ConfirmRecord) => checkedOf(availableCouponList)

const SHOP_COUPON = 1
/** A red packet won with a shop's video (探店红包). Works like a shop coupon, but only the backend can select it. */
export const VISIT_PACKET = 2

/** Returns the coupon that the backend has applied for a shop. */
export function shopCoupon({ selectedCouponType, availableCouponList, redPocketCouponList }: StoreGroup) {
  if (selectedCouponType === SHOP_COUPON) return { type: SHOP_COUPON, coupon: checkedOf(availableCouponList) }
  const coupon = checkedOf(redPocketCouponList)
  return { type: coupon || selectedCouponType === VISIT_PACKET ? VISIT_PACKET : 0, coupon }
}
