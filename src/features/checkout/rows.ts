import type { StoreGroup } from '@/api/business/front/orderOperate'
import { addMoney, twoDecimals } from '@/utils/money'
import type { Amount } from '@/utils/types'
import { packetsOf } from './choices'
import {
  amountDue,
  freightOf,
  isGift,
  isOfOneShop,
  kind,
  packet,
  packetKind,
  platformCoupon,
  promotion,
  shopCoupon,
  stageOf,
  VISIT_PACKET,
  type Order,
} from './order'

/** Popup or page that a tap on a row opens. */
export type Act = 'shopCoupons' | 'platformCoupons' | 'moneyPackets' | 'goodsPackets' | 'points' | 'invoice'

export interface Row {
  title: string
  tip: string
  /** Text at the end of the row. It stays visible if `tip` is too long. */
  end?: string
  act?: Act
  /** off: highlighted, such as a discount. dull: grey, such as free delivery or unusable points. sum: a subtotal. */
  tone?: 'off' | 'dull' | 'sum'
}

/** Entries of a shop's list that are not plain rows. */
export type Part = 'gifts' | 'remark' | 'stages'

const NO_INVOICE = '不需要发票'
const GOODS_DETAIL = 1

/** Formats an amount with at least two decimals. */
function money(value?: Amount) {
  const [whole, decimals = ''] = String(value ?? '').split('.')
  return `${whole || '0'}.${decimals.padEnd(2, '0')}`
}

/** Splits the amount on the bottom bar. The decimals stay as the backend has sent them. */
export function barParts(value: Amount | null | undefined): [whole: string, decimals: string] {
  const [whole, decimals] = String(value ?? 0).split('.')
  return [`${whole}.`, decimals || '00']
}

function invoiceRow({ choices }: Order): Row {
  const { invoice_info, invoice_content } = choices.invoice
  const row = { title: '发票', act: 'invoice' } as const
  if (!invoice_info) return { ...row, tip: NO_INVOICE }
  return { ...row, tip: invoice_info, end: Number(invoice_content) === GOODS_DETAIL ? '商品明细' : '商品类别' }
}

function platformCouponRow({ allData }: Order): Row {
  const title = '平台墟券'
  const count = allData.availableCouponList?.length
  if (!count) return { title, tip: '暂无墟券', tone: 'dull' }
  const chosen = platformCoupon(allData)
  return {
    title,
    act: 'platformCoupons',
    ...(chosen ? { tip: `-¥${money(chosen.discount)}`, tone: 'off' } : { tip: `${count}张可用` }),
  }
}

function shopCouponRow(group: StoreGroup): Row {
  const title = '网店墟券'
  const count = group.availableCouponList?.length
  if (!count) return { title, tip: '暂无可用墟券', tone: 'dull' }
  const { type, coupon } = shopCoupon(group)
  if (type === VISIT_PACKET) return { title, tip: '', act: 'shopCoupons' }
  return {
    title,
    act: 'shopCoupons',
    ...(coupon ? { tip: `-¥${money(coupon.discount)}`, tone: 'off' } : { tip: `${count}张可用` }),
  }
}

const arePointsUsable = ({ intRuleList, allData }: Order) =>
  Number(intRuleList[0]) === 1 && !!allData.integralList?.length

function pointsRow(order: Order): Row {
  const { integral } = order.choices
  const integralScale = order.allData.integralScale || 1
  const memberIntegral = order.allData.memberIntegral ?? 0
  const [, , least, percent] = order.intRuleList.map(Number)
  const due = Number(amountDue(order))
  const row = { title: '积分抵现', act: 'points' } as const
  if (integral) return { ...row, tip: `积分抵现：¥${integral / integralScale}`, tone: 'off' }
  if (due >= least) return { ...row, tip: `可用积分：${memberIntegral}` }
  const isBelow = (due * percent) / 100 < least
  const tip = isBelow
    ? `订单金额：${amountDue(order)}，满${least.toFixed(2)}可用`
    : `当前积分：${memberIntegral}，满${integralScale}可用`
  return { ...row, tip, tone: 'dull' }
}

/** Returns the rows for all shops together. An order from one shop has them in the list of that shop. */
export function orderRows(order: Order): Row[] {
  if (isOfOneShop(order) || stageOf(order.allData) === 'deposit') return []
  return [invoiceRow(order), platformCouponRow(order), ...(arePointsUsable(order) ? [pointsRow(order)] : [])]
}

function packetRow(title: string, group: StoreGroup, ofKind: number, act: Act): Row | false {
  const packets = packetsOf(group, ofKind)
  return (
    packets.length > 0 && {
      title,
      tip: `-¥${addMoney(...packets.map((one) => one.selectedAmount))}`,
      tone: 'off',
      act,
    }
  )
}

/** Returns the rows for one shop, from top to bottom. */
export function shopRows(order: Order, group: StoreGroup): (Row | Part)[] {
  const { allData } = order
  const packets = packetKind(order)
  const single = isOfOneShop(order)
  const isDeposit = stageOf(allData) === 'deposit'
  const isRedeemed = Number(allData.isVirtualGoods) === kind.REDEEMED
  const hasNotes = !isGift(order) && (packets ? single : !isDeposit)
  const freight = freightOf(order, group)
  const rows: (Row | Part | false)[] = [
    !!group.sendProductList?.length && 'gifts',
    !isDeposit && !packets && shopCouponRow(group),
    single && !packets && platformCouponRow(order),
    packets === packet.CASH && packetRow('我的墟币', group, packet.COIN, 'moneyPackets'),
    packets === packet.CASH && packetRow('我的探店红包', group, packet.CASH, 'moneyPackets'),
    packets === packet.GOODS && packetRow('商品红包支付', group, packet.GOODS, 'goodsPackets'),
    single && !packets && arePointsUsable(order) && pointsRow(order),
    Number(allData.cashbackAmount) > 0 && {
      title: '本单可奖励（元）',
      tip: String(allData.cashbackAmount),
      tone: 'off',
    },
    single && !packets && hasNotes && 'remark',
    single && invoiceRow(order),
    single && !isDeposit && { title: '商品金额', tip: `¥${money(group.goodsAmount)}` },
    !!stepsOf(order) && 'stages',
    !isRedeemed &&
      !isDeposit &&
      !isGift(order) &&
      (freight ? { title: '运费', tip: `+¥${money(freight)}` } : { title: '运费', tip: '免运费', tone: 'dull' }),
    !isRedeemed &&
      !isDeposit &&
      !packets && {
        title: '网店总优惠',
        tip: `-¥${money(group.totalDiscount)}`,
        ...(Number(group.totalDiscount) && { tone: 'off' }),
      },
    !single && { title: '小计', tip: `¥${addMoney(group.totalAmount, freight)}`, tone: 'sum' },
    (!single || packets > 0) && hasNotes && 'remark',
  ]
  return rows.filter((row) => row !== false)
}

export interface Steps {
  deposit: string
  balance: string
  /** Whether the balance can be paid now. */
  lit: boolean
  /** Time from which the balance can be paid. */
  from?: string
  note?: string
}

/** Returns the deposit and the balance (尾款) of a presale or ladder group (阶梯团). */
export function stepsOf({ allData }: Order): Steps | undefined {
  const stage = stageOf(allData)
  const { promotionType, presellInfo, ladderGroupInfo } = allData
  if (!stage) return
  const lit = stage === 'balance'
  if (Number(promotionType) === promotion.PRESALE) {
    const { firstMoney, secondMoney, remainStartTime, firstExpand, finalDiscount } = presellInfo!
    const note = Number(firstExpand) ? `预售定金可抵${firstExpand}元，支付定金后尾款优惠${finalDiscount}元` : undefined
    return { deposit: `¥${firstMoney}`, balance: `¥${secondMoney}`, lit, from: remainStartTime, note }
  }
  const { advanceDeposit, remainAmount, ladderLevel, discount } = ladderGroupInfo!
  const note =
    Number(ladderLevel) > 0 ? `当前阶梯为第${ladderLevel}阶梯，商品价格优惠${discount}元` : '未达到第一阶梯，不享受优惠'
  return { deposit: `¥${money(advanceDeposit)}`, balance: lit ? `¥${money(remainAmount)}` : '--', lit, note }
}

/** Returns the discounts of a booking. */
export function priceDetails({ allData }: Order) {
  const { storeGroupList } = allData
  const packets = storeGroupList.map(shopCoupon).filter(({ type }) => type === VISIT_PACKET)
  const totalDiscount2 = addMoney(...storeGroupList.map((group) => group.totalDiscount))
  const platformCouponTotal = twoDecimals(platformCoupon(allData)?.discount)
  const hongBaoTotal = addMoney(...packets.map(({ coupon }) => coupon?.discount))
  return {
    totalDiscount2,
    platformCouponTotal,
    hongBaoTotal,
    all: addMoney(totalDiscount2, platformCouponTotal, hongBaoTotal),
  }
}
