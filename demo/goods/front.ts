/*
 * Answers calls for categories, goods lists, details and rankings from the records in
 * `call.world`. In the lists, `data` picks the goods, directly or through `search` and
 * `inCategory`, `goodsCard` shapes them, and `paged` cuts the page after sorting, so that the
 * order spans all pages. Calls about one goods mostly start at `wanted`. Nothing is kept between
 * calls: brand ids and attribute ids are worked out anew each time, so the code that hands them
 * out and `search`, which reads them back, must build them alike.
 */
import { ids, paged, refuse, sameId, whole, type Call, type Routes } from '../core'
import {
  categoryIdsBelow,
  defaultProduct,
  freightTo,
  goodsCard,
  goodsDetail,
  matches,
  onSale,
  periodsOf,
  priceNow,
  productRecord,
  rankings,
  ranksOf,
  specsFor,
  stayPrice,
} from '../areas/goods/goods'
import { fullDiscountText } from '../areas/promotion/promotions'
import { reviewSummary } from '../areas/evaluation/reviews'
import { goodsOf, productOf, storeOf } from '../areas/goods/find'
import type { Category } from '../areas/catalogue/records'
import type { Goods } from '../areas/goods/records'

/** The goods and product of a call: by product, else the default one of the goods. */
function wanted({ world, data }: Call) {
  // A known product decides alone; `goodsId` is read only when no product is found, so a `goodsId`
  // that contradicts the product has no effect.
  const found = productOf(world, data.productId)
  if (found) return found
  const goods = goodsOf(world, data.goodsId) ?? refuse(255, '商品不存在或已下架')
  return { goods, product: defaultProduct(goods) }
}

const cards = (call: Call, rows: Goods[]) =>
  paged(
    call,
    rows.map((goods) => goodsCard(call.world, goods)),
  )

/**
 * Direct children only, so handlers that need the third level call this twice. The grade test
 * keeps first-level rows out whatever their `parentId` holds.
 */
const below = ({ world }: Call, id: unknown) =>
  world.categories.filter((row) => row.grade > 1 && sameId(row.parentId, id))
const firstLevel = ({ world }: Call) => world.categories.filter((row) => row.grade === 1)
/**
 * `filter` returns a new array, so callers may sort the result in place without reordering the
 * world's goods.
 */
const inCategory = ({ world }: Call, id: unknown) => {
  const within = categoryIdsBelow(world.categories, Number(id))
  return onSale(world).filter((goods) => within.includes(goods.categoryId))
}

/** Banners of a first-level category: its most sold goods, and a picture without link. */
const banners = (call: Call, { categoryId, categoryName, image }: Category) => {
  // The category needs at least one goods on sale, because the link below reads the name and ids
  // of the first one.
  const best = inCategory(call, categoryId).sort((a, b) => b.sales - a.sales)[0]
  // The last part of the path without its ending names the banner: an image `/a/fruit.svg` leads
  // to `fruit-peach.svg` and `fruit-mint.svg`.
  const picture = image.split('/').pop()!.replace('.svg', '')
  // Encoded, because a category name with `&` or `#` would otherwise cut the picture's query
  // short.
  const text = `text=${encodeURIComponent(categoryName)}`
  const link = {
    link_type: 'goods',
    link_value: best.goodsName,
    info: { goodsId: best.goodsId, defaultProductId: best.defaultProductId },
  }
  // The banners travel as JSON text inside `mobileImage`, not as an array. Only the first one
  // spreads `link`; the second has an empty `link_type`.
  return JSON.stringify([
    { imgUrl: `/img/banner/${picture}-peach.svg?${text}&small=${encodeURIComponent('产地直发，新鲜到家')}`, ...link },
    {
      imgUrl: `/img/banner/${picture}-mint.svg?${text}&small=${encodeURIComponent('坏果包赔，七天可退')}`,
      link_type: '',
    },
  ])
}

/**
 * Compares cards, not goods records, so rows must pass through `goodsCard` before they are sorted.
 */
type Order = (a: ReturnType<typeof goodsCard>, b: ReturnType<typeof goodsCard>) => number
const bySales: Order = (a, b) => b.saleNum - a.saleNum
const byPrice: Order = (a, b) => a.goodsPrice - b.goodsPrice
/**
 * The app names an order by number or by field and direction, and both kinds of key end here. A
 * key that is not listed gives undefined, and the callers then leave the rows as they are.
 */
const sorts: Record<string, Order> = {
  1: bySales,
  3: byPrice,
  // Swapping the arguments turns the order round: for prices 5 and 8 the result is 8 - 5 = 3,
  // which puts the 8 first.
  4: (a, b) => byPrice(b, a),
  5: bySales,
  'actual_sales asc': (a, b) => bySales(b, a),
  'actual_sales desc': bySales,
  'goods_price asc': byPrice,
  'goods_price desc': (a, b) => byPrice(b, a),
}

/**
 * A brand's id is its place among the distinct names, in the order of `world.goods`. Goods with
 * the brands A, none, B, A give A the id 1 and B the id 2. The list covers goods that are not on
 * sale too, so taking one off sale does not renumber the brands.
 */
const brands = ({ world }: Call) => {
  const names = [...new Set(world.goods.map((goods) => goods.brandName).filter(Boolean))]
  return names.map((brandName, at) => ({
    brandId: at + 1,
    brandName,
    imageUrl: '/img/logo/market-red.svg',
    brandDesc: '平台自营品牌',
    brandInitial: 'X',
  }))
}

/** Specification values of the goods as attributes to filter by. */
function attributes(rows: Goods[]) {
  // Goods that share a specification name add to one set, so each value is offered once. A `Map`
  // keeps the order of first appearance, which decides which names and values survive the limits
  // below.
  const values = new Map<string, Set<string>>()
  for (const { specName, specValueList } of rows.flatMap((goods) => goods.specs)) {
    const all = values.get(specName) ?? new Set()
    specValueList.forEach((value) => all.add(value.specValue))
    values.set(specName, all)
  }
  // At most 4 names with 12 values each. `valueId` joins name and value, and `search` compares it
  // with the same text built from the goods' specifications; change both together.
  return [...values].slice(0, 4).map(([attributeName, all]) => ({
    attributeName,
    attributeValueList: [...all]
      .slice(0, 12)
      .map((attributeValue) => ({ attributeValue, valueId: `${attributeName}:${attributeValue}` })),
  }))
}

function search(call: Call): Goods[] {
  const { world, data } = call
  // Each chosen category is widened to the ids that `categoryIdsBelow` gives for it, so choosing
  // an upper level also finds goods filed further down.
  const categories = ids(data.categoryIds).flatMap((id) => categoryIdsBelow(world.categories, Number(id)))
  const picked = ids(data.attributeInfo)
  // Turns brand ids back into names, because goods carry only the name. If none of the given ids
  // is known, the list is empty and no goods pass.
  const wantedBrands = brands(call)
    .filter((brand) => ids(data.brandIds).includes(String(brand.brandId)))
    .map((brand) => brand.brandName)
  const within = (goods: Goods) => {
    // The default product's present price stands for the whole goods; other variants do not count
    // for the price range.
    const price = priceNow(world, defaultProduct(goods))
    const own = goods.specs.flatMap(({ specName, specValueList }) =>
      specValueList.map((value) => `${specName}:${value.specValue}`),
    )
    // A filter that is not given lets everything through, and all given ones must hold. Within the
    // picked attributes one match is enough: with a colour and a size picked, goods with either of
    // them pass. Both price limits are inclusive.
    return (
      (!data.keyword || matches(world, goods, data.keyword)) &&
      (!categories.length || categories.includes(goods.categoryId)) &&
      (!data.goodsIds || ids(data.goodsIds).some((id) => sameId(id, goods.goodsId))) &&
      (!data.storeId || sameId(data.storeId, goods.storeId)) &&
      (!data.brandIds || wantedBrands.includes(goods.brandName)) &&
      (!data.isVirtualGoods || sameId(data.isVirtualGoods, goods.isVirtualGoods)) &&
      (!data.lowPrice || price >= Number(data.lowPrice)) &&
      (!data.highPrice || price <= Number(data.highPrice)) &&
      (!picked.length || picked.some((value) => own.includes(value)))
    )
  }
  return onSale(world).filter(within)
}

const rankCard = (call: Call, { rankId, rankName, goods }: ReturnType<typeof rankings>[number]) => ({
  rankId,
  rankName,
  goodsList: goods.map((one) => {
    // The price appears as `productPrice` in rankings, unlike on cards elsewhere. The reason comes
    // from the goods record itself.
    const { productId, goodsId, goodsImage, goodsName, goodsPrice, saleNum } = goodsCard(call.world, one)
    return { productId, goodsId, goodsImage, goodsName, productPrice: goodsPrice, saleNum, rankReason: one.goodsBrief }
  }),
})

export default {
  'GET goods/category/topCategory': (call) =>
    firstLevel(call).map((row) => ({ ...row, categoryImage: row.image, mobileImage: banners(call, row) })),
  'GET goods/category/bottomCategory': (call) =>
    below(call, call.data.categoryId1).map((row) => ({
      ...row,
      children: below(call, row.categoryId).map((child) => ({ ...child, categoryImage: child.image })),
    })),
  'GET goods/category/list': (call) => ({
    categoryList: below(call, call.data.categoryId1)
      .flatMap((row) => below(call, row.categoryId))
      .map((row) => ({ ...row, categoryImage: row.image })),
    goodsList: inCategory(call, call.data.categoryId1).map((goods) => goodsCard(call.world, goods)),
  }),
  'GET goods/category/screenList': (call) => {
    // A category without children shows its siblings instead, itself among them, so the filter
    // still offers a choice at the lowest level.
    const children = below(call, call.data.categoryId)
    const own = call.world.categories.find((row) => sameId(row.categoryId, call.data.categoryId))
    return {
      categoryList: children.length ? children : below(call, own?.parentId ?? 0),
      brandList: brands(call),
      attributeList: attributes(inCategory(call, call.data.categoryId)),
    }
  },
  'GET goodsCategoryInit/getCategoryInitTree': (call) =>
    firstLevel(call).map((row) => ({
      id: row.categoryId,
      categoryName: row.categoryName,
      categoryImage: row.image,
      mobileImage: banners(call, row),
      children: below(call, row.categoryId).map(({ categoryId, categoryName }) => ({ id: categoryId, categoryName })),
    })),
  'GET goodsCategoryInit/getCategoryGoods': (call) => {
    const rows = inCategory(call, call.data.categoryInitId).map((goods) => goodsCard(call.world, goods))
    const order = sorts[call.data.sort]
    // The sort works in place on the array that `map` has just made, and comes before `paged`; the
    // other way round, only the rows within a page would be in order.
    return paged(call, order ? rows.sort(order) : rows)
  },

  'GET goods/goodsList': (call) => {
    const rows = search(call).map((goods) => goodsCard(call.world, goods))
    const order = sorts[call.data.sort]
    return paged(call, order ? rows.sort(order) : rows)
  },
  'GET goods/recommendList': (call) => {
    const { world, data } = call
    const shown = productOf(world, data.productId)?.goods
    // The same category counts 2 and the same shop 1, so goods rank as 3 for both, 2 for category
    // alone, 1 for shop alone and 0 for neither.
    const alike = (goods: Goods) =>
      Number(goods.categoryId === shown?.categoryId) * 2 + Number(goods.storeId === shown?.storeId)
    const rows = onSale(world).filter((goods) => goods !== shown && goods.isVirtualGoods === 1)
    // A mix of all shops, the same every time; beside a goods its own kind comes first.
    const place = (goods: Goods) => (goods.goodsId * 37) % 101
    // Likeness decides first and `place` breaks ties. Goods 10 gets 370 % 101 = 67 and goods 11
    // gets 407 % 101 = 3, so 11 comes first. A random mix would repeat or skip goods from one page
    // to the next.
    return cards(
      call,
      rows.sort((a, b) => alike(b) - alike(a) || place(a) - place(b)),
    )
  },
  'POST goods/searchHomeGoodsList': ({ world, data }) =>
    ids(data.goodsIds)
      .flatMap((id) => goodsOf(world, id) ?? [])
      .map((goods) => goodsCard(world, goods)),
  'GET goods/searchWords/list': ({ world, data }) => {
    // An empty or blank keyword yields no suggestions, although every word would contain it.
    const keyWord = String(data.keyWord ?? '').trim()
    // Category names stand first and so take the ten places before goods names, of which only the
    // part before the first space is used.
    const words = [
      ...world.categories.filter((row) => row.grade === 3).map((row) => row.categoryName),
      ...onSale(world).map((goods) => goods.goodsName.split(' ')[0]),
    ]
    // Duplicates go before the limit, so they use up no places, and the costly count of matching
    // goods runs only for the words that remain.
    return [...new Set(words)]
      .filter((word) => keyWord && word.includes(keyWord))
      .slice(0, 10)
      .map((wordsContent) => ({
        wordsContent,
        searchGoodsNum: onSale(world).filter((goods) => matches(world, goods, wordsContent)).length,
      }))
  },
  'GET goods/goodsBrandList': (call) => paged(call, [{ brandInitial: 'X', goodsBrandInfoList: brands(call) }]),

  'GET goods/details2': (call) => {
    const { goods, product } = wanted(call)
    return goodsDetail(call.world, goods, product, call.guest(), call.data.unionStoreId)
  },
  'GET goods/productInfo': (call) => {
    const { world, data } = call
    const goods = goodsOf(world, data.goodsId) ?? refuse(255, '商品不存在或已下架')
    const values = ids(data.specValueIds)
    // Chosen values fit in any order: 31 and 12 find the product with 12 and 31. The equal length
    // matters, since a product with 12 alone would otherwise fit as well.
    const product =
      goods.products.find(
        (one) =>
          one.specValueIds.length === values.length && one.specValueIds.every((id) => values.includes(String(id))),
      ) ?? refuse(255, '该规格暂时无法购买')
    // Without a start date this is not an object with fields, and spreading it below adds nothing.
    // With one, the price of the stay is divided by 100, so 12800 becomes 128, and replaces the
    // record's price because it is spread last.
    const stay = data.useDateStart && {
      productPrice: stayPrice(goods, product, data.useDateStart, data.useDateEnd) / 100,
      marketPrice: null,
    }
    return {
      defaultProduct: { ...productRecord(world, goods, product), ...stay },
      specs: specsFor(goods, product),
      deliverInfo: goods.isVirtualGoods === 1 ? { expressFee: freightTo(world, goods) } : null,
      shareLink: `/standard/product/detail?productId=${product.productId}&goodsId=${goods.goodsId}`,
      ...periodsOf(goods, product, data),
    }
  },
  'GET goods/activityList': (call) => {
    const { fullDiscounts } = storeOf(call.world, wanted(call).goods.storeId)!
    return fullDiscounts.length ? [{ promotionName: '满减', descriptionList: fullDiscounts.map(fullDiscountText) }] : []
  },
  'GET goods/calculateExpress': (call) => freightTo(call.world, wanted(call).goods, call.data.cityCode),
  'GET goods/comment': (call) => reviewSummary(call, wanted(call).goods.goodsId),
  'GET goods/share/getPostersParam': (call) => {
    // `paramId` is a product id here. The new `data` replaces the call's own, so `wanted` sees no
    // other field.
    const { goods, product } = wanted({ ...call, data: { productId: call.data.paramId } })
    return { productId: product.productId, goodsId: goods.goodsId, isVirtualGoods: goods.isVirtualGoods }
  },
  'GET goods/share/getGoodsPayChannel': () => ({ payChannelType: 0 }),

  'GET goods/rankList': ({ world, data }) => ranksOf(world, Number(data.goodsId)),
  'GET goods/rank/categoryList': (call) =>
    whole(
      call,
      firstLevel(call).filter((row) => rankings(call.world).some((rank) => rank.categoryId === row.categoryId)),
    ),
  'GET goods/rank/list': (call) => {
    // `typeList` comes from all rankings of the category and only `rows` is narrowed by type, so
    // the other types stay on offer after one is chosen.
    const own = rankings(call.world).filter((rank) => sameId(rank.categoryId, call.data.categoryId))
    const rows = own.filter((rank) => !call.data.typeId || sameId(rank.typeId, call.data.typeId))
    const { list, pagination } = paged(
      call,
      rows.map((rank) => rankCard(call, rank)),
    )
    return { typeList: own.map(({ typeId, typeName }) => ({ typeId, typeName })), rankList: list, pagination }
  },
  'GET goods/rank/detail': (call) =>
    rankCard(
      call,
      rankings(call.world).find((rank) => sameId(rank.rankId, call.data.rankId)) ?? refuse(255, '榜单不存在'),
    ),
  'GET goods/rank/moreRankRecommend': (call) =>
    rankings(call.world)
      .filter((rank) => !sameId(rank.rankId, call.data.rankId))
      .slice(0, 4)
      .map((rank) => rankCard(call, rank)),
} satisfies Routes
