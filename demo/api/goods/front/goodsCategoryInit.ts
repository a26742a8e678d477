/*
 * Serves the category tree and the goods of a chosen category. The tree has two levels, built from
 * firstLevel and below with ids renamed to id. The goods become cards, are sorted if the sort is
 * known, and are then paged.
 */
import type * as calls from '@/api/goods/front/goodsCategoryInit'
import { banners, below, firstLevel, inCategory } from '../../../areas/catalogue/categories'
import { sorts } from '../../../areas/catalogue/lists'
import { goodsCard } from '../../../areas/goods/goods'
import { ids, paged, type Answers } from '../../../core'

export default {
  'GET v3/goods/front/goodsCategoryInit/getCategoryInitTree': (call) =>
    firstLevel(call).map((row) => ({
      id: row.categoryId,
      categoryName: row.categoryName,
      categoryImage: row.image,
      mobileImage: banners(call, row),
      children: below(call, row.categoryId).map(({ categoryId, categoryName }) => ({ id: categoryId, categoryName })),
    })),
  'GET v3/goods/front/goodsCategoryInit/getCategoryGoods': (call) => {
    const rows = inCategory(call, call.data.categoryInitId).map((goods) => goodsCard(call.world, goods, call.guest()))
    const order = sorts[call.data.sort]
    const { list, pagination } = paged(call, order ? rows.sort(order) : rows)
    const known = ids(call.data.goodsIds)
    // Drops goods that the app already has, after the page is cut. A page can therefore hold fewer
    // goods than its size, or none, while pagination still describes the full list. Ids are
    // compared as text because the request sends them so.
    return { list: list.filter(({ goodsId }) => !known.includes(String(goodsId))), pagination }
  },
} satisfies Answers<typeof calls>
