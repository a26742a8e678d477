/*
 * Keeps the carts of all members in one list, `world.carts`, and turns a member's part of it into
 * the record the app shows. Stored lines hold ids, a count, a tick and the buyer's promotion
 * choice; price, promotion and validity are worked out anew on each read through `toLine` and
 * `ordinaryOffer`. Amounts are calculated in cents and become yuan only in the answers. Functions
 * that change lines first narrow the list to the member's own, so ids from another member's cart
 * match nothing.
 */
import { cents, ids, refuse, sameId, yuan, type Ask, type Call } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { FULL_REDUCTION, type Line } from '../checkout/pricing'
import { isClaimable } from '../coupon/coupons'
import { productOf, storeOf } from '../goods/find'
import { activityOf, isRunning } from '../goods/goods'
import type { Goods, Product } from '../goods/records'
import { fullDiscountsOf, levelTexts } from '../promotion/fullDiscounts'
import { limitIn, stockIn } from '../promotion/promotions'
import type { CartLine } from './records'

const NORMAL = 1
/** `promotionType` of a line that the buyer has excluded from the shop's full reduction (满减). */
const OPTED_OUT = -1

/**
 * Members with `isVirtually` set pass every stock check, whatever the product's stock.
 */
export const stockFor = (member: Member, product: Product) => (member.isVirtually ? Infinity : product.productStock)

/** Returns price and promotion: a running seckill within its limit and stock, else the shop's full reduction. */
export function ordinaryOffer(world: World, goods: Goods, product: Product, number: number, optedOut = false) {
  const { productId } = product
  const activity = activityOf(world, goods.goodsId, product)
  // A limit of 0 or none counts as unlimited, so only the stock bounds it then. With limit 2 and
  // stock 5, `most` is 2, and an order of 3 gets the ordinary price for all three pieces.
  const most = Math.min(limitIn(activity, productId) || Infinity, stockIn(activity, productId))
  if (activity?.promotionType === 104 && isRunning(activity) && number <= most) {
    return { price: cents(activity.prices[productId]), promotionType: 104, promotionId: activity.promotionId }
  }
  // The price stays the full one here; only the type and the shop's id mark the line for the
  // reduction.
  const reduces = !optedOut && fullDiscountsOf(world, goods).length > 0
  return {
    price: cents(product.productPrice),
    promotionType: reduces ? FULL_REDUCTION : 0,
    promotionId: reduces ? goods.storeId : 0,
  }
}

/** Returns a cart line as it would be ordered, or undefined if the goods are no longer for sale. */
export function toLine(world: World, { productId, buyNum, promotionType }: CartLine): Line | undefined {
  const found = productOf(world, productId)
  // Also catches a product that no longer exists, since `undefined` is not 3 either.
  if (found?.goods.state !== 3) return
  return {
    ...found,
    number: buyNum,
    ...ordinaryOffer(world, found.goods, found.product, buyNum, promotionType === OPTED_OUT),
  }
}

/** Returns the member's lines of a cart. For restaurant tables (type 3), `storeId` selects one restaurant. */
export function cartOf({ world, data }: Ask, member: Member, cartType = Number(data.cartType) || NORMAL) {
  const own = world.carts.filter((line) => line.memberId === member.memberId && line.cartType === cartType)
  return cartType === 3 && data.storeId ? own.filter((line) => sameId(line.storeId, data.storeId)) : own
}

/**
 * Keeps the order of the lines, not of the ids, and ignores ids that match nothing.
 */
const named = (lines: CartLine[], cartIds: unknown) =>
  lines.filter((line) => ids(cartIds).some((id) => sameId(id, line.cartId)))

function promotionsOf(world: World, goods: Goods) {
  // The buyer gets a choice only if the shop has a reduction for these goods; the second entry,
  // with type 0, is the way to decline it.
  const running = fullDiscountsOf(world, goods)
  if (!running.length) return []
  return [
    {
      goodsPromotionId: goods.storeId * 10 + 1,
      promotionId: goods.storeId,
      promotionType: FULL_REDUCTION,
      promotionDes: running.map((one) => levelTexts(world, one).join('，')).join('；'),
    },
    { goodsPromotionId: goods.storeId * 10, promotionId: 0, promotionType: 0, promotionDes: '不参加促销活动' },
  ]
}

function cartRow(world: World, member: Member, cart: CartLine, line: Line) {
  const store = storeOf(world, cart.storeId)!
  const { product, goods, promotionId, promotionType } = line
  return {
    cartId: cart.cartId,
    goodsId: goods.goodsId,
    productId: product.productId,
    goodsName: goods.goodsName,
    productImage: product.productImage,
    specValues: product.specValues,
    productPrice: line.price / 100,
    buyNum: cart.buyNum,
    productStock: product.productStock,
    productState: cart.buyNum > stockFor(member, product) ? 3 : 1,
    isChecked: cart.isChecked,
    storeId: store.storeId,
    storeName: store.storeName,
    unionStoreId: cart.unionStoreId || null,
    promotionId,
    promotionType,
    promotionList: promotionType === 104 ? [] : promotionsOf(world, goods),
  }
}
type CartRow = ReturnType<typeof cartRow>

/**
 * `every` is true for an empty list, so the length check keeps an empty cart from showing as fully
 * ticked.
 */
const allChecked = (rows: CartRow[]) => rows.length > 0 && rows.every((row) => row.isChecked)

/**
 * Needs at least one row, all of the same shop, because the shop and the union shop are read from
 * the first row.
 */
function storeGroup(world: World, rows: CartRow[]) {
  const store = storeOf(world, rows[0].storeId)!
  const union = rows[0].unionStoreId ? storeOf(world, rows[0].unionStoreId) : undefined
  // Rows under the full reduction form one group headed by the first row's text; seckill,
  // opted-out and plain rows form the other. Empty groups are removed at the end.
  const reduced = rows.filter((row) => row.promotionType === FULL_REDUCTION)
  const groups = [
    { promotionDes: reduced[0]?.promotionList[0].promotionDes ?? '', cartList: reduced },
    { promotionDes: '', cartList: rows.filter((row) => !reduced.includes(row)) },
  ]
  return {
    storeId: store.storeId,
    storeName: store.storeName,
    ...(union ? { unionStoreId: union.storeId, unionStoreName: union.storeName } : {}),
    checkedAll: allChecked(rows) ? 1 : 0,
    lackAll: rows.every((row) => row.productState === 3),
    hasCoupon: world.coupons.some(
      (coupon) => coupon.storeId === store.storeId && isClaimable(coupon) && coupon.receivedNum < coupon.publishNum,
    ),
    promotionCartGroupList: groups.filter((group) => group.cartList.length),
  }
}

/** Returns the whole cart. Lines without enough stock stay selected until the buyer or the app unticks them. */
export function cartRecord(call: Ask, member: Member) {
  const { world } = call
  const rows: CartRow[] = []
  const invalidList = []
  // New lines are appended to the list, so reversing shows the newest first.
  for (const cart of [...cartOf(call, member)].reverse()) {
    const line = toLine(world, cart)
    if (line) {
      rows.push(cartRow(world, member, cart, line))
      continue
    }
    // Reading the cart changes it here: goods taken off sale lose their tick, and stay unticked if
    // they come back on sale.
    cart.isChecked = 0
    const found = productOf(world, cart.productId)
    const { cartId, goodsId, productId, unionStoreId } = cart
    invalidList.push({
      cartId,
      goodsId,
      productId,
      unionStoreId: unionStoreId || null,
      goodsName: found?.goods.goodsName ?? '商品已删除',
      productImage: found?.product.productImage ?? '',
      specValues: found?.product.specValues ?? '',
    })
  }
  // A set keeps the order of first appearance, so the shop with the newest line comes first.
  const storeIds = [...new Set(rows.map((row) => row.storeId))]
  // The total covers ticked rows only and subtracts no full reduction. Two pieces at 12.50 and one
  // at 3.00 give 2 × 1250 + 300 = 2800 cents, or 28 yuan.
  const checked = rows.filter((row) => row.isChecked)
  return {
    storeCartGroupList: storeIds.map((id) =>
      storeGroup(
        world,
        rows.filter((row) => row.storeId === id),
      ),
    ),
    invalidList,
    checkedAll: allChecked(rows),
    totalAmount: yuan(checked.reduce((sum, row) => sum + cents(row.productPrice) * row.buyNum, 0)),
    totalCheck: checked.length,
  }
}

/** Adds pieces to the member's cart. If the cart already has the product, increases the number of its line. */
export function addToCart({ world, data, member }: Call) {
  const own = member()
  const found = productOf(world, data.productId)
  if (!found || found.goods.state !== 3) refuse(255, '商品不存在或已下架')
  const { goods, product } = found
  const cartType = Number(data.cartType) || NORMAL
  if (goods.isVirtualGoods !== 1) refuse(255, '该商品不能加入购物车，请直接购买')
  // Counts are rounded down and never fall below 1: 2.7 becomes 2, while -4, 0 and unreadable text
  // become 1.
  const number = Math.max(1, Math.floor(Number(data.number)) || 1)
  const line = cartOf({ world, data }, own, cartType).find((one) => one.productId === product.productId)
  // Pieces already in the cart count too: with 3 there and a stock of 4, adding 2 is refused. The
  // check comes before any change, so a refusal leaves the cart as it was.
  if ((line?.buyNum ?? 0) + number > stockFor(own, product)) refuse(267, '库存不足')
  const source = data.businessKey
    ? { businessType: Number(data.businessType), businessKey: String(data.businessKey) }
    : {}
  if (line) {
    // The line keeps its promotion choice and gets ticked again; its business source is replaced
    // only if the call names a new one.
    line.buyNum += number
    Object.assign(line, source, { isChecked: 1 })
    return
  }
  const { goodsId, storeId } = goods
  const where = { goodsId, productId: product.productId, storeId, unionStoreId: Number(data.unionStoreId) || 0 }
  world.carts.push({
    cartId: world.newId(),
    memberId: own.memberId,
    cartType,
    ...where,
    ...source,
    buyNum: number,
    isChecked: 1,
    promotionId: 0,
    promotionType: 0,
  })
}

export function selectLines(call: Ask, member: Member) {
  const isChecked = Number(call.data.checked) ? 1 : 0
  for (const line of named(cartOf(call, member), call.data.cartIds)) line.isChecked = isChecked
}

export function changeCount(call: Ask, member: Member) {
  const { world, data } = call
  const [line] = named(cartOf(call, member), data.cartId)
  const found = line && productOf(world, line.productId)
  // Covers an unknown cart id as well, because `found` is then undefined.
  if (!found || found.goods.state !== 3) refuse(255, '商品已失效，请刷新购物车')
  // Replaces the count, unlike `addToCart`, so the new number alone is checked against the stock.
  const number = Math.max(1, Math.floor(Number(data.number)) || 1)
  if (number > stockFor(member, found.product)) refuse(255, `库存不足，最多可购买${found.product.productStock}件`)
  line.buyNum = number
}

/** Removes lines. Their ids are unique in all carts, so the call needs no cart type. */
export function removeLines({ world, data }: Ask, member: Member) {
  const gone = named(
    world.carts.filter((line) => line.memberId === member.memberId),
    data.cartIds,
  )
  // Builds a new list, so an array taken from `world.carts` earlier still holds the removed lines.
  world.carts = world.carts.filter((line) => !gone.includes(line))
  return gone
}

/** Removes lines whose goods are no longer for sale, and unticks lines without enough stock. */
export function emptyInvalid({ world, data }: Ask, member: Member) {
  const own = cartOf({ world, data }, member)
  const gone = own.filter((line) => !toLine(world, line))
  world.carts = world.carts.filter((line) => !gone.includes(line))
  for (const line of own) {
    // Looks the product up again because `own` still includes the lines just removed, whose
    // product may be gone.
    const product = productOf(world, line.productId)?.product
    if (product && line.buyNum > stockFor(member, product)) line.isChecked = 0
  }
}

export function changePromotion(call: Ask, member: Member) {
  const [line] = named(cartOf(call, member), call.data.cartId)
  if (!line) refuse(255, '商品已失效，请刷新购物车')
  // Stores only whether the buyer opted out. The type that applies is found on the next read, so
  // any nonzero choice is saved as 0.
  line.promotionType = Number(call.data.promotionType) ? 0 : OPTED_OUT
}
