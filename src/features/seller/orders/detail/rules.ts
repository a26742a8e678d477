/*
 * Turns a `SellerOrder` into what its detail page shows: the banner of its state, the payment
 * deadline, the delivery lines, the price formula and rows of label and value. The functions keep
 * no state and leave the order unchanged. Optional rows come from `when` as lists that are spread
 * into the result, so an omitted row leaves no gap. Amounts can be texts such as '0.00' and are
 * converted before they are tested for zero.
 */
import type { InvoiceInfo, SellerOrder } from '@/api/business/seller/orderInfo'
import type { Tone } from '@/components/controls/types'
import { CODE_SHOP } from '@/features/seller/shared/shop'
import { parseTime } from '@/utils/countdown'
import { twoDecimals } from '@/utils/money'
import type { Amount, Id } from '@/utils/types'
import { isBooking, kind, PICK_UP } from '../buttons'
import { when, type Fact } from '../facts'

export interface Banner {
  icon: string
  tone: Tone
  tip?: string
  delivery?: boolean
  bar?: boolean
}

export const orderStateList: Record<number, Banner> = {
  0: { icon: 'close', tone: 'grey' },
  10: { icon: 'clock-o', tone: 'red' },
  20: { icon: 'paid', tone: 'orange', bar: true },
  30: { icon: 'logistics', tone: 'orange', delivery: true, bar: true },
  40: { icon: 'passed', tone: 'green', delivery: true, bar: true },
  50: { icon: 'close', tone: 'grey', tip: '订单已取消' },
}
/** Banner for states that this version of the app does not know. */
export const otherState: Banner = { icon: 'orders-o', tone: 'blue', bar: true }

const PIN_GROUP = 102
const DAY_MS = 86_400_000

/** Returns the payment deadline. After a deposit there is none: only the buyer is told when the balance is due. */
export function payDeadline({ createTime, orderType, remainTime, orderPayList }: SellerOrder) {
  // Tests the length, because an unpaid order may carry an empty list.
  if (orderPayList?.length) return undefined
  // `remainTime` is in seconds and counts from the creation of the order, not from now: 3600 on an
  // order made at 09:00:30 gives 10:00:30.
  return parseTime(createTime) + (orderType === PIN_GROUP ? Number(remainTime) * 1000 : DAY_MS)
}

const TRACED: Record<string, string> = { platform: '平台配送', logistics: '物流配送' }
export const isTraced = ({ logisticStyle = '' }: SellerOrder) => logisticStyle in TRACED

/** `trace` is `undefined` until it has loaded. */
export function deliveryLines(order: SellerOrder, trace?: string) {
  const { logisticStyle = '', deliverName, deliverMobile, receiverMobile, receiverAreaInfo } = order
  // Before the trace has loaded, the style stands alone, as in 平台配送. A loaded but empty trace adds
  // 暂无物流信息, so the page doesn't claim that there is no tracking while it is still loading.
  if (isTraced(order)) return [TRACED[logisticStyle] + (trace === undefined ? '' : `：${trace || '暂无物流信息'}`)]
  const lines: Record<string, string[]> = {
    seller_self: [
      '商家自配：商家选择自行配送，请留意耐心等待',
      `配送人姓名：${deliverName ?? ''}`,
      `配送人手机号：${deliverMobile ?? ''}`,
    ],
    pick_up_store: [
      '到店自提：商家选择到店自提发货',
      `联系电话：${receiverMobile ?? ''}`,
      `联系地址：${receiverAreaInfo ?? ''}`,
    ],
    no_need_logistics: ['商家选择无需物流配送'],
  }
  // A style that is missing or unknown gives no lines.
  return lines[logisticStyle] ?? []
}

export const yuan = (amount: Amount | null | undefined) => `¥${twoDecimals(amount)}`

/** Returns the rows above the total. Amounts of 0 are left out. */
export function amountRows(order: SellerOrder): Fact[] {
  // A missing amount becomes `NaN`, which is left out like 0. The sign goes before the currency
  // symbol, as in -¥1.50.
  const row = (label: string, amount: Amount | undefined, sign = '') =>
    when<Fact>(Number(amount), [label, sign + yuan(amount)])
  // The freight of a booking is passed as 0, so its row disappears even if the order has an
  // `expressFee`.
  return [
    ...row('商品合计', order.goodsAmount),
    ...row('满优惠', order.fullDiscountAmount, '-'),
    ...row('运费', isBooking(order) ? 0 : order.expressFee),
    ...row('平台墟券', order.platformVoucherAmount, '-'),
    ...row('网店墟券', order.storeVoucherAmount, '-'),
    ...row('积分抵扣', order.integralCashAmount, '-'),
  ]
}

export function formula(order: SellerOrder) {
  // Shows the amount as it came, without rounding to two decimals. The operator is part of the
  // label, so the joined parts read as a sum.
  const part = (label: string, amount: Amount | null | undefined) => `${label}(¥${amount ?? 0})`
  // Unlike the discounts below, these parts appear even if they are 0. Type 2 has a single red
  // packet part, other types have three.
  const packets =
    Number(order.redPacketType) === 2
      ? part('-商品红包支付金额', order.storeLotteryAmount)
      : part('-平台补贴网店红包金额', order.platformLotteryAmount) +
        part('-网店现金红包(网店支出部分)金额', order.storeLotteryAmount) +
        part('-墟币支付金额', order.platformCoinAmount)
  // These appear if they aren't 0. A discount missing here would leave the formula with a total
  // that doesn't add up.
  const discounts = [
    ['-满优惠', order.fullDiscountAmount],
    ['-平台墟券', order.platformVoucherAmount],
    ['-网店墟券', order.storeVoucherAmount],
    ['-积分抵扣', order.integralCashAmount],
  ] as const
  return (
    part('商品总金额', order.goodsAmount) +
    part('+运费', order.expressFee) +
    packets +
    discounts.map(([label, amount]) => (Number(amount) ? part(label, amount) : '')).join('') +
    part('=订单金额', order.orderAmount)
  )
}

export const codeRows = ({ webStoreType, qrCodeName }: SellerOrder) =>
  when<Fact>(webStoreType === CODE_SHOP, ['二维码名称：', qrCodeName])

export function orderRows(order: SellerOrder): Fact[] {
  const { userDeliveryType, orderTypeValue, isVirtualGoods, liveAuthorMobile } = order
  // A delivery type other than pick-up and 1 is shown as 堂食, and so is a missing one.
  const way = userDeliveryType === PICK_UP ? '到店自提' : userDeliveryType === 1 ? '快递物流' : '堂食'
  // `filter(Boolean)` drops what doesn't apply, so the separator appears between two parts only,
  // as in 拼团活动、虚拟订单. If neither is left, the row falls back to 普通订单.
  const type = [orderTypeValue, isVirtualGoods === kind.VIRTUAL && '虚拟订单'].filter(Boolean).join('、')
  return [
    ...when<Fact>(!isBooking(order), ['配送方式：', way]),
    ...codeRows(order),
    ['订单类型：', type || '普通订单'],
    ...when<Fact>(liveAuthorMobile, ['作者/主播手机号：', liveAuthorMobile]),
    ['用户手机号：', order.memberMobile],
    ['下单时间：', order.createTime],
    ['订单号：', order.orderSn],
    ['订单分类：', order.giftOrderTypeValue],
    ['付款方式：', order.paymentName],
    ['结算时间：', order.billEndTime],
    ['订单备注：', order.orderRemark],
  ]
}

/**
 * The keys must equal the type texts that `invoiceRows` builds, since it looks up the fields by
 * that text and `Object.entries` throws on `undefined`. The order of the fields is the order of
 * the rows.
 */
const INVOICES: Record<string, Partial<Record<keyof InvoiceInfo, string>>> = {
  个人发票: { invoiceTitle: '发票抬头', receiverEmail: '收票邮箱' },
  '企业-增值税普通发票': { invoiceTitle: '单位名称', taxCode: '税号', receiverEmail: '收票邮箱' },
  '企业-增值税专用发票': {
    invoiceTitle: '单位名称',
    taxCode: '税号',
    registerAddr: '注册地址',
    registerPhone: '注册电话',
    bankName: '开户银行',
    bankAccount: '银行账户',
    receiverName: '收票人',
    receiverMobile: '收票电话',
    receiverAddress: '收票地址',
  },
}

/** Invoice contents by the codes that the buyer's page sends. */
const INVOICE_CONTENTS: Record<Id, string> = { 1: '商品明细', 2: '商品类别' }

export function invoiceRows({ invoiceStatus, invoiceInfo }: SellerOrder): Fact[] {
  if (invoiceStatus !== 1) return [['是否需要开票：', '否']]
  const info = invoiceInfo ?? {}
  // Matters for company invoices only, as `titleType` 1 is decided first. The ordinary kind needs
  // `invoiceType` 1 and a tax type other than 2; everything else counts as special, including an
  // order without `invoiceInfo`.
  const isSpecial = info.invoiceType !== 1 || info.invoiceTaxType === 2
  const type = info.titleType === 1 ? '个人发票' : `企业-增值税${isSpecial ? '专用' : '普通'}发票`
  // Content without a known code is shown unchanged: 1 becomes 商品明细, while 农产品 stays 农产品.
  return [
    ['发票类型：', type],
    ['发票内容：', INVOICE_CONTENTS[info.invoiceContent ?? ''] ?? info.invoiceContent],
    ...Object.entries(INVOICES[type]).map(([field, label]): Fact => [`${label}：`, info[field as keyof InvoiceInfo]]),
  ]
}

export const reserveRows = ({ orderReserveList }: SellerOrder) =>
  (orderReserveList ?? []).map(({ reserveName, reserveValue }): Fact => [`${reserveName}：`, reserveValue])
