/*
 * Serves the category pages and the filter panel of the goods search. Categories are read level by
 * level through firstLevel and below, and their goods through inCategory. Images are repeated
 * under the field names that each answer uses. The values that attributes() builds for the panel
 * come back later as attributeInfo in the goods search.
 */
import type * as calls from '@/api/goods/front/category'
import { brands } from '../../../areas/brands/brands'
import { banners, below, firstLevel, inCategory } from '../../../areas/catalogue/categories'
import { goodsCard } from '../../../areas/goods/goods'
import type { Goods } from '../../../areas/goods/records'
import { sameId, type Answers } from '../../../core'

/** Returns the specification values of goods, as attributes to filter by. */
function attributes(rows: Goods[]) {
  // Merges specifications of the same name across all goods; the sets drop repeated values and
  // keep the order of first sight. Goods with red and blue, then goods with blue and green, give
  // one attribute with red, blue, green.
  const values = new Map<string, Set<string>>()
  for (const { specName, specValueList } of rows.flatMap((goods) => goods.specs)) {
    const all = values.get(specName) ?? new Set()
    specValueList.forEach((value) => all.add(value.specValue))
    values.set(specName, all)
  }
  // Limits the panel to the first four attributes with up to twelve values each. The valueId has
  // the form name:value, which the goods search rebuilds from its specs and compares as text, so
  // both places must change together.
  return [...values].slice(0, 4).map(([attributeName, all]) => ({
    attributeName,
    attributeValueList: [...all]
      .slice(0, 12)
      .map((attributeValue) => ({ attributeValue, valueId: `${attributeName}:${attributeValue}` })),
  }))
}

export default {
  'GET v3/goods/front/goods/category/topCategory': (call) =>
    firstLevel(call).map((row) => ({ ...row, categoryImage: row.image, mobileImage: banners(call, row) })),
  'GET v3/goods/front/goods/category/bottomCategory': (call) =>
    below(call, call.data.categoryId1).map((row) => ({
      ...row,
      children: below(call, row.categoryId).map((child) => ({ ...child, categoryImage: child.image })),
    })),
  'GET v3/goods/front/goods/category/list': (call) => ({
    categoryList: below(call, call.data.categoryId1)
      .flatMap((row) => below(call, row.categoryId))
      .map((row) => ({ ...row, categoryImage: row.image })),
    goodsList: inCategory(call, call.data.categoryId1).map((goods) => goodsCard(call.world, goods, call.guest())),
  }),
  'GET v3/goods/front/goods/category/screenList': (call) => {
    const children = below(call, call.data.categoryId)
    const own = call.world.categories.find((row) => sameId(row.categoryId, call.data.categoryId))
    // A category with children is shown with them, itself first. One without children shows its
    // siblings instead, so the panel is not empty at the lowest level. An unknown id falls back to
    // the rows below parent 0.
    return {
      categoryList: own && children.length ? [own, ...children] : below(call, own?.parentId ?? 0),
      brandList: brands,
      attributeList: attributes(inCategory(call, call.data.categoryId)),
    }
  },
} satisfies Answers<typeof calls>
