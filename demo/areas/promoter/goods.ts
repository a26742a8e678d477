import { appLink } from '../../codes'
import { cents, sameId, type Call } from '../../core'
import type { World } from '../../world'
import { goodsOf } from '../goods/find'
import { activityOf, defaultProduct, isOver, pageOf, priceNow } from '../goods/goods'
import type { Goods, Product } from '../goods/records'
import { promoterOf } from './promoters'
import type { SpreaderGoods } from './records'

/** Activities that apply only if the link names them: special prices (106) and the cashback queue (602). */
const NAMED = [106, 602]

export const promotedOf = (world: World, spreaderGoodsId: unknown) =>
  world.spreaderGoods.find((one) => sameId(one.spreaderGoodsId, spreaderGoodsId))

/** Returns the goods in the promoter zone that are for sale. */
export const offered = (world: World) => world.spreaderGoods.filter((one) => goodsOf(world, one.goodsId)?.state === 3)

/** Makes a record whose commission is `part` of each product's price. The caller adds it to `spreaderGoods`. */
export function promote(world: World, goods: Goods, more: Partial<SpreaderGoods> & { labelId: number }, part = 0.1) {
  const products = goods.products.map(({ productId, productPrice }) => ({
    productId,
    commission: Math.max(0.1, Number((productPrice * part).toFixed(1))),
    firstRatio: 80,
    secondRatio: 20,
  }))
  const { goodsId, storeId, createTime } = goods
  const activity = { promotionType: 0, promotionId: 0 }
  return { spreaderGoodsId: world.newId(), storeId, goodsId, ...activity, products, createTime, ...more }
}

/** Returns one piece's commission in yuan, for the buyer's promoter and for the promoter above. */
export function sharesOf(promoted: SpreaderGoods, productId: number) {
  const { commission = 0, firstRatio = 0 } = promoted.products.find((one) => one.productId === productId) ?? {}
  const first = Math.round((cents(commission) * firstRatio) / 100)
  return { first: first / 100, second: (cents(commission) - first) / 100 }
}

/** Returns the activity with which the shop offered the goods to promoters. If it is over, returns the current one. */
function activityNow(world: World, { promotionId, goodsId }: SpreaderGoods) {
  const own = world.activities.find((one) => one.promotionId === promotionId && !isOver(one))
  const { promotionId: id = 0, promotionType = 0 } = own ?? activityOf(world, goodsId) ?? {}
  return { promotionId: id, promotionType }
}

export function promotedRow({ world, guest }: Pick<Call, 'world' | 'guest'>, promoted: SpreaderGoods) {
  const goods = goodsOf(world, promoted.goodsId)!
  const product = defaultProduct(goods)
  const activity = activityNow(world, promoted)
  const { spreaderGoodsId } = promoted
  return {
    spreaderGoodsId,
    productId: product.productId,
    goodsName: goods.goodsName,
    goodsBrief: goods.goodsBrief,
    goodsImage: goods.mainImage,
    productPrice: priceNow(world, product, activity.promotionId),
    ...activity,
    commission: sharesOf(promoted, product.productId).first,
    sales: goods.sales,
    isJoinStore: !!promoterOf(world, guest()?.memberId)?.spreaderGoodsIds.includes(spreaderGoodsId),
  }
}

/** Returns a link to the product's page. If the caller is a promoter, the link contains their id. */
export function promotedLink(
  call: Pick<Call, 'world' | 'guest' | 'headers'>,
  promoted: SpreaderGoods,
  product: Product,
) {
  const { promotionId, promotionType } = activityNow(call.world, promoted)
  const promoter = promoterOf(call.world, call.guest()?.memberId)
  const activity = NAMED.includes(promotionType) ? `&promotionId=${promotionId}&promotionType=${promotionType}` : ''
  return appLink(call, pageOf(product) + activity + (promoter ? `&u=${promoter.memberId}` : ''))
}

/** Adds commission and share link to the response if the request names a promoted goods. */
export function forPromoter<Answer extends { defaultProduct: object }>(call: Call, product: Product, answer: Answer) {
  const promoted = promotedOf(call.world, call.data.spreaderGoodsId)
  if (promoted?.goodsId !== product.goodsId) return answer
  const activity = activityNow(call.world, promoted)
  return {
    ...answer,
    shareLink: promotedLink(call, promoted, product),
    defaultProduct: {
      ...answer.defaultProduct,
      ...(activity.promotionType === 602 && activity),
      commission: sharesOf(promoted, product.productId).first,
    },
  }
}
