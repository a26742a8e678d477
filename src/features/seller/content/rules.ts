/*
 * Holds the tables and conditions for a seller's pages about authors and their works: status texts
 * and colours, batch actions and filter fields. `OPERATIONS` is the central rule, since its keys
 * are the words for the actions and its functions decide which works an action accepts. The filter
 * fields describe inputs for the author and work lists, and `sentFilter` tidies such a filter.
 */
import type { AuthorFilter } from '@/api/video/seller/author'
import type { ShopWork, WorkFilter } from '@/api/video/seller/video'
import type { Tone } from '@/components/controls/types'
import { daysText } from '@/components/forms/moments'
import type { FilterField } from '@/components/lists/filters'

export const TOAST_OPTIONS = { duration: 2000 }

export const bindState = { APPLIED: 1, BOUND: 3 }
export const BIND_TONES: Record<number, Tone | undefined> = { 1: 'orange', 2: 'grey', 3: 'green', 5: 'grey' }

export const WAITS_FOR_SHOP = 1
const [WAITS_FOR_PLATFORM, APPROVED] = [3, 4]
const [ON_SHELF, OFF_SHELF] = [2, 4]
export const AUDITS: Record<number, { text: string; tone: Tone } | undefined> = {
  1: { text: '待审核', tone: 'orange' },
  2: { text: '审核不通过', tone: 'red' },
  3: { text: '待平台审核', tone: 'orange' },
  4: { text: '平台审核通过', tone: 'green' },
  5: { text: '平台审核不通过', tone: 'red' },
}

/** Batch actions. Each function tells whether the action is possible for a work. */
export const OPERATIONS = {
  // Two conditions allow taking a work down: it has passed the platform's audit or its state is on
  // the shelf. Either way it must not be shown as taken down already.
  下架: ({ stateValue, auditState, state }: ShopWork) =>
    stateValue !== '下架' && (auditState === APPROVED || state === ON_SHELF),
  // Being off the shelf is not enough here; a work also needs the platform's approval to be put
  // back.
  上架: ({ auditState, state }: ShopWork) => auditState === APPROVED && state === OFF_SHELF,
  // Works still waiting for a decision by the shop or the platform cannot be deleted, nor can
  // those on the shelf.
  删除: ({ stateValue, auditState }: ShopWork) =>
    stateValue !== '上架' && auditState !== WAITS_FOR_SHOP && auditState !== WAITS_FOR_PLATFORM,
}
export type Operation = keyof typeof OPERATIONS

/**
 * `Object.entries` turns the keys into text, so they are converted back to the numbers that the
 * filter sends. Options appear in ascending order of these numbers.
 */
const choices = (labels: Record<number, string>) => [
  { value: '', label: '全部' },
  ...Object.entries(labels).map(([value, label]) => ({ value: Number(value), label })),
]

const MEMBER_ID = { label: '会员ID', key: 'memberId', placeholder: '请输入会员' } as const

export const AUTHOR_FIELDS: FilterField<AuthorFilter>[] = [
  { label: '用户名称', key: 'memberNickname' },
  MEMBER_ID,
  { label: '手机号码', key: 'telPhone' },
  {
    label: '审核状态',
    key: 'bindState',
    options: choices({ 1: '待审核', 2: '审核不通过', 3: '审核通过', 5: '已撤销' }),
  },
]

export const WORK_FIELDS: FilterField<WorkFilter>[] = [
  { label: '作品名称', key: 'videoName' },
  { label: '作者昵称', key: 'memberNickname' },
  MEMBER_ID,
  {
    label: '发布时间',
    period: ['startTime', 'endTime'],
    of: 'moments',
    format: daysText,
    // Equal values are refused too, so the period cannot be empty.
    check: ([start, end]) => (end <= start ? '结束时间应大于开始时间' : undefined),
  },
  { label: '作品类型', key: 'videoType', options: choices({ 1: '视频', 2: '图文' }) },
  { label: '作品状态', key: 'state', options: choices({ 2: '上架', 4: '下架' }) },
  {
    label: '审核状态',
    key: 'auditState',
    options: choices({ 1: '待审核', 2: '审核不通过', 3: '平台待审核', 4: '平台审核通过', 5: '平台审核不通过' }),
  },
]

/** Removes a member id below 1, which stands for all members. */
export const sentFilter = <Filter extends AuthorFilter | WorkFilter>(filter: Filter) =>
  Number(filter.memberId) < 1 ? { ...filter, memberId: undefined } : filter
