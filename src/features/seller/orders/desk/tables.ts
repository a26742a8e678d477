/*
 * Holds the static tables behind the seller's order and after-sale lists: the tabs, with what each
 * adds to the list request, and the filter fields offered with them. Tabs are addressed by their
 * position, here and by the callers, so moving one changes which list opens. The field builders
 * turn maps from code to label into option lists through `choices`.
 */
import type { AfterSaleFilter } from '@/api/business/seller/afterSale'
import type { OrderFilter } from '@/api/business/seller/orderInfo'
import type { FilterField } from '@/components/lists/filters'
import { state } from '../buttons'

/**
 * `asks` goes into the list request. 待确认 and 待发货 ask for the same state 20; `isConfirmOrderState`
 * narrows the former.
 */
export const ORDER_TABS = [
  { label: '全部', asks: {} },
  { label: '待付款', asks: { orderState: 10 } },
  { label: '待确认', asks: { orderState: 20, isConfirmOrderState: 1 } },
  { label: '待发货', asks: { orderState: 20 } },
  { label: '待收货', asks: { orderState: 30 } },
  { label: '已完成', asks: { orderState: 40 } },
  { label: '已取消', asks: { orderState: 0 } },
]

/**
 * Returns an index into `ORDER_TABS`. The shipped state opens 待收货 (4); another given state opens
 * 待发货 (3), even '10'.
 */
export const firstTab = (orderState?: string) => (orderState ? (Number(orderState) === state.SHIPPED ? 4 : 3) : 0)

interface CaseTab {
  label: string
  returnType?: number
  /**
   * Limits the options of the state filter, in this order. It is not sent; the request takes
   * `returnType` from the tab.
   */
  states: number[]
}

export const CASE_TABS: CaseTab[] = [
  { label: '全部', states: [400, 100, 101, 200, 202, 302, 300, 305, 201, 102, 203] },
  { label: '仅退款', returnType: 1, states: [400, 100, 200, 202, 302, 300, 305] },
  { label: '退货退款', returnType: 2, states: [400, 101, 201, 102, 202, 203, 302, 300, 305] },
]

/**
 * Codes 100 and 101 share a name, as do 200 and 203. A tab with a `returnType` lists one of each
 * pair, so its options stay distinct.
 */
const CASE_STATES: Record<number, string> = {
  100: '待商家审核',
  101: '待商家审核',
  102: '待商家收货',
  200: '待平台处理',
  201: '待买家发货',
  202: '商家审核不通过',
  203: '待平台处理',
  300: '退款成功',
  302: '平台审核不通过',
  305: '待商户输入交易密码',
  400: '用户已撤销',
}

/** State names for the tab with both types of cases, where some states would otherwise have the same name. */
const MIXED_STATES: Record<number, string> = {
  ...CASE_STATES,
  100: '待商家审核（仅退款）',
  101: '待商家审核（退货退款）',
  200: '待平台处理（仅退款）',
  203: '待平台处理（退货退款）',
}

const ORDER_TYPES: Record<number, string> = {
  1: '普通订单',
  101: '单品立减',
  102: '拼团活动',
  103: '预售活动',
  104: '秒杀活动',
  105: '阶梯团活动',
  106: '普通活动',
  201: '阶梯满金额减',
  202: '满减活动',
  203: '阶梯满折扣',
  204: '阶梯满件折扣',
  301: '跨店满减',
  601: '直播订单',
  602: '排队免单活动',
}

/**
 * `Object.keys` returns texts, so the codes are turned back into numbers. Passing `values` selects
 * the options and sets their order.
 */
const choices = (labels: Record<number, string>, values = Object.keys(labels).map(Number)) => [
  { value: '', label: '全部' },
  ...values.map((value) => ({ value, label: labels[value] })),
]

export const orderFields = (isUnion: boolean): FilterField<OrderFilter>[] => [
  { key: 'goodsName', label: '商品名称' },
  ...(isUnion ? [{ key: 'storeNameLike', label: '网店名称' } as const] : []),
  { key: 'liveAuthorMobile', label: '作者/主播手机号' },
  { key: 'memberMobile', label: '用户手机号' },
  { key: 'receiverName', label: '收货人' },
  { key: 'receiverMobile', label: '收货人手机号' },
  { key: 'orderType', label: '订单类型', options: choices(ORDER_TYPES) },
]

export const caseFields = ({ states, returnType }: CaseTab): FilterField<AfterSaleFilter>[] => [
  { key: 'orderSn', label: '订单号' },
  { key: 'afsSn', label: '退款编号' },
  { key: 'memberName', label: '用户账号' },
  { period: ['startTime', 'endTime'], label: '申请时间' },
  { key: 'state', label: '退款状态', options: choices(returnType ? CASE_STATES : MIXED_STATES, states) },
  { key: 'giftOrderType', label: '订单分类', options: choices({ 1: '非礼品订单', 2: '礼品订单' }) },
]
