import type { ApplyDetail, BillAccount, BillCycle, BindInfo, Business } from '@/api/seller/seller/apply'
import type { AptitudeGroup } from '@/api/seller/seller/bindCate'
import type { StoreGrade } from '@/api/seller/seller/storeGrade'
import { sizeOf, tickedBranches } from '@/components/cates/tree'
import { memberStorage, storage } from '@/platform/storage'
import { session } from '@/store/session'
import type { CateNode } from '@/store/modules/register'
import { firstMessage } from '@/utils/checks'
import { UNION_SHOP } from '../shop'

export const [BY_PERIOD, BY_ORDER] = [1, 2]
export const [MONTHLY, WEEKLY] = [0, 1]

export type Account = Omit<BillAccount, 'isDefault'> & { isDefault?: boolean }

export interface Cycle {
  /** `BY_PERIOD` or `BY_ORDER`; 0 if the application had neither. */
  changesubmitTypeindex: number
  jiesuan_type_index: number
  /** Chosen payment days, in the order of the taps. */
  selectedDays: string[]
  selectedWeek: string[]
  /** The days of the loaded record. They are saved with the draft, but never read. */
  jiesuan_days_ids: string[]
  jiesuan_week_ids: string[]
}

/** Second step of a shop application (入驻) or a profile edit. The category tree is kept separately. */
export interface BusinessForm {
  formModel: Business
  picList: AptitudeGroup[]
  levelIndex: number
  levelInfo?: StoreGrade
  accounts: Account[]
  cycle: Cycle
}

export const isUnion = ({ formModel }: BusinessForm) => Number(formModel.webStoreType) === UNION_SHOP

export const addedAccount = (): Account => ({ accountType: 1, weChatWithdrawalType: 2 })

const FIRST_TEXTS = `accountId bankAccountName bankAccountNumber bankBranch provinceCode cityCode districtCode streetCode
  addressAll alipayName alipayAccount weChatName weChatAccount weChatAvatar weChatNickname storeId storeName updateTime`

const firstAccount = (): Account => ({
  ...Object.fromEntries(FIRST_TEXTS.split(/\s+/).map((field) => [field, ''])),
  ...addedAccount(),
  wechatType: 1,
  isDefault: true,
})

/** Returns the stored accounts for the form, or one empty account if there is none. */
export const accountsOf = (stored?: BillAccount[] | null): Account[] =>
  stored?.length ? stored.map((one) => ({ ...one, isDefault: one.isDefault === 1 })) : [firstAccount()]

export const sentAccounts = (accounts: Account[]): BillAccount[] =>
  accounts.map(({ createTime: _time, createVendorId: _vendor, isDefault, ...account }) => ({
    ...account,
    isDefault: isDefault ? 1 : 0,
  }))

function cycleOf(detail?: ApplyDetail): Cycle {
  const days = detail?.billDays?.split(',').filter(Boolean) ?? []
  const weekly = days.length > 0 && Number(detail?.billType) === 2
  const [month, week] = weekly ? [[], days] : [days, []]
  return {
    changesubmitTypeindex: detail ? Number(detail.billPattern) || 0 : BY_PERIOD,
    jiesuan_type_index: weekly ? WEEKLY : MONTHLY,
    selectedDays: [...month],
    selectedWeek: [...week],
    jiesuan_days_ids: month,
    jiesuan_week_ids: week,
  }
}

/** Returns the form for a stored application or shop. Without `detail` it is empty. */
export function businessForm(detail?: ApplyDetail): BusinessForm {
  return {
    formModel: {
      applyId: detail?.applyId ?? '',
      storeName: detail?.storeName ?? '',
      webStoreType: detail?.webStoreType ?? '',
      webStoreTypeName: detail?.webStoreTypeValue ?? '',
      storeGradeId: detail?.storeGradeId ?? '',
      storeGradeName: detail?.storeGradeName ?? '',
      applyYear: detail?.applyYear ?? '',
      applyYearName: detail?.applyYear ? `${detail.applyYear}年` : '',
      assetSize: detail?.assetSize ?? '',
      businessStatement: detail?.businessStatement ?? '',
    },
    picList: (detail?.storeBindAptitudeList ?? []).map(({ aptitudeId, typeName, bindAptitudeOneList }) => ({
      aptitudeId,
      typeName,
      aptitudeNameList: (bindAptitudeOneList ?? []).map(({ picturePathUrl, picturePath, ...item }) => ({
        ...item,
        url: picturePathUrl,
        path: picturePath,
      })),
    })),
    levelIndex: -1,
    accounts: accountsOf(detail?.billAccountDetailVOList),
    cycle: cycleOf(detail),
  }
}

const same = (a: unknown, b: unknown) => String(a) === String(b)

/** Returns the required documents with the pictures and dates that the user has already entered. */
export const withEntered = (asked: AptitudeGroup[], entered: AptitudeGroup[]): AptitudeGroup[] =>
  asked.map((group) => {
    const before = entered.find(({ aptitudeId }) => same(aptitudeId, group.aptitudeId))?.aptitudeNameList
    const aptitudeNameList = (group.aptitudeNameList ?? []).map((item) => ({
      ...item,
      ...before?.find(({ aptitudeNameId }) => same(aptitudeNameId, item.aptitudeNameId)),
    }))
    return { ...group, aptitudeNameList }
  })

export const aptitudesMessage = (groups: AptitudeGroup[]) =>
  firstMessage(
    ...groups
      .flatMap((group) => group.aptitudeNameList)
      .flatMap(({ aptitudeName, url, validityDateStart, validityDateEnd }) => [
        !url && `请上传${aptitudeName}`,
        !validityDateStart && `请选择${aptitudeName}开始有效期`,
        !validityDateEnd && `请选择${aptitudeName}结束有效期`,
      ]),
  )

export const bindInfoList = (groups: AptitudeGroup[]): BindInfo[] =>
  groups.flatMap(({ aptitudeId, typeName, aptitudeNameList }) =>
    aptitudeNameList.map(
      ({ aptitudeName, aptitudeNameId, path = '', validityDateStart = '', validityDateEnd = '' }) => ({
        aptitudeId,
        typeName,
        aptitudeName,
        aptitudeNameId,
        picturePath: path,
        validityDateStart,
        validityDateEnd,
      }),
    ),
  )

const chosenDays = (cycle: Cycle) => (cycle.jiesuan_type_index === WEEKLY ? cycle.selectedWeek : cycle.selectedDays)

export const cycleMessage = (cycle: Cycle) =>
  cycle.changesubmitTypeindex === BY_PERIOD && !chosenDays(cycle).length ? '请选择结算日！' : undefined

export const billPart = ({ accounts, cycle }: BusinessForm): BillCycle & { billAccountList: BillAccount[] } => ({
  billPattern: cycle.changesubmitTypeindex,
  billType: cycle.jiesuan_type_index === WEEKLY ? 2 : 1,
  billDays: chosenDays(cycle).join(','),
  billAccountList: sentAccounts(accounts),
})

const DRAFT = 'cacheRegisterFrm2'
/** Larger category trees are saved without unticked branches: writing all on every tick stalls slow phones. */
const MAX_KEPT = 400

type Draft = Omit<BusinessForm, 'accounts' | 'cycle'> &
  Pick<Cycle, 'jiesuan_type_index' | 'jiesuan_days_ids' | 'jiesuan_week_ids'> & {
    cate_list: CateNode[]
    ticksOnly?: boolean
  }

const cells = (count: number, filled: string[]) =>
  Array.from({ length: count }, (_, at) => ({
    id: at + 1,
    isCheck: filled.includes(`${at + 1}`),
    indeterminate: false,
  }))

/** Saves the draft without accounts and chosen days, or a new application would get those of a profile edit. */
export function saveBusinessDraft({ accounts: _, cycle, ...form }: BusinessForm, tree: CateNode[], isWhole = true) {
  const ticksOnly = !isWhole || sizeOf(tree) > MAX_KEPT
  const cate_list = ticksOnly ? tickedBranches(tree) : tree
  const { jiesuan_type_index, jiesuan_days_ids, jiesuan_week_ids } = cycle
  storage.set(DRAFT, {
    ...({ ...form, cate_list, ticksOnly, jiesuan_type_index, jiesuan_days_ids, jiesuan_week_ids } satisfies Draft),
    jiesuan_days: cells(31, jiesuan_days_ids),
    jiesuan_week: cells(7, jiesuan_week_ids),
  })
}

/** Accounts and payment days of a first application, kept until it is submitted. */
const BILL = memberStorage('applicationBill')
export const saveBill = ({ accounts, cycle }: BusinessForm) => storage.set(BILL, { accounts, cycle })
export const dropBill = () => storage.remove(BILL)

export function dropBusinessDraft() {
  storage.remove(DRAFT)
  dropBill()
}

const isTree = (nodes: unknown): boolean =>
  Array.isArray(nodes) && nodes.every((node) => typeof node?.categoryName === 'string' && isTree(node.children ?? []))

/** Returns the signed-in user's draft, or `undefined` if there is none or its shape is wrong. */
export function businessDraft(): { form: BusinessForm; cate_list: CateNode[]; isWhole: boolean } | undefined {
  const draft = session.isSignedIn ? storage.get<Draft | null>(DRAFT) : undefined
  if (typeof draft?.formModel?.storeName !== 'string' || !isTree(draft.cate_list)) return
  const { formModel, picList, levelIndex, levelInfo, cate_list } = draft
  if (!Array.isArray(picList) || !picList.every((group) => Array.isArray(group?.aptitudeNameList))) return
  const form = businessForm()
  Object.assign(form, { picList, levelIndex, levelInfo })
  Object.assign(form.formModel, formModel)
  if (draft.jiesuan_type_index === WEEKLY) form.cycle.jiesuan_type_index = WEEKLY
  Object.assign(form, storage.get<Pick<BusinessForm, 'accounts' | 'cycle'>>(BILL))
  return { form, cate_list, isWhole: !draft.ticksOnly && cate_list.length > 0 }
}

/** Deletes the stored data of both steps, after a successful save. */
export function forgetSteps() {
  for (const key of ['SELLER_SUPPORT_DATA', 'storeInfo', 'cacheRegisterFrm1', 'saveRegisterSellerInfo'])
    storage.remove(key)
  dropBusinessDraft()
}
