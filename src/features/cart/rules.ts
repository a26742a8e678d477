import type { CartLine, CartRecord, CartShop } from '@/api/business/front/cart'
import { toCents, toYuan } from '@/utils/money'

const LACKING = 3
const BIG_PRICE_DIGITS = 5
const SHORT_PRICE_DIGITS = 4

export const emptyCart: CartRecord = {
  storeCartGroupList: [],
  invalidList: [],
  checkedAll: false,
  totalAmount: '0.00',
  totalCheck: 0,
}

/** Returns the id of a line. Lines of a guest's cart have no `cartId`. */
export const idOf = ({ cartId, productId }: CartLine) => String(cartId ?? productId)
export const linesOfShop = (shop: CartShop) => shop.promotionCartGroupList.flatMap((group) => group.cartList)
export const linesOf = (cart: CartRecord) => cart.storeCartGroupList.flatMap(linesOfShop)
export const isLacking = (line: CartLine) => Number(line.productState) === LACKING
export const isSelected = (line: CartLine) => Number(line.isChecked) === 1
export const selectedLines = (cart: CartRecord) => linesOf(cart).filter(isSelected)

const allSelected = (lines: CartLine[]) => {
  const live = lines.filter((line) => !isLacking(line))
  return live.length > 0 && live.every(isSelected)
}

/** Recalculates each `checkedAll`. The backend also counts lines that lack stock, which the buyer cannot tick. */
export const withMarks = (cart: CartRecord): CartRecord => ({
  ...cart,
  checkedAll: allSelected(linesOf(cart)),
  storeCartGroupList: cart.storeCartGroupList.map((shop) => ({ ...shop, checkedAll: allSelected(linesOfShop(shop)) })),
})

export function calcTotal(cart: CartRecord): CartRecord {
  const lines = selectedLines(cart)
  const cents = lines.reduce((sum, line) => sum + toCents(line.productPrice) * line.buyNum, 0)
  return { ...cart, checkedAll: allSelected(linesOf(cart)), totalAmount: toYuan(cents), totalCheck: lines.length }
}

/** Applies `change` to each entry; null removes the entry. Returns the same list if nothing changed. */
function changed<T>(list: T[], change: (entry: T) => T | null): T[] {
  const next = list.map(change)
  return next.every((entry, at) => entry === list[at]) ? list : next.filter((entry) => entry !== null)
}

/**
 * Applies `change` to each line; null removes the line. Unchanged lines and shops remain the same objects, so that
 * they are not drawn again.
 */
export function changeLines(cart: CartRecord, change: (line: CartLine) => CartLine | null): CartRecord {
  const shops = changed(cart.storeCartGroupList, (shop) => {
    const groups = changed(shop.promotionCartGroupList, (group) => {
      const cartList = changed(group.cartList, change)
      if (cartList === group.cartList) return group
      return cartList.length ? { ...group, cartList } : null
    })
    if (groups === shop.promotionCartGroupList) return shop
    const lines = groups.flatMap((group) => group.cartList)
    if (!lines.length) return null
    return { ...shop, promotionCartGroupList: groups, checkedAll: allSelected(lines), lackAll: lines.every(isLacking) }
  })
  return shops === cart.storeCartGroupList ? cart : calcTotal({ ...cart, storeCartGroupList: shops })
}

export const withoutLines = (cart: CartRecord, ids: string[]) =>
  changeLines(cart, (line) => (ids.includes(idOf(line)) ? null : line))

export function firstLines(cart: CartRecord, count: number) {
  let left = count
  return changeLines(cart, (line) => (left-- > 0 ? line : null))
}

/** The buyer's ticks and quantities, by line id. */
export interface Choices {
  ticks?: ReadonlyMap<string, number>
  counts?: ReadonlyMap<string, number>
}

/** Applies the buyer's choices to the cart. A line whose quantity was lowered to the stock can be bought at once. */
export const withChoices = (cart: CartRecord, { ticks, counts }: Choices) =>
  changeLines(cart, (line) => {
    const isChecked = ticks?.get(idOf(line)) ?? line.isChecked
    const buyNum = counts?.get(idOf(line)) ?? line.buyNum
    if (isChecked === line.isChecked && buyNum === line.buyNum) return line
    const isLowered = isLacking(line) && counts?.has(idOf(line)) && buyNum <= Number(line.productStock)
    return { ...line, isChecked, buyNum, productState: isLowered ? 1 : line.productState }
  })

export const withLackingUnticked = (cart: CartRecord) =>
  changeLines(cart, (line) => (isLacking(line) && line.isChecked ? { ...line, isChecked: 0 } : line))

/** Returns the cart for management mode (管理). Lines that lack stock are selected there until the buyer unticks them. */
export const managedCart = (cart: CartRecord, ticks: ReadonlyMap<string, number>) =>
  changeLines(cart, (line) => {
    const isChecked = ticks.get(idOf(line)) ?? (isLacking(line) ? 1 : line.isChecked)
    return isChecked === line.isChecked && !isLacking(line) ? line : { ...line, isChecked, productState: 1 }
  })

/** Returns `next`, but reuses all parts of `before` that are equal, so that they are not drawn again. */
export function takeOver<T>(before: unknown, next: T): T {
  if (!before || !next || typeof before !== 'object' || typeof next !== 'object') return next
  const old = before as Record<string, unknown>
  const fresh = next as Record<string, unknown>
  const keys = Object.keys(fresh)
  for (const key of keys) fresh[key] = takeOver(old[key], fresh[key])
  const same = keys.length === Object.keys(old).length && keys.every((key) => fresh[key] === old[key])
  return same ? (before as T) : next
}

/** Returns a typed quantity as a whole number: "2.5" is 2, "-3" is 3. */
export const countOf = (value: number | string) => parseInt(String(value).replace('-', ''), 10) || 1

const wholePart = (price: CartLine['productPrice']) => String(price).split('.')[0]
export const isBigPrice = (price: CartLine['productPrice']) => wholePart(price).length > BIG_PRICE_DIGITS
export const shortPrice = (price: CartLine['productPrice']) => `${wholePart(price).slice(0, SHORT_PRICE_DIGITS)}...`

/** Splits a promotion text. Every second piece is highlighted: text in angle brackets, and numbers like "x2". */
export const promotionPieces = (text: string) =>
  text.split(/(<.*?>|x\d)/).map((piece) => piece.replace(/^<(.*)>$/, '$1'))
export const plainPromotion = (text: string) => promotionPieces(text).join('')
