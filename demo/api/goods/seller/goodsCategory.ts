/*
 * Gives the shop the goods categories in three forms: a whole tree, one level at a time, and
 * search hits with their full path.
 */
import type * as calls from '@/api/goods/seller/goodsCategory'
import { branchTo, sellerCategories } from '../../../areas/seller/goods/choices'
import { categoryTree } from '../../../areas/seller/settlement/lists'
import { sameId, whole, type Answers, type Call } from '../../../core'

/**
 * Returns direct children, not deeper descendants. Top-level categories have parentId 0, which is
 * how the first list is made.
 */
const below = (call: Call, id: unknown) =>
  whole(
    call,
    sellerCategories(call.world).filter(({ parentId }) => sameId(parentId, id)),
  )

export default {
  'GET v3/goods/seller/mobile/goodsCategory/getCateList': (call) => whole(call, categoryTree(call.world)),
  'GET v3/goods/seller/goodsCategory/list': (call) => below(call, 0),
  'GET v3/goods/seller/goodsCategory/getChildrenList': (call) => ({ list: below(call, call.data.categoryId) }),
  'GET v3/goods/seller/mobile/goodsCategory/search': (call) => {
    const all = sellerCategories(call.world)
    // Each hit is widened to its branch from the top level down. A hit on category 123 below 12
    // and 1 gets the path "1>12>123".
    const hits = all
      .filter(({ categoryName, isCanUse }) => isCanUse && categoryName.includes(call.data.keyword))
      .map(({ categoryId }) => branchTo(all, categoryId))
      .map((branch) => ({
        path: branch.map(({ categoryId }) => categoryId).join('>'),
        totalPathCategoryName: branch.map(({ categoryName }) => categoryName).join(' > '),
      }))
    return { list: whole(call, hits) }
  },
} satisfies Answers<typeof calls>
