/*
 * Answers the requests of regional activities: which goods, shops and areas belong to one, on what
 * terms a product is sold, and whether a purchase is within them. The lists all start from
 * `goodsRows`, which narrows the running prices of the requested activity to goods on sale in the
 * requested area; shops are derived from those rows, and areas from the shops plus the activity's
 * own extra areas. Product terms and the purchase check start instead from a single price, found
 * by its promotion id.
 */
import { refuse, sameId, type Ask, type Call } from '../../core'
import type { World } from '../../world'
import { boughtIn } from '../checkout/checkout'
import { productOf, storeOf } from '../goods/find'
import { activityOf, isRunning, specsFor, takesPart } from '../goods/goods'
import type { Goods, Product } from '../goods/records'
import { goodsIn, limitIn, stockIn } from '../promotion/promotions'
import type { UsualPrice } from '../promotion/records'
import { areasAt, isWithin, LEVEL_KEYS, pathTo, placeOf, storeTile } from './places'

const [USUAL, SECKILL] = [106, 104]

export const usualOf = ({ world, data }: Ask) =>
  world.usualActivities.find((one) => sameId(one.usualId, data.usualId)) ?? refuse(255, '活动不存在或已结束')

/**
 * Tests for the key, not the type: activities of type 106 without a `usualId`, such as the seeded
 * daily specials, stay out.
 */
export const usualPricesOf = ({ activities }: World) => activities.filter((one): one is UsualPrice => 'usualId' in one)

/**
 * Finds prices that have not started or are already over, too. Callers that depend on the time
 * must check `isRunning` themselves, as `inUsual` does.
 */
export const namedPrice = ({ world, data }: Ask) =>
  usualPricesOf(world).find((one) => sameId(one.promotionId, data.promotionId)) ?? refuse(255, '活动不存在或已结束')

/**
 * Turns a score into a percentage: 4.8 becomes 96.
 */
const percentOf = (score: number) => Math.round(score * 20)

/** Returns the activity's goods from shops in the requested area. */
export function goodsRows(ask: Ask) {
  const { world, data } = ask
  const { usualId } = usualOf(ask)
  const running = usualPricesOf(world).filter((one) => one.usualId === usualId && isRunning(one))
  // `goodsIn` yields one product per goods, so a goods has one row for each running price it takes
  // part in, not one per specification.
  return running.flatMap((one) =>
    goodsIn(world, one).flatMap(({ goods, product: { productId, productPrice } }) => {
      const { goodsId, goodsName, mainImage, isVirtualGoods, storeId } = goods
      const store = storeOf(world, storeId)!
      if (goods.state !== 3 || !isWithin(placeOf(store), data)) return []
      return {
        ...{ goodsId, goodsName, mainImage, isVirtualGoods, productId, productPrice, storeId },
        promotionId: one.promotionId,
        promotionType: USUAL,
        usualPrice: one.prices[productId],
        saleCountNum: goods.sales,
        commentScore: percentOf(store.descriptionScore),
        storeName: store.storeName,
      }
    }),
  )
}

/**
 * The set keeps the order of first appearance, so unsorted shops follow the order of the goods
 * rows. A shop without a matching row is left out.
 */
export const shopsOf = (ask: Ask) =>
  [...new Set(goodsRows(ask).map(({ storeId }) => storeId))].map((storeId) => storeOf(ask.world, storeId)!)

export function areasBelow(ask: Ask) {
  // The extra areas are added as paths, so an area can be offered even if no shop there has goods
  // in the activity.
  const all = [...shopsOf(ask).map(placeOf), ...usualOf(ask).moreAreas.map(pathTo)]
  // Depth of the deepest level with a code in the request, 0 if there is none. If only the first
  // key is filled, this is 1 and the areas of level 2 are returned.
  const chosen = LEVEL_KEYS.map((key) => !!ask.data[`${key}Code`]).lastIndexOf(true) + 1
  const within = all.filter((path) => isWithin(path, ask.data))
  return areasAt(within, chosen + 1).map((area) => ({
    usualRegionCode: area.regionCode,
    usualRegionName: area.regionName,
  }))
}

export function searchGoods(ask: Ask) {
  const { keyword = '', sort, sortType } = ask.data
  const rows = goodsRows(ask).filter(({ goodsName }) => goodsName.includes(keyword))
  // Any other `sort` keeps the order of `goodsRows`.
  if (Number(sort) === 2) rows.sort((a, b) => b.saleCountNum - a.saleCountNum)
  if (Number(sort) === 3) rows.sort((a, b) => (a.usualPrice - b.usualPrice) * (sortType === 'DESC' ? -1 : 1))
  // An empty keyword must skip this, since splitting by it would put a tag between all characters.
  // The rows are fresh objects, so the names in the world stay unchanged.
  if (keyword)
    for (const row of rows) row.goodsName = row.goodsName.split(keyword).join(`<font color='red'>${keyword}</font>`)
  return rows
}

export function searchShops(call: Call) {
  const { keyword = '', sort } = call.data
  // The keyword is matched against shop names only, so a shop that is found lists all its goods
  // from the activity.
  const goods = goodsRows(call)
  const shops = shopsOf(call).filter(({ storeName }) => storeName.includes(keyword))
  if (Number(sort) === 2) shops.sort((a, b) => b.orderFinishedCount - a.orderFinishedCount)
  if (Number(sort) === 3) shops.sort((a, b) => b.descriptionScore - a.descriptionScore)
  return shops.map((store) => ({
    ...storeTile(call, store),
    commentScore: percentOf(store.descriptionScore),
    followNumber: store.followNumber,
    goodsListVOList: goods.filter(({ storeId }) => storeId === store.storeId),
  }))
}

/** Returns a product's terms in the activity, and the specifications. Values that take no part are disabled. */
export function inUsual(ask: Ask, goods: Goods, product: Product) {
  const usual = namedPrice(ask)
  if (!takesPart(usual, product)) refuse(255, '该规格未参加活动')
  // The product may also be in a seckill. While that runs, the terms carry its type instead of
  // 106, but `usualPrice` still comes from the regional price.
  const own = activityOf(ask.world, goods.goodsId, product)
  const specs = specsFor(goods, product).map((spec, at) => ({
    ...spec,
    specValueList: spec.specValueList.map((value) => {
      // Swaps this one value into the current combination: for a product with 11 and 21, the value
      // 22 at place 1 gives "11,22". It stays enabled only if a product with exactly these ids
      // takes part. This relies on `specValueIds` having the order of the specifications.
      const ids = product.specValueIds.map((id, place) => (place === at ? value.specValueId : id)).join()
      const isOffered = goods.products.some((one) => one.specValueIds.join() === ids && takesPart(usual, one))
      return isOffered ? value : { ...value, checkState: '3' }
    }),
  }))
  // Outside its time the price falls back to the normal one. The stock is the smaller of both, and
  // without a stock of the activity `Infinity` leaves the product's own.
  const terms = {
    usualPrice: isRunning(usual) ? usual.prices[product.productId] : product.productPrice,
    promotionType: own?.promotionType === SECKILL && isRunning(own) ? SECKILL : USUAL,
    productStock: Math.min(product.productStock, stockIn(usual, product.productId)),
  }
  return { specs, terms }
}

/**
 * Returns the reason against a purchase, or an empty string if there is none. An unknown activity
 * or product is refused directly instead.
 */
export function refusalOfPurchase(call: Call) {
  const { world, data } = call
  const member = call.member()
  const usual = namedPrice(call)
  const { productId } = productOf(world, data.productId)?.product ?? refuse(255, '商品不存在或已下架')
  const limit = limitIn(usual, productId)
  // Earlier purchases in this activity count too: with a limit of 5 and 3 bought, 2 more pass and
  // 3 do not. A limit of 0 skips the check.
  if (limit && Number(data.buyNum) + boughtIn(world, member, usual.promotionId) > limit)
    return `该活动商品每人限购${limit}件`
  return Number(data.buyNum) > stockIn(usual, productId) ? '活动库存不足' : ''
}
