import { cartAdd, cartCartList, cartCheckedCarts, type CartLine } from '@/api/business/front/cart'
import { Cancelled } from '@/platform/shell'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'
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

/** Set if a login may have added the guest cart, or may have failed because of it. */
const IN_DOUBT = 'cart_list_sent'
/** Set if a login could not include the guest cart. */
const NOT_SENT = 'cart_list_not_sent'
/** Number of logins that the backend has refused since the last success. None of them has added the guest cart. */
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
/** Whether logins omit the guest cart. The first refusal may be about a mistyped code, the second about the goods. */
const isLeftOut = () => !!storage.get(IN_DOUBT) || !!storage.get(NOT_SENT) || refusals() > 1

const isChosen = ({ isChecked }: GuestLine) => Number(isChecked) === 1

/** Returns the ticked lines of the guest cart for a login, or undefined if the login should not include them. */
export function guestCartInfo(write: (line: GuestLine) => object = fullLine): string | undefined {
  if (!readGuestCart() || isLeftOut()) return
  return JSON.stringify(guestLines().filter(isChosen).map(write))
}

/** Call this for a login that may have added the guest cart. Missing goods are added afterwards. */
export const doubtGuestCart = () => void (readGuestCart() && storage.set(IN_DOUBT, true))

export function loginFailed(failure: unknown): never {
  if (isTransient(failure)) doubtGuestCart()
  if (readGuestCart() && isRefusal(failure)) storage.set(REFUSALS, refusals() + 1)
  throw failure
}

/** Call this for a login that cannot include the guest cart. Its goods are then added afterwards. */
export const leaveCartBehind = () => void (readGuestCart() && storage.set(NOT_SENT, true))

/**
 * Ignores refusals, so that unavailable goods do not stop the others. Returns true after a server error, which may come
 * from such goods or from a temporary fault.
 */
function leaveOut(failure: unknown) {
  if (!(failure instanceof Refusal) || isOutcomeUnknown(failure)) throw failure
  return isTransient(failure)
}

/** Number of retries after a server error. If all fail, the goods must be the cause and are left out. */
const MAX_TRIES = 5

/**
 * Lines of the guest cart that no login has added. With `isInDoubt`, some of them may be in the member's cart already.
 * `tries` counts the attempts that ended with a server error.
 */
const linesLeft = () => memberNote<{ lines: GuestLine[]; isInDoubt: boolean; tries?: number }>('cart_list_left')

/** The sellers' backend has no cart. The remaining lines are added when the cart opens on the buyer's side. */
function stopOnSellerSide() {
  if (session.isSeller) throw new Cancelled()
}

async function heldLines() {
  stopOnSellerSide()
  const cart = await ofSameMember(dataOf(cartCartList({ cartType: ORDINARY_CART }), null))
  const shops = cart?.storeCartGroupList ?? []
  return shops.flatMap((shop) => shop.promotionCartGroupList).flatMap(({ cartList }) => cartList)
}

/** Returns how many pieces of the line are missing in a cart. */
const lackIn = (held: CartLine[], { productId, buyNum }: GuestLine) =>
  buyNum - (held.find((one) => sameId(one.productId, productId))?.buyNum ?? 0)

async function untick(held: CartLine[], lines: GuestLine[]) {
  const ticked = held.filter(
    ({ productId, isChecked }) => Number(isChecked) && lines.some((line) => sameId(line.productId, productId)),
  )
  stopOnSellerSide()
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
      stopOnSellerSide()
      const adding = accepted(cartAdd({ productId: line.productId, number }))
      if (await ofSameMember(adding.then(() => false, leaveOut))) continue
    }
    // Never add this line again: the member may now reduce or remove it.
    line.buyNum = 0
    keep()
  }
  // Some lines may have been added despite a server error. Check which ones are really missing.
  const held = lines.some((line) => line.buyNum || !isChosen(line)) ? await heldLines() : []
  const missing = lines.filter((line) => lackIn(held, line) > 0)
  await untick(
    held,
    lines.filter((line) => !isChosen(line) && !missing.includes(line)),
  )
  left.set(missing.length && tries < MAX_TRIES ? { lines: missing, isInDoubt: true, tries: tries + 1 } : undefined)
  void getCartNum({ quiet: true })
}

const PATIENCE_MS = 10_000
let filling: Promise<void> | undefined

/**
 * Adds the rest of the guest cart to the member's cart. An opening cart waits for this, but at most 10 seconds. If it
 * takes longer, `late` runs at the end. Whatever fails is retried when the cart opens again.
 */
export async function fillCart(late = () => {}) {
  if (!linesLeft().get()) return
  // Retry at once: goods that were added but not yet unticked could be ordered by mistake.
  const work = (filling ??= fill()
    .catch(fill)
    .catch(sayNothing)
    .finally(() => (filling = undefined)))
  const patience = new Promise<true>((resolve) => setTimeout(() => resolve(true), PATIENCE_MS))
  if (await Promise.race([work, patience])) void work.then(late)
}

/** Removes the guest cart after a login. Goods that the login did not include are added to the member's cart. */
export function endGuestCart() {
  const isInDoubt = !!storage.get(IN_DOUBT)
  const wasLeftOut = isLeftOut()
  const lines = guestLines().filter((line) => wasLeftOut || !isChosen(line))
  const left = linesLeft()
  const before = left.get()
  if (lines.length)
    left.set({ lines: [...(before?.lines ?? []), ...lines], isInDoubt: isInDoubt || !!before?.isInDoubt })
  storage.remove(IN_DOUBT)
  storage.remove(NOT_SENT)
  storage.remove(REFUSALS)
  dropGuestCart()
  void fillCart()
}
