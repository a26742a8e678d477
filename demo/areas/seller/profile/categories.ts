/*
 * Finds a shop's categories and checks the fields of a category that is added or edited. The check
 * for duplicate names uses the same sorted sibling list that the callers can read.
 */
import { refuse, sameId, type Call } from '../../../core'
import { shopRow, shopRows } from '../../shop/own'
import type { StoreCategory } from '../../shop/records'

type Caller = Pick<Call, 'world' | 'seller' | 'data'>

export const ownCategory = (call: Caller, id: unknown) => shopRow(call, call.world.storeCategories, 'innerLabelId', id)

/**
 * The filter makes a new array, so sorting it leaves the stored order alone.
 */
export const categoriesBelow = (call: Caller, parentId: unknown) =>
  shopRows(call, call.world.storeCategories)
    .filter((row) => sameId(row.parentInnerLabelId, parentId))
    .sort((a, b) => a.innerLabelSort - b.innerLabelSort)

export function checkedFields(call: Caller, parentId: number, edited?: StoreCategory) {
  const innerLabelName = String(call.data.innerLabelName ?? '').trim()
  const innerLabelSort = Number(call.data.innerLabelSort)
  // An unchanged name skips both checks. Otherwise an edited category would collide with itself
  // among its siblings. When adding there is no earlier name, so the checks run.
  if (innerLabelName !== edited?.innerLabelName) {
    if (!innerLabelName || innerLabelName.length > 6) refuse(255, '分类名称应为1到6个字')
    if (categoriesBelow(call, parentId).some((row) => row.innerLabelName === innerLabelName))
      refuse(255, '分类名称已存在')
  }
  // A missing value becomes NaN and is refused, as are 1.5 and -1.
  if (!Number.isInteger(innerLabelSort) || innerLabelSort < 0) refuse(255, '排序值不正确')
  return { innerLabelName, innerLabelSort, isShow: Number(call.data.isShow) === 1 ? 1 : 0 } as const
}
