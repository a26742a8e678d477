import type { Entity, HelpRange, StoreApply } from '@/api/seller/seller/apply'
import type { CateApply } from '@/api/seller/seller/bindCate'
import { pathsText, tickedPaths } from '@/components/cates/tree'
import {
  aptitudesMessage,
  billPart,
  bindInfoList,
  cycleMessage,
  isUnion,
  type BusinessForm,
} from '@/features/seller/shared/profile/business'
import { NATIONWIDE } from '@/features/seller/shared/profile/support'
import type { CateNode } from '@/store/modules/register'
import { firstMessage, isBlank } from '@/utils/checks'

export interface Application {
  form: BusinessForm
  tree: CateNode[]
  enterType?: string
  /** Whether an existing shop applies for more categories. */
  isShop: boolean
}

export const hasCategories = ({ form, enterType }: Pick<Application, 'form' | 'enterType'>) =>
  !isUnion(form) && enterType !== '2'

function shopMessage(form: BusinessForm) {
  const { storeGradeId, applyYear, businessStatement } = form.formModel
  return firstMessage(
    !storeGradeId && '请选择网店等级！',
    !applyYear && '请选择开店时长！',
    isBlank(businessStatement) && '请选择经营主体自我声明',
    !isUnion(form) && cycleMessage(form.cycle),
  )
}

function categoriesMessage({ form, tree, isShop }: Application) {
  const paths = tickedPaths(tree)
  return firstMessage(
    paths.some((path) => path.length < 3) && '经营类型必须选到第三级类目！',
    isShop && !paths.length && '请选择经营类目！',
    aptitudesMessage(form.picList),
  )
}

export const applicationMessage = (application: Application, { helpRangeType, regionData }: HelpRange) =>
  firstMessage(
    isUnion(application.form) && helpRangeType !== NATIONWIDE && !regionData?.length && '请选择对口帮扶地',
    !application.isShop && shopMessage(application.form),
    hasCategories(application) && categoriesMessage(application),
  )

const categories = (application: Application) =>
  hasCategories(application)
    ? { paths: pathsText(tickedPaths(application.tree)), bindInfoList: bindInfoList(application.form.picList) }
    : { paths: '' }

const regionPart = (form: BusinessForm, { regionData = [], helpRangeType }: HelpRange) =>
  isUnion(form) ? { regionData, helpRangeType } : {}

/** Merges both steps into one record. If both have a field, the second step's value counts. */
export function storeApply(application: Application, entity: Entity, help: HelpRange): StoreApply {
  const { form } = application
  const { paths, bindInfoList } = categories(application)
  return {
    ...regionPart(form, help),
    ...entity,
    ...form.formModel,
    applyId: form.formModel.applyId || undefined,
    goodsCategoryIds: paths,
    bindInfoList,
    ...billPart(form),
  }
}

export function cateApply(application: Application, help: HelpRange): CateApply {
  const { paths, bindInfoList } = categories(application)
  return { goodsCateIds: paths, bindInfoList, ...regionPart(application.form, help) }
}
