/*
 * Gives shops their own two-level categories and answers questions about them. The seeding walks
 * through the goods and copies the name of each one's platform category and of the category above
 * it, so goods and platform categories must exist first. Goods ids are stored on the subcategories
 * alone, which is why `goodsIdsUnder` also looks at the rows below the given id.
 */
import { sameId } from '../../core'
import type { World } from '../../world'
import type { StoreCategory } from './records'

/** This shop has no categories, on purpose. */
const UNSORTED = 108

/** Seeds categories for each shop, taken from the platform's categories of its goods. */
export function makeStoreCategories({ goods, categories }: World) {
  const rows: StoreCategory[] = []
  const byId = new Map(categories.map((row) => [row.categoryId, row]))

  // Finds or creates a category by name among those with the same shop and parent, so a name can
  // occur again under another parent.
  function named(storeId: number, innerLabelName: string, parentInnerLabelId = 0) {
    const beside = rows.filter((row) => row.storeId === storeId && row.parentInnerLabelId === parentInnerLabelId)
    const known = beside.find((row) => row.innerLabelName === innerLabelName)
    if (known) return known
    // Rows are never removed here, so the length gives unique ids. The first goods that qualify
    // create 6001 for the parent and 6002 for the subcategory.
    const place = { innerLabelId: 6001 + rows.length, innerLabelSort: beside.length + 1, parentInnerLabelId }
    rows.push({ ...place, storeId, innerLabelName, isShow: 1, goodsIds: [] })
    return rows.at(-1)!
  }

  for (const { goodsId, storeId, categoryId } of goods) {
    const own = byId.get(categoryId)
    const above = own && byId.get(own.parentId)
    // Goods whose category has no parent in the list are left out, since two levels are needed.
    if (!above || storeId === UNSORTED) continue
    // The inner call runs first, because the subcategory needs the id of its parent.
    named(storeId, own.categoryName, named(storeId, above.categoryName).innerLabelId).goodsIds.push(goodsId)
  }
  return rows
}

/** Returns the ids of the goods in a shop's category and its subcategories. */
export const goodsIdsUnder = ({ storeCategories }: World, id: unknown) =>
  storeCategories
    .filter((row) => sameId(row.innerLabelId, id) || sameId(row.parentInnerLabelId, id))
    .flatMap((row) => row.goodsIds)

/**
 * Returns the visible categories as a tree of two levels. Hiding a first-level category also hides
 * its children, because only visible parents are expanded.
 */
export function shownCategories({ storeCategories }: World, storeId: number) {
  const below = (id: number) =>
    storeCategories
      .filter((row) => row.storeId === storeId && row.isShow && row.parentInnerLabelId === id)
      .sort((a, b) => a.innerLabelSort - b.innerLabelSort)
      .map(({ innerLabelId, innerLabelName }) => ({ innerLabelId, innerLabelName }))
  return below(0).map((row) => ({ ...row, children: below(row.innerLabelId) }))
}
