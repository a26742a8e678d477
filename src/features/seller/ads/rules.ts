/*
 * Defines how the list pages for ads and red packets differ, and supplies small helpers for texts
 * and settings. A page takes one `ListKind` and reads its labels, filter fields and form address
 * from it, then asks `actions` for the buttons of a row. On the tab `activityList` the status of
 * the activity decides, on `list` the status of the audit. The name tables for both statuses also
 * feed the filter options, so a changed text appears in either place.
 */
import type { PrizeCoupon } from '@/api/promotion/seller/adCoupon'
import type { AdFilter, SellerAd } from '@/api/promotion/seller/adLottery'
import type { Tone } from '@/components/controls/types'
import type { FilterField } from '@/components/lists/filters'
import type { Id } from '@/utils/types'

export type Tab = 'activityList' | 'list'
export type Action = 'edit' | 'resend' | 'view' | 'invalid' | 'delete'

export const STATUS: Record<number, string> = { 1: '未开始', 2: '进行中', 3: '已结束', 4: '已失效' }
export const [NOT_STARTED, RUNNING, INVALID] = [1, 2, 4]
const AUDIT: Record<number, string> = { 1: '待审核', 2: '审核通过', 3: '审核不通过', 4: '重报提交' }
const AUDIT_TONES: Record<number, Tone> = { 2: 'green', 3: 'red', 4: 'red' }

/**
 * Status 1, a missing status and unknown numbers have no entry and get the tone 'brand'.
 */
export const auditTone = ({ auditStatus = 0 }: SellerAd) => AUDIT_TONES[auditStatus] ?? 'brand'
export const statusTone = ({ status }: SellerAd): Tone => (status === RUNNING ? 'brand' : 'grey')

/**
 * The order is passed separately because JavaScript lists integer keys in ascending order, which
 * could not give an order such as 1, 2, 4, 3. The empty value stands for no restriction.
 */
const choices = (names: Record<number, string>, order: number[]) => [
  { value: '', label: '全部' },
  ...order.map((value) => ({ value, label: names[value] })),
]
export const MOMENTS = { of: 'moments', placeholder: '开始时间 ~ 结束时间' } as const

/** Texts and rules of a list page: `PACKETS` for red packets, `ADS` for ads. */
export interface ListKind {
  noun: string
  title: string
  firstTab: string
  filterTitle: string
  viewText: string
  form: '/seller_packet/add' | '/seller_ad/add'
  fields: Record<Tab, FilterField<AdFilter>[]>
  actions(tab: Tab, row: SellerAd): Action[]
  /** Query that tells the form page which audit record to open. */
  auditKey(row: SellerAd): Record<string, Id>
  addText: Partial<Record<Tab, string>>
}

const packetType = {
  label: '红包类型',
  key: 'redPacketType',
  options: choices({ 1: '现金红包', 2: '商品红包' }, [1, 2]),
} as const
const created = { label: '活动时间', period: ['createTimeStart', 'createTimeEnd'], ...MOMENTS } as const
/**
 * The numbers mean different things per tab: the status of the activity under `activityList`, the
 * audit status under `list`. A number without an entry leaves only 'view'.
 */
const PACKET_ACTIONS: Record<Tab, Record<number, Action[]>> = {
  activityList: { 1: ['edit', 'view', 'invalid'], 4: ['view', 'delete'] },
  list: { 3: ['edit', 'view', 'delete'], 4: ['resend', 'view'] },
}

/**
 * Takes the first of four fields that is not blank after trimming. With `psn` set to ' ' and
 * `auditPsn` to 12, the result is '12'; without a usable field it is ''.
 */
const getAuditPsn = (row: SellerAd) =>
  [row.psn, row.auditPsn, row.psnId, row.auditPsnId].map((one) => String(one ?? '').trim()).find(Boolean) ?? ''

export const PACKETS: ListKind = {
  noun: '活动',
  title: '探店红包',
  firstTab: '活动记录',
  filterTitle: '搜索',
  viewText: '查看',
  form: '/seller_packet/add',
  fields: {
    activityList: [packetType, { label: '活动状态', key: 'status', options: choices(STATUS, [1, 2, 4, 3]) }, created],
    list: [packetType, created, { label: '审核状态', key: 'auditStatus', options: choices(AUDIT, [1, 2, 3, 4]) }],
  },
  // `Number` lets a status sent as text find its entry. A missing status becomes NaN, finds
  // nothing and falls back to 'view'.
  actions: (tab, row) => PACKET_ACTIONS[tab][Number(tab === 'list' ? row.auditStatus : row.status)] ?? ['view'],
  auditKey: (row) => ({ psn: getAuditPsn(row) }),
  addText: { activityList: '添加探店红包活动' },
}

const adName = { label: '广告名称', key: 'adName' } as const
const AD_ACTIONS: Record<number, Action[]> = { 1: ['edit', 'invalid'], 4: ['delete'] }

export const ADS: ListKind = {
  noun: '广告',
  title: '广告',
  firstTab: '广告活动',
  filterTitle: '筛选',
  viewText: '查看详情',
  form: '/seller_ad/add',
  fields: {
    activityList: [
      adName,
      { label: '活动时间', period: ['startTimeBegin', 'endTimeEnd'], ...MOMENTS },
      { label: '活动状态', key: 'status', options: choices(STATUS, [1, 2, 3, 4]) },
    ],
    list: [
      adName,
      { label: '活动时间', period: ['startTime', 'endTime'], ...MOMENTS },
      { label: '审核状态', key: 'auditStatus', options: choices(AUDIT, [1, 2, 3]) },
    ],
  },
  actions(tab, { status, auditStatus }) {
    // An approved audit record can only be viewed; any other audit status also allows editing.
    if (tab === 'list') return Number(auditStatus) === 2 ? ['view'] : ['edit', 'view']
    // An ad that has not started gets 'edit', 'invalid' and 'view'. A running or finished one has
    // no entry and gets 'view' alone.
    return [...(AD_ACTIONS[Number(status)] ?? []), 'view']
  },
  auditKey: ({ id }) => ({ id }),
  addText: { activityList: '添加广告', list: '添加广告' },
}

/** Returns the whole number at the start of the text. Returns '' for 0 and for text without a number. */
export const setParseInt = (text: string) => String(parseInt(text, 10) || '')

/** Parses a JSON object. Returns an empty object if the text is missing or invalid. */
export function readObject(text?: string | null): Record<string, string | undefined> {
  // Missing text becomes '', which `JSON.parse` rejects, so it takes the same way as broken JSON.
  // The text 'null' parses, but spreading null copies nothing.
  try {
    return { ...JSON.parse(text ?? '') }
  } catch {
    return {}
  }
}

/**
 * A size that is missing, not numeric, zero or negative ends as NaN or 0, and both fall back to
 * 500. A setting of 100 stays 100.
 */
export const videoSizeOf = (setting?: string | null) => Math.max(0, Number(readObject(setting).videoSize)) || 500

export const ALL_GOODS = '全部商品可用'
/**
 * An empty list joins to '', so the single text `goodsNames` is tried next.
 */
export const goodsNames = (coupon: PrizeCoupon) => coupon.goodsNameList?.join('、') || coupon.goodsNames || ''
export const validityText = ({ effectiveTimeType, effectiveStart, effectiveEnd, cycle }: PrizeCoupon) =>
  Number(effectiveTimeType) === 1 ? `${effectiveStart}~${effectiveEnd}` : `领券当日起${cycle}天内可以使用`
