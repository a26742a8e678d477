/*
 * Describes each promotion list as one `ListKind` record, so that code that shows a list can read
 * texts, filters, calls and addresses from it. Shared parts come from `CENTRE`, `desk` and `full`;
 * a kind replaces what differs after the spread, so the order inside a record matters. `actionsOf`
 * turns a row's state into the actions on offer, and `askedFilter` prepares the typed filter for
 * the request. An action is then carried out by `change` or leads to the address that `page`
 * returns.
 */
import type { ActivityRow } from '@/api/promotion/seller/activity'
import { sellerCouponDel, sellerCouponInvalid, sellerCouponList } from '@/api/promotion/seller/coupon'
import { fullAld, fullAsm, fullNld } from '@/api/promotion/seller/fullDiscount'
import { ladderDel, ladderInvalid, ladderList, ladderPublish } from '@/api/promotion/seller/ladder'
import { preSellDel, preSellInvalid, preSellList, preSellPublish } from '@/api/promotion/seller/preSell'
import { sellerSpellList, spellDel, spellInvalid, spellPublish } from '@/api/promotion/seller/spell'
import type { FilterField, FilterForm } from '@/components/lists/filters'
import { daysText } from '@/components/forms/moments'
import type { Address, RoutePath } from '@/platform/page'
import type { Answer, Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { periodMessage } from '../rules'

/**
 * The key order matters: `actionsOf` returns the actions in this order.
 */
export const ACTIONS = { copy: '复制', update: '编辑', team: '查看团队', publish: '发布', del: '删除', invalid: '失效' }
export type Action = keyof typeof ACTIONS
type Change = 'publish' | 'del' | 'invalid'

/**
 * Everything but the state is optional, because the kinds keep their id and name under different
 * keys, which `idField` and `nameField` give.
 */
export type Row = Pick<ActivityRow, 'state' | 'stateValue'> & Partial<ActivityRow> & { goodsName?: string }

export interface ListKind {
  title: string
  emptyText: string
  newText?: string
  tabs?: string[]
  /** Whether "back" opens the activity centre (活动管理). The cards then also show times, not only days. */
  ofCentre: boolean
  idField: string
  nameField: string
  fields: FilterField<FilterForm>[]
  /**
   * `tab` counts from 0. Only presale uses it, to choose the type.
   */
  list: (asked: { current: number }, tab: number) => Promise<Answer<Listing<Row>>>
  /** The states in which each action is offered. Copying is always offered. */
  offers: Partial<Record<Action, number[]>>
  change: (action: Change, id: Id) => Promise<Answer>
  questions: Record<Change, string>
  details: RoutePath
  /** Returns the address of the form or the team list. Without an action, the form creates a new activity. */
  page: (action: Action | undefined, id: Id | undefined, tab: number) => Address
}

const QUESTIONS = {
  publish: '您当前操作是“发布”，发布后不可撤销，请您再次确认是否发布？',
  del: '您当前操作是“删除”，删除后不可恢复，请您再次确认是否删除？',
  invalid: '您当前操作是“失效活动”，请您再次确认是否失效？',
}
/**
 * State 3 can be made invalid but not deleted. A kind with other rules spreads this record and
 * replaces single entries.
 */
const OFFERS = { update: [1], publish: [1], del: [1, 2, 4, 5], invalid: [2, 3] }
const PERIOD = { label: '活动时间', period: ['startTime', 'endTime'], of: 'moments', format: daysText } as const

/** Returns a filter whose options have the values 1, 2, 3 and so on. "全部" stands for no filter. */
const chips = (label: string, key: string, names: string) => {
  // The names are split at spaces, so a name cannot contain one. Their order sets the codes: a
  // name inserted in the middle shifts those after it.
  const labels = names.split(' ')
  // With "全部" the count starts at 0, which `|| ''` below turns into an empty value: "全部 未开始 进行中"
  // gives '', 1, 2, and "未开始 进行中" gives 1, 2.
  const first = labels[0] === '全部' ? 0 : 1
  return { label, key, options: labels.map((name, at) => ({ label: name, value: at + first || '' })) }
}

const CENTRE = {
  ofCentre: true,
  questions: QUESTIONS,
  fields: [
    { label: '活动名称', key: 'fullName' },
    { ...PERIOD, check: periodMessage },
    chips('活动状态', 'state', '全部 待发布 未开始 进行中 已结束 已失效'),
  ],
}

/**
 * Unlike in `CENTRE`, the filter sends the name under the kind's own key and state 2 cannot be
 * deleted. The last two state filters are also the other way round: here 4 is 已失效 and 5 is 已结束.
 */
const desk = (nameField: string) => ({
  ofCentre: false,
  nameField,
  offers: { ...OFFERS, del: [1, 4, 5] },
  fields: [
    { label: '活动名称', key: nameField },
    { ...PERIOD, placeholder: '开始时间 ~ 结束时间' },
    chips('活动状态', 'state', '待发布 未开始 进行中 已失效 已结束'),
  ],
})

/**
 * Builds the full-discount kinds, which differ in folder, title, calls and, for one of them, the
 * states that can be made invalid.
 */
const full = (
  folder: 'fullcut' | 'discountYuan' | 'discountItem',
  title: string,
  calls: typeof fullAsm | typeof fullAld | typeof fullNld,
  invalid = OFFERS.invalid,
): ListKind => ({
  ...CENTRE,
  title,
  emptyText: '暂无满减活动',
  idField: 'fullId',
  nameField: 'fullName',
  // The wrapper passes on the filter alone, so `tab` does not reach the call as a second argument.
  list: (asked) => calls.list(asked),
  offers: { ...OFFERS, invalid },
  // The action is itself the name of the call, so the keys of `calls` must match those of
  // `Change`.
  change: (action, fullId) => calls[action]({ fullId }),
  details: `/seller_activity/${folder}/details`,
  page: (type, fullId) => ({ path: `/seller_activity/${folder}/add`, query: { fullId, type } }),
})

/**
 * `satisfies` checks each record but keeps the exact keys, so a misspelt kind such as
 * `LISTS.cupon` is a type error.
 */
export const LISTS = {
  fullcut: full('fullcut', '满减活动', fullAsm),
  discountYuan: full('discountYuan', '满N元折扣活动', fullAld, [3]),
  discountItem: full('discountItem', '满N件折扣活动', fullNld),
  stepGroup: {
    ...CENTRE,
    title: '阶梯团活动',
    emptyText: '暂无阶梯团活动',
    idField: 'groupId',
    nameField: 'groupName',
    list: (asked) => ladderList(asked),
    offers: { ...OFFERS, team: [3, 4, 5] },
    // `Change` has exactly these three keys, so the lookup finds a call for each action.
    change: (action, groupId) =>
      ({ publish: ladderPublish, del: ladderDel, invalid: ladderInvalid })[action]({ groupId }),
    details: '/seller_activity/stepGroup/detail',
    // The team list has a page of its own; creating, copying and editing share the form and differ
    // in the query.
    page: (type, groupId) => ({
      path: `/seller_activity/stepGroup/${type === 'team' ? 'team' : 'add'}`,
      query: { groupId, type },
    }),
  },
  coupon: {
    ...CENTRE,
    title: '墟券',
    emptyText: '暂无墟券信息',
    idField: 'couponId',
    nameField: 'couponName',
    fields: [
      { label: '墟券名称', key: 'couponName' },
      // The filter has its own codes: in a coupon's `state`, 3 means running, not 已失效.
      chips('活动状态', 'state', '全部 未开始 进行中 已失效 已结束'),
      chips('墟券类型', 'couponType', '全部 满减券 折扣券 随机金额券'),
    ],
    list: (asked) => sellerCouponList(asked),
    offers: { ...OFFERS, publish: [], invalid: [3] },
    // Whatever is not 'del' goes to the invalidating call, so 'publish' must not get here. The
    // empty `publish` list in `offers` keeps it from being offered.
    change: (action, couponId) => (action === 'del' ? sellerCouponDel : sellerCouponInvalid)({ couponId }),
    details: '/seller_activity/coupon/details',
    page: (type, couponId) => ({ path: '/seller_activity/coupon/add', query: { couponId, type } }),
  },
  spell: {
    ...desk('spellName'),
    title: '拼团活动',
    emptyText: '暂无拼团信息',
    newText: '新建拼团',
    tabs: ['拼团活动', '拼团订单'],
    idField: 'spellId',
    list: (asked) => sellerSpellList(asked),
    change: (action, spellId) => ({ publish: spellPublish, del: spellDel, invalid: spellInvalid })[action]({ spellId }),
    questions: {
      publish: '请确认是否发布当前拼团活动，发布后不可撤销！',
      del: '请确认是否删除当前拼团活动，删除后不可恢复！',
      invalid: '请确认是否失效当前拼团活动，失效后拼团活动则无法进行！',
    },
    details: '/seller_spell/details',
    // Only editing is passed on as `type`. A copy arrives with an id but no type.
    page: (action, spellId) => ({
      path: '/seller_spell/add',
      query: { spellId, type: action === 'update' ? action : undefined },
    }),
  },
  preSell: {
    ...desk('presellName'),
    title: '预售活动',
    emptyText: '暂无活动信息',
    tabs: ['定金预售', '全款预售'],
    idField: 'presellId',
    // The first tab asks for type 1 and the second for type 2. `type` stands after the spread, so
    // the filter cannot override it.
    list: (asked, tab) => preSellList({ ...asked, type: tab + 1 }),
    change: (action, presellId) =>
      ({ publish: preSellPublish, del: preSellDel, invalid: preSellInvalid })[action]({ presellId }),
    questions: QUESTIONS,
    details: '/seller_pre_sell/details',
    // `type` already holds the kind of presale here, so the mark for editing is called `handle`.
    page: (action, presellId, tab) => ({
      path: '/seller_pre_sell/add',
      query: { type: tab + 1, presellId, handle: action === 'update' ? action : undefined },
    }),
  },
} satisfies Record<string, ListKind>

/**
 * A state may be a number or text: for `stepGroup`, both 3 and '3' give copy, team and invalid. An
 * action without an entry in `offers` is left out, because the lookup gives undefined.
 */
export const actionsOf = ({ offers }: ListKind, state: Id) =>
  (Object.keys(ACTIONS) as Action[]).filter((action) => action === 'copy' || offers[action]?.includes(Number(state)))

/** Group buy (拼团) and presale (预售) also send an empty name and an empty state. */
export const askedFilter = (kind: ListKind, filled: FilterForm): FilterForm =>
  kind.ofCentre ? filled : { state: '', [kind.nameField]: '', ...filled }
