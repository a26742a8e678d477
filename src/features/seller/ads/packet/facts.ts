/*
 * Turns an activity record into label and value pairs for the list card, the detail view and the
 * counters. Rows that depend on the packet type are written as `condition && row`, and `facts`
 * drops those that are false. Codes pass through Number before comparison, so numeric strings work
 * too.
 */
import type { SellerAd } from '@/api/promotion/seller/adLottery'
import { twoDecimals } from '@/utils/money'
import type { Amount, Id } from '@/utils/types'
import { STATUS } from '../rules'
import { CASH, GOODS, RANDOM_SHARES } from './form'

type Fact = [label: string, value: Id]

const facts = (...rows: (Fact | false)[]) => rows.filter((row) => !!row)
/**
 * Zero is a real amount and is formatted; only null, empty or non-numeric values show a dash.
 */
const money = (amount?: Amount | null) =>
  amount == null || amount === '' || Number.isNaN(Number(amount)) ? '-' : twoDecimals(amount)
/**
 * Codes count from 1, so 2 picks the second name. An unknown code gives an empty string.
 */
const named = (code: Id | undefined, ...names: string[]) => names[Number(code) - 1] ?? ''
const windowText = (row: SellerAd) =>
  `${row.usageTimeTypeDes ?? ''} ${row.usageStartTime ?? ''}-${row.usageEndTime ?? ''}`
const validity = (row: SellerAd) => `自用户领取起计${row.validitySeconds || 0}h`

/**
 * Takes the first of three possible fields that is not null, so a count of 0 is kept.
 */
export const reviewFacts = (row: SellerAd): Fact[] => [
  ['点评数-好评数', row.goodCommentNum ?? row.praiseNum ?? row.goodReviewNum ?? '-'],
  ['点评数-差评数', row.badCommentNum ?? row.negativeNum ?? row.badReviewNum ?? '-'],
]

export const activityFacts = (row: SellerAd): Fact[] => [
  ['浏览量', row.visitorNum ?? 0],
  ['探店人数', row.followNum ?? 0],
  ['中奖人数', row.winNum ?? 0],
  ...reviewFacts(row),
]

export const getStatusValue = ({ status }: SellerAd) => STATUS[Number(status)] ?? '-'

/** Returns the rows that "展开详情" shows in a list card. */
export function cardFacts(row: SellerAd, isAudit: boolean) {
  const [isCash, isGoods] = [CASH, GOODS].map((type) => Number(row.redPacketType) === type)
  // Builds the field name: `usageRule` is read from `usageRuleDes` for an audit record and from
  // `usageRuleValue` otherwise.
  const worded = (code: 'redPacketType' | 'allocationRule' | 'usageRule') =>
    row[`${code}${isAudit ? 'Des' : 'Value'}`] || '-'
  const scope = isAudit ? (row.applicableGoods ?? '') + (isCash ? '可用' : '') : row.applicableProductTypeValue
  // For goods, the packet count is the product quantity, so that number appears in two rows.
  return facts(
    ['红包类型:', worded('redPacketType')],
    isCash && ['现金红包金额(元):', money(row.cashAmount)],
    isGoods && ['商品红包金额(元):', money(row.productTotalAmount)],
    isGoods && ['适用商品(个数/份数):', row.productQuantity || '-'],
    ['红包个数:', (isGoods ? row.productQuantity : row.cashPacketCount) || 0],
    isGoods && ['商品单价:', money(row.productPrice)],
    ['中奖人个数:', row.winnerCount || 0],
    ['分配规则:', worded('allocationRule')],
    ['使用规定:', worded('usageRule')],
    ['适用商品:', scope || '-'],
    ['使用时段:', windowText(row)],
    ['红包有效期:', validity(row)],
  )
}

export function viewFacts(row: SellerAd) {
  // Any type other than cash is shown as goods here, unlike in cardFacts, which tests for both.
  const isCash = Number(row.redPacketType) === CASH
  // Limits per packet apply only when cash is shared out at random.
  const hasBounds = isCash && Number(row.allocationRule) === RANDOM_SHARES
  return facts(
    ['红包类型', isCash ? '现金红包' : '商品红包'],
    ['红包金额', isCash ? twoDecimals(row.cashAmount) : money(row.productTotalAmount)],
    !isCash && ['商品个数/份数', row.productQuantity ?? '-'],
    !isCash && ['商品单价', money(row.productPrice)],
    ['红包个数', (isCash ? row.cashPacketCount : row.productQuantity) ?? 0],
    ['中奖人个数', row.winnerCount ?? '-'],
    ['中奖规则', named(row.lotteryRule, '按顺序中奖', '随机中奖') || '-'],
    ['分配规则', row.allocationRuleDes || named(row.allocationRule, '平均分配', '随机分配')],
    hasBounds && ['红包上下限额', `¥${twoDecimals(row.cashAmountMinimum)} ~ ¥${twoDecimals(row.cashAmountMaximum)}`],
    ['使用规则', row.usageRuleDes || named(row.usageRule, '到店使用', '到店自提', '线上配送')],
    ['适用商品', isCash ? '全部商品可用' : row.goodsName || row.applicableGoods || ''],
    ['红包可用时段', windowText(row)],
    ['红包有效期', validity(row)],
  )
}
