/*
 * Manages a shop's own goods categories, a tree of at most two levels that is stored as flat rows.
 * A top-level row has parentInnerLabelId 0, and a child carries the innerLabelId of its parent.
 * The list route builds the tree from these rows, while adding and deleting guard its shape.
 */
import type * as calls from '@/api/seller/seller/storeCategory'
import { categoriesBelow, checkedFields, ownCategory } from '../../../areas/seller/profile/categories'
import { shopRows } from '../../../areas/shop/own'
import { refuse, say, whole, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/storeCategory/list': (call) => {
    // The text '0' is truthy, so it selects the rows with isShow 0, while a missing isShow lets
    // all rows through.
    const rows = shopRows(call, call.world.storeCategories)
      .filter(({ isShow }) => !call.data.isShow || isShow === Number(call.data.isShow))
      .sort((a, b) => a.innerLabelSort - b.innerLabelSort)
    // Looks only at the filtered rows, and children are reached through their parent, so a parent
    // that was filtered out takes its children with it.
    const below = (id: number) => rows.filter((row) => row.parentInnerLabelId === id)
    return whole(
      call,
      below(0).map((row) => ({ ...row, children: below(row.innerLabelId) })),
    )
  },
  'GET v3/seller/seller/mobile/storeCategory/getChildrenList': (call) =>
    whole(call, categoriesBelow(call, call.data.parentInnerLabelId)),
  'POST v3/seller/seller/mobile/storeCategory/add': (call) => {
    // A parent id of 0, or none at all, means a top-level category and skips the lookup.
    const parent = Number(call.data.parentInnerLabelId) ? ownCategory(call, call.data.parentInnerLabelId) : undefined
    // A parent that has a parent itself would start a third level, which the list route does not
    // build.
    if (parent?.parentInnerLabelId) refuse(255, '网店分类最多两级')
    const parentInnerLabelId = parent?.innerLabelId ?? 0
    call.world.storeCategories.push({
      ...checkedFields(call, parentInnerLabelId),
      innerLabelId: call.world.newId(),
      storeId: call.seller().storeId,
      parentInnerLabelId,
      goodsIds: [],
    })
    return say('添加成功')
  },
  'POST v3/seller/seller/mobile/storeCategory/edit': (call) => {
    const row = ownCategory(call, call.data.innerLabelId)
    // The parent comes from the stored row, not from the sent data.
    Object.assign(row, checkedFields(call, row.parentInnerLabelId, row))
    return say('修改成功')
  },
  'POST v3/seller/seller/mobile/storeCategory/del': (call) => {
    const row = ownCategory(call, call.data.innerLabelId)
    // Without this check the children would point to a row that is gone, and the list could no
    // longer reach them.
    if (categoriesBelow(call, row.innerLabelId).length) refuse(255, '请先删除该分类下的二级分类')
    call.world.storeCategories = call.world.storeCategories.filter((one) => one !== row)
    return say('删除成功')
  },
} satisfies Answers<typeof calls>
