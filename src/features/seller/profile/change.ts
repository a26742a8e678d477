import type { Entity, HelpRange, RegionEntry } from '@/api/seller/seller/apply'
import type { HelpStoreRecord, KeptFields, ProfileChange, ShopProfile } from '@/api/seller/seller/store'
import { pathsText, tickedPaths } from '@/components/cates/tree'
import {
  aptitudesMessage,
  billPart,
  bindInfoList,
  businessForm,
  cycleMessage,
  isUnion,
  type BusinessForm,
} from '@/features/seller/shared/profile/business'
import { CODE_SHOP, UNION_SHOP } from '@/features/seller/shared/shop'
import type { CateNode } from '@/store/modules/register'
import { firstMessage } from '@/utils/checks'
import type { Id } from '@/utils/types'

export type ChangeForm = BusinessForm & { formModel: KeptFields }

const BANK = 1

/** Whether the platform has assigned the shop type. Sellers can neither choose such a type nor change it. */
export const isFixedType = (webStoreType?: Id) => [UNION_SHOP, CODE_SHOP].includes(Number(webStoreType))

export function changeForm(shop?: ShopProfile): ChangeForm {
  const form = businessForm(shop)
  const { storeId, addressAll, provinceCode, cityCode, districtCode, streetCode, paymentCode, paymentName } = shop ?? {}
  const kept = { storeId, addressAll, provinceCode, cityCode, districtCode, streetCode, paymentCode, paymentName }
  return {
    ...form,
    formModel: { ...form.formModel, ...kept },
    accounts: form.accounts.map((account) => ({ ...account, accountType: BANK })),
  }
}

export const changeMessage = (form: BusinessForm) =>
  firstMessage(
    !form.formModel.storeGradeId && '请选择网店等级！',
    !form.formModel.applyYear && '请选择开店时长！',
    !isUnion(form) && (cycleMessage(form.cycle) ?? aptitudesMessage(form.picList)),
  )

const LEVELS = ['provinceCode', 'cityCode', 'areaCode', 'townCode', 'communityCode', 'storeId']

/** Returns one record for each lowest region or village shop in the tree, with the codes of all levels above. */
export const helpStores = (regions: RegionEntry[], above: (string | null)[] = []): HelpStoreRecord[] =>
  regions.flatMap(({ regionCode, children }) => {
    const codes = [...above, regionCode || null]
    if (children?.length) return helpStores(children, codes)
    return [Object.fromEntries(LEVELS.slice(0, codes.length).map((level, at) => [level, codes[at]] as const))]
  })

/** Merges both steps into one record. If both have a field, the second step's value counts. */
export function profileChange(form: ChangeForm, tree: CateNode[], entity: Entity, help: HelpRange): ProfileChange {
  const { businessStatement: _, applyId, ...fields } = form.formModel
  const { regionData = [], helpRangeType } = help
  const union = isUnion(form)
  return {
    ...(union && { regionData, helpRangeType, helpStoreDTOList: helpStores(regionData) }),
    ...entity,
    ...fields,
    applyId: applyId || undefined,
    goodsCategoryIds: union ? '' : pathsText(tickedPaths(tree).filter((path) => path.length === 3)),
    bindInfoList: union ? [] : bindInfoList(form.picList),
    ...billPart(form),
  }
}
