/*
 * Lists and searches the goods offered for promotion and makes the share link for one of them.
 * Both lists start from rowsOf, which narrows the offers by label and turns them into rows.
 * Searching then filters by name and sorts before paging, so the order holds across pages.
 */
import type * as calls from '@/api/spreader/front/spreaderGoods'
import { wanted } from '../../../areas/goods/asked'
import { offered, promotedLink, promotedOf, promotedRow } from '../../../areas/promoter/goods'
import { ownPromoter } from '../../../areas/promoter/promoters'
import { paged, refuse, sameId, type Answers, type Call } from '../../../core'

type Row = ReturnType<typeof promotedRow>

/**
 * Keyed by the sort value sent with a search. The undefined in the type makes the search handle
 * unknown values; it then uses a comparison that returns 0 and so keeps the order.
 */
const SORTS: Record<string, ((a: Row, b: Row) => number) | undefined> = {
  1: (a, b) => b.sales - a.sales,
  2: (a, b) => a.productPrice - b.productPrice,
  3: (a, b) => b.productPrice - a.productPrice,
  4: (a, b) => a.commission - b.commission,
  5: (a, b) => b.commission - a.commission,
}

const rowsOf = (call: Call) =>
  offered(call.world)
    .filter((one) => !call.data.labelId || sameId(one.labelId, call.data.labelId))
    .map((one) => promotedRow(call, one))

export default {
  'GET v3/spreader/front/spreaderGoods/list': (call) => {
    // Without a label the answer holds the labels to choose from and no goods; with one it holds
    // goods and no labels.
    if (!call.data.labelId) return { labelList: call.world.spreaderLabels.filter((label) => label.isShow) }
    const { list, pagination } = paged(call, rowsOf(call))
    return { goodsList: list, pagination }
  },
  'GET v3/spreader/front/spreaderGoods/searchList': (call) => {
    // The search text is trimmed but matched with its case, so ' tea ' finds 'green tea' and not
    // 'Tea'.
    const rows = rowsOf(call).filter((row) => row.goodsName.includes(call.data.goodsName?.trim() ?? ''))
    return paged(call, rows.sort(SORTS[call.data.sort] ?? (() => 0)))
  },
  'GET v3/spreader/front/spreaderGoods/share': (call) => {
    // Refuses guests with 269 instead of 266: pages request the link in advance, and 266 would open the login page.
    if (!call.guest()) refuse(269, '请先登录')
    // Comes after the guest check, so that guests get the 269 above whatever ownPromoter would
    // answer them.
    ownPromoter(call)
    const promoted = promotedOf(call.world, call.data.spreaderGoodsId) ?? refuse(255, '该商品已不参与推广')
    return { shareLink: promotedLink(call, promoted, wanted(call).product) }
  },
} satisfies Answers<typeof calls>
