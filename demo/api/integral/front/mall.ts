/*
 * Serves the points mall: labels, catalogue, search and product pages. Labels have two levels, and
 * goods are tied to a sub-label through their categoryId. Product details and spec choices both
 * end in choiceOf, so the two answers describe a product in the same way.
 */
import type * as calls from '@/api/integral/front/mall'
import { pointsProduct } from '../../../areas/points/exchange'
import { choiceOf, detailPage, pointsCatalogue, pointsLabels, subLabelId } from '../../../areas/points/points'
import { appLink } from '../../../codes'
import { escaped, ids, paged, refuse, sameId, type Answers } from '../../../core'

/**
 * Escapes the pieces and the word separately, so that the added span stays markup while the name
 * itself stays text. For "red cup" and "cup", "red " is followed by "cup" in the span. The word
 * must not be empty, since split would then cut the name into characters; the search calls this
 * only with a word.
 */
const marked = (name: string, word: string) =>
  name
    .split(word)
    .map(escaped)
    .join(`<span style="color:#da1212">${escaped(word)}</span>`)

export default {
  'GET v3/integral/front/integral/mall/list': ({ world }) => ({ list: pointsLabels(world) }),
  'GET v3/integral/front/integral/mall/recommendList': (call) => paged(call, pointsCatalogue(call.world)),
  'GET v3/integral/front/integral/mall/labelList': (call) => {
    // An unknown label gives an empty list instead of a refusal.
    const { children = [] } = pointsLabels(call.world).find(({ labelId }) => sameId(labelId, call.data.labelId)) ?? {}
    return paged({ ...call, data: { pageSize: 100 } }, children)
  },
  'GET v3/integral/front/integral/mall/goodsList': (call) => {
    const { labelId, keyword } = call.data
    const word = keyword?.trim() ?? ''
    // A top label stands for all its sub-labels. An id that is not a top label is taken as a
    // sub-label itself, and without a labelId the label test is skipped.
    const labels = pointsLabels(call.world).find((label) => sameId(label.labelId, labelId))?.children ?? [{ labelId }]
    const found = pointsCatalogue(call.world).filter(
      ({ goodsName, categoryId }) =>
        goodsName.includes(word) && (!labelId || labels.some((label) => sameId(label.labelId, subLabelId(categoryId)))),
    )
    return paged(call, word ? found.map((goods) => ({ ...goods, goodsName: marked(goods.goodsName, word) })) : found)
  },
  'GET v3/integral/front/integral/mall/details': (call) => {
    const { goods, product } = pointsProduct(call.world, call.data.integralProductId)
    const { goodsName, goodsBrief, goodsVideo, sales, state } = goods
    // Later entries win, so the escaped goodsDetails must stay below the spread of choiceOf.
    return {
      ...{ goodsName, goodsBrief, goodsVideo, sales, state },
      ...choiceOf(goods, product),
      goodsDetails: escaped(goods.goodsDetails),
      shareLink: appLink(call, detailPage(goods, product)),
      shareImage: appLink(call, product.productImage),
    }
  },
  'GET v3/integral/front/integral/mall/productInfo': ({ world, data }) => {
    const goods =
      world.pointsGoods.find(({ goodsId }) => sameId(goodsId, data.integralGoodsId)) ?? refuse(255, '商品不存在')
    // The ids become numbers because includes compares strictly and would not match "3" with 3.
    const chosen = ids(data.specValueIds).map(Number)
    // A product fits when all its spec values are chosen, in whatever order they were sent. A
    // product without spec values fits any choice.
    const product = goods.products.find(({ specValueIds }) => specValueIds.every((id) => chosen.includes(id)))
    return choiceOf(goods, product ?? refuse(255, '该规格已下架'))
  },
} satisfies Answers<typeof calls>
