/*
 * Answers the shop front's goods requests: searches, recommendations, detail pages and the choice
 * of a specification. List calls narrow the goods on sale, by search() or a filter of their own,
 * then sort them and turn them into cards. Detail calls find the goods and product through wanted
 * or goodsOf, and productWith picks the product for chosen specification values. Prices, freight
 * and promotion terms come from the areas, and the handlers merge them into the answer, where a
 * later spread overrides an earlier one.
 */
import type * as calls from '@/api/goods/front/goods'
import { brandGroups, brands } from '../../../areas/brands/brands'
import { sorts } from '../../../areas/catalogue/lists'
import { reviewSummary } from '../../../areas/evaluation/reviews'
import { cards, wanted } from '../../../areas/goods/asked'
import { goodsOf, productOf } from '../../../areas/goods/find'
import {
  activityOf,
  categoryIdsBelow,
  defaultProduct,
  freightTo,
  goodsCard,
  goodsDetail,
  matches,
  onSale,
  pageOf,
  periodsOf,
  priceNow,
  productRecord,
  ranksOf,
  specsFor,
  stayPrice,
} from '../../../areas/goods/goods'
import type { Goods } from '../../../areas/goods/records'
import { forPromoter } from '../../../areas/promoter/goods'
import { FULL_NAMES, fullDiscountsOf, levelTexts } from '../../../areas/promotion/fullDiscounts'
import { inUsual } from '../../../areas/region/activity'
import { goodsIdsUnder } from '../../../areas/shop/categories'
import { appLink } from '../../../codes'
import { ids, paged, refuse, sameId, type Answers, type Call } from '../../../core'

/** Values of `isVirtualGoods` for each delivery type: 1 sent, 2 picked up at the shop. */
const DELIVERED: Record<string, number[]> = { 1: [1], 2: [1, 2, 4, 5] }

/**
 * Returns the goods on sale that pass every given filter, in the order of onSale. Sorting, marking
 * and paging are left to the callers.
 */
function search(call: Call): Goods[] {
  const { world, data } = call
  // Widens each asked category to the ids below it, so that choosing a high level also finds goods
  // filed deeper. An empty list switches this filter off.
  const categories = ids(data.categoryIds).flatMap((id) => categoryIdsBelow(world.categories, Number(id)))
  const picked = ids(data.attributeInfo)
  // Goods carry a brand name and no id is compared, so ids are translated first. Ids that match no
  // brand leave this list empty, and the search then finds nothing, because the filter depends on
  // data.brandIds being given.
  const wantedBrands = brands
    .filter((brand) => ids(data.brandIds).includes(String(brand.brandId)))
    .map((brand) => brand.brandName)
  // Undefined means that no shop label was asked for, while an empty list means a label without
  // goods, which must match nothing.
  const shelf = data.storeInnerLabelId ? goodsIdsUnder(world, data.storeInnerLabelId) : undefined
  const within = (goods: Goods) => {
    // The price bounds apply to the default product only and include their ends; a dearer or
    // cheaper specification does not bring the goods in.
    const price = priceNow(world, defaultProduct(goods))
    // Rebuilds the valueId texts that the filter panel sends back in attributeInfo.
    const own = goods.specs.flatMap(({ specName, specValueList }) =>
      specValueList.map((value) => `${specName}:${value.specValue}`),
    )
    // Each test passes when its parameter is absent. Picked attributes are alternatives: with a
    // colour and a size picked, goods that have either one stay. A deliveryType that DELIVERED
    // does not list matches no goods.
    return (
      (!data.keyword || matches(world, goods, data.keyword)) &&
      (!data.goodsName || goods.goodsName.includes(data.goodsName)) &&
      !ids(data.excludeGoodsTypes).includes(String(goods.isVirtualGoods)) &&
      (!categories.length || categories.includes(goods.categoryId)) &&
      (!data.goodsIds || ids(data.goodsIds).some((id) => sameId(id, goods.goodsId))) &&
      (!data.storeId || sameId(data.storeId, goods.storeId)) &&
      (!data.storeIds || ids(data.storeIds).some((id) => sameId(id, goods.storeId))) &&
      (!shelf || shelf.includes(goods.goodsId)) &&
      (!data.deliveryType || DELIVERED[data.deliveryType]?.includes(goods.isVirtualGoods)) &&
      // For pickup (2), leaves out goods in pin groups, presales and ladder groups.
      (Number(data.deliveryType) !== 2 || [undefined, 104].includes(activityOf(world, goods.goodsId)?.promotionType)) &&
      (!data.brandIds || wantedBrands.includes(goods.brandName)) &&
      (!data.isVirtualGoods || sameId(data.isVirtualGoods, goods.isVirtualGoods)) &&
      (!data.lowPrice || price >= Number(data.lowPrice)) &&
      (!data.highPrice || price <= Number(data.highPrice)) &&
      (!picked.length || picked.some((value) => own.includes(value)))
    )
  }
  return onSale(world).filter(within)
}

function productWith(goods: Goods, specValueIds: string) {
  // Finds the product whose value ids are exactly the given ones, in whatever order. For a product
  // with ids 7 and 12, '12,7' fits, but '7' fails on the length. Without the length test, a
  // partial choice could pass or fail depending on the side compared.
  const values = ids(specValueIds)
  return (
    goods.products.find(
      (one) => one.specValueIds.length === values.length && one.specValueIds.every((id) => values.includes(String(id))),
    ) ?? refuse(255, '该规格暂时无法购买')
  )
}

export default {
  'GET v3/goods/front/goods/goodsList': (call) => {
    // Stock is that of the default product, not the sum over all specifications.
    const rows = search(call).map((goods) => ({
      ...goodsCard(call.world, goods, call.guest()),
      productStock: defaultProduct(goods).productStock,
    }))
    const word = call.data.goodsName
    // Splitting and joining marks every occurrence and takes the word literally, with no pattern
    // characters to escape. The search has already required the word in goodsName.
    if (word) for (const row of rows) row.goodsName = row.goodsName.split(word).join(`<font color='red'>${word}</font>`)
    // An unknown or missing sort leaves the rows in the order of the search.
    const order = sorts[call.data.sort]
    return paged(call, order ? rows.sort(order) : rows)
  },
  'GET v3/goods/front/goods/liveGoodsList': (call) => {
    const rows = search(call).map((goods) => goodsCard(call.world, goods, call.guest()))
    // Trimming turns a keyword of blanks into an empty text, which skips the marking; splitting by
    // an empty text would put the mark between all characters.
    const word = call.data.keyword?.trim()
    if (word) for (const row of rows) row.goodsName = row.goodsName.split(word).join(`<font color="red">${word}</font>`)
    return paged(call, rows)
  },
  'GET v3/goods/front/goods/newGoods': (call) => {
    // Creation times are compared as text, newest first. The grouping below relies on this order.
    const all = search(call).sort((a, b) => b.createTime.localeCompare(a.createTime))
    const dayOf = (goods: Goods) => goods.createTime.slice(0, 10)
    // The set keeps days in order of first sight, so the newest day leads, and goods within a day
    // stay newest first. The zero comes after the card's fields and so replaces any virtualSales
    // there.
    const groups = [...new Set(all.map(dayOf))].map((onLineTime) => ({
      onLineTime,
      goodsVOList: all
        .filter((goods) => dayOf(goods) === onLineTime)
        .map((goods) => ({ ...goodsCard(call.world, goods, call.guest()), virtualSales: 0 })),
    }))
    // Pages count days, not goods, so one entry can hold many cards.
    return paged(call, groups)
  },
  'GET v3/goods/front/goods/recommendList': (call) => {
    const { world, data } = call
    // Stays undefined outside a goods page. Then no goods are left out as the one shown, and all
    // are equally alike.
    const shown = productOf(world, data.productId)?.goods
    // Scores likeness from 0 to 3: the same category gives 2 and the same shop 1. Goods of the
    // same category in another shop therefore precede other goods of the same shop.
    const alike = (goods: Goods) =>
      Number(goods.categoryId === shown?.categoryId) * 2 + Number(goods.storeId === shown?.storeId)
    const rows = onSale(world).filter((goods) => goods !== shown && goods.isVirtualGoods === 1)
    // Mixes the goods of all shops in a fixed order. On a goods page, similar goods come first.
    const place = (goods: Goods) => (goods.goodsId * 37) % 101
    // Place only decides between equal scores. Ids 1, 2 and 3 get places 37, 74 and 10, so goods 3
    // comes first; the result is the same on each call, which keeps pages stable.
    return cards(
      call,
      rows.sort((a, b) => alike(b) - alike(a) || place(a) - place(b)),
    )
  },
  'GET v1/front/goods/selectList': (call) =>
    cards(
      call,
      onSale(call.world)
        .filter((goods) => goods.isVirtualGoods === 1)
        .sort((a, b) => b.sales - a.sales),
    ),
  'POST v3/goods/front/goods/searchHomeGoodsList': ({ world, data, guest }) =>
    ids(data.goodsIds)
      .flatMap((id) => goodsOf(world, id) ?? [])
      .map((goods) => goodsCard(world, goods, guest())),
  'GET v3/goods/front/goods/details2': (call) => {
    const { goods, product } = wanted(call)
    const detail = goodsDetail(call.world, goods, product, call.guest(), call.data)
    // The spread comes first, so that the converted link replaces the plain one in the detail.
    return { ...detail, shareLink: appLink(call, detail.shareLink) }
  },
  'GET v3/goods/front/goods/details': (call) => {
    const { goods, product } = wanted(call)
    return forPromoter(call, product, goodsDetail(call.world, goods, product, call.guest()))
  },
  'GET v3/goods/front/goods/productInfo': (call) => {
    const { world, data } = call
    const goods = goodsOf(world, data.goodsId) ?? refuse(255, '商品不存在或已下架')
    const product = productWith(goods, data.specValueIds)
    // With a start date, the price of the stay replaces the product's own price, and the market
    // price is cleared. stayPrice counts in hundredths: 45600 becomes 456. Without a date the
    // value is falsy, and spreading it adds nothing.
    const stay = data.useDateStart && {
      productPrice: stayPrice(goods, product, data.useDateStart, data.useDateEnd) / 100,
      marketPrice: null,
    }
    // Here stay must follow productRecord to override its price. Freight is given only for goods
    // of kind 1, and null for the rest.
    return forPromoter(call, product, {
      defaultProduct: { ...productRecord(world, goods, product, data.promotionId), ...stay },
      specs: specsFor(goods, product),
      deliverInfo: goods.isVirtualGoods === 1 ? { expressFee: freightTo(world, goods) } : null,
      shareLink: appLink(call, pageOf(product)),
      ...periodsOf(goods, product, data),
    })
  },
  'GET v3/goods/front/goods/promotionGoodDetails': (call) => {
    const { goods, product } = wanted(call)
    // The specs from inUsual replace those of the ordinary detail below, so that the page offers
    // the choices that belong to these terms.
    const { specs, terms } = inUsual(call, goods, product)
    const detail = goodsDetail(call.world, goods, product, call.guest())
    return {
      goodsFrontDetailVO: { ...detail, specs, shareLink: appLink(call, detail.shareLink) },
      frontUsualDetailVO: terms,
    }
  },
  'GET v3/goods/front/goods/promotionProductInfo': (call) => {
    const { world, data } = call
    const { goods } = wanted(call)
    // The product comes from the chosen values, not from wanted(), whose own product is left
    // unused here. The terms must be worked out for this product.
    const product = productWith(goods, data.specValueIds)
    const { specs, terms } = inUsual(call, goods, product)
    const productInfoVO = {
      defaultProduct: productRecord(world, goods, product),
      specs,
      deliverInfo: goods.isVirtualGoods === 1 ? { expressFee: freightTo(world, goods) } : null,
      shareLink: appLink(call, pageOf(product)),
    }
    return { productInfoVO, frontUsualDetailVO: terms }
  },
  'GET v3/goods/front/goods/activityList': (call) =>
    fullDiscountsOf(call.world, wanted(call).goods).map((one) => ({
      promotionName: FULL_NAMES[one.promotionType],
      descriptionList: levelTexts(call.world, one),
    })),
  'GET v3/goods/front/goods/calculateExpress': (call) => freightTo(call.world, wanted(call).goods, call.data.cityCode),
  'GET v3/goods/front/goods/comment': (call) => reviewSummary(call, wanted(call).goods.goodsId),
  'GET v3/goods/front/goods/goodsBrandList': (call) => paged(call, brandGroups),
  'GET v3/goods/front/goods/rankList': ({ world, data }) => ranksOf(world, Number(data.goodsId)),
} satisfies Answers<typeof calls>
