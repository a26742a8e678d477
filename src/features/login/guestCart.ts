import { cartAdd, cartCartList, cartCheckedCarts, type CartLine } from '@/api/business/front/cart'
import { storage } from '@/platform/storage'
import { getCartNum } from '@/utils/cartBadge'
import { dropGuestCart, guestLines, readGuestCart, type GuestLine } from '@/utils/guestCart'
import { sameId } from '@/utils/ids'
import { memberNote } from '@/utils/memberNotes'
import {
  accepted,
  dataOf,
  isOutcomeUnknown,
  isRefusal,
  isTransient,
  ofSameMember,
  Refusal,
  sayNothing,
} from '@/utils/request'

/** A login that got no clear answer may have taken the cart along, or failed because of it. */
const IN_DOUBT = 'cart_list_sent'
/** How many logins the backend has clearly refused since the last successful one. None of them took the cart along. */
const REFUSALS = 'cart_list_refusals'
const ORDINARY_CART = 1

const fullLine = ({ goodsId, productId, buyNum, productPrice }: GuestLine) => ({
  goodsId,
  productId,
  buyNum,
  productPrice,
  checked: 1,
})
export const shortLine = ({ productId, buyNum }: GuestLine) => ({ productId, buyNum })

const refusals = () => storage.get<number>(REFUSALS) ?? 0
/** The first refusal may be about a mistyped code. The second may be about the goods, so the next login omits the cart. */
const isLeftOut = () => !!storage.get(IN_DOUBT) || refusals() > 1

const isChosen = ({ isChecked }: GuestLine) => Number(isChecked) === 1

/** The chosen lines of the guest's cart, as a login takes them along; nothing when there is no such cart, or it has gone out. */
export function guestCartInfo(write: (line: GuestLine) => object = fullLine): string | undefined {
  if (!readGuestCart() || isLeftOut()) return
  return JSON.stringify(guestLines().filter(isChosen).map(write))
}

export function loginFailed(failure: unknown): never {
  if (readGuestCart() && isTransient(failure)) storage.set(IN_DOUBT, true)
  if (readGuestCart() && isRefusal(failure)) storage.set(REFUSALS, refusals() + 1)
  throw failure
}

/** For a login that cannot take the guest's cart along. */
export const leaveCartBehind = () => void (readGuestCart() && storage.set(IN_DOUBT, true))

/**
 * What can no longer be bought does not keep the other lines from the cart. Answers whether that is unclear: a backend
 * stumbles over such goods, or is in trouble.
 */
function leaveOut(failure: unknown) {
  if (!(failure instanceof Refusal) || isOutcomeUnknown(failure)) throw failure
  return isTransient(failure)
}

/** Then it is not the backend that is in trouble, but these goods. */
const MOST_TRIES = 5

/**
 * What the login has not taken along; `isInDoubt` once some of it may be in the cart all the same. So many `tries` have
 * met a backend in trouble.
 */
const linesLeft = () => memberNote<{ lines: GuestLine[]; isInDoubt: boolean; tries?: number }>('cart_list_left')

async function heldLines() {
  const cart = await ofSameMember(dataOf(cartCartList({ cartType: ORDINARY_CART }), null))
  const shops = cart?.storeCartGroupList ?? []
  return shops.flatMap((shop) => shop.promotionCartGroupList).flatMap(({ cartList }) => cartList)
}

/** How many of these goods such a cart lacks. */
const lackIn = (held: CartLine[], { productId, buyNum }: GuestLine) =>
  buyNum - (held.find((one) => sameId(one.productId, productId))?.buyNum ?? 0)

async function untick(held: CartLine[], lines: GuestLine[]) {
  const ticked = held.filter(
    ({ productId, isChecked }) => Number(isChecked) && lines.some((line) => sameId(line.productId, productId)),
  )
  const cartIds = ticked.map(({ cartId }) => cartId).join()
  if (cartIds) await accepted(cartCheckedCarts({ cartType: ORDINARY_CART, cartIds, checked: 0 })).catch(leaveOut)
}

async function fill() {
  const left = linesLeft()
  const kept = left.get()
  if (!kept) return
  const { lines, isInDoubt, tries = 0 } = kept
  const before = isInDoubt ? await heldLines() : []
  const keep = () => left.set({ ...kept, isInDoubt: true })
  keep()
  for (const line of lines) {
    const number = lackIn(before, line)
    if (number > 0) {
      const adding = accepted(cartAdd({ productId: line.productId, number }))
      if (await ofSameMember(adding.then(() => false, leaveOut))) continue
    }
    // Once it is in the cart, the member may take less of it, or none.
    line.buyNum = 0
    keep()
  }
  // What a backend in trouble has taken all the same is the member's from now on, too.
  const held = lines.some((line) => line.buyNum || !isChosen(line)) ? await heldLines() : []
  const missing = lines.filter((line) => lackIn(held, line) > 0)
  await untick(
    held,
    lines.filter((line) => !isChosen(line) && !missing.includes(line)),
  )
  left.set(missing.length && tries < MOST_TRIES ? { lines: missing, isInDoubt: true, tries: tries + 1 } : undefined)
  void getCartNum({ quiet: true })
}

const PATIENCE_MS = 10_000
let filling: Promise<void> | undefined

/**
 * A cart that opens waits for this, within reason; `late` runs when it ends after that. What finds no way now is tried
 * again with the next cart.
 */
export async function fillCart(late = () => {}) {
  if (!linesLeft().get()) return
  // At once again: what is added but not unticked yet could be ordered.
  const work = (filling ??= fill()
    .catch(fill)
    .catch(sayNothing)
    .finally(() => (filling = undefined)))
  const patience = new Promise<true>((resolve) => setTimeout(() => resolve(true), PATIENCE_MS))
  if (await Promise.race([work, patience])) void work.then(late)
}

/** The member has the guest's cart now; what he had unticked follows, and after a login without an answer the rest. */
export function endGuestCart() {
  const isInDoubt = !!storage.get(IN_DOUBT)
  const wasLeftOut = isLeftOut()
  const lines = guestLines().filter((line) => wasLeftOut || !isChosen(line))
  const left = linesLeft()
  const before = left.get()
  if (lines.length)
    left.set({ lines: [...(before?.lines ?? []), ...lines], isInDoubt: isInDoubt || !!before?.isInDoubt })
  storage.remove(IN_DOUBT)
  storage.remove(REFUSALS)
  dropGuestCart()
  void fillCart()
}
