/*
 * Holds a guest's cart in a shallow ref and passes the result of each change to `keepGuestCart`.
 * Changes start from `shown`, not from storage, so `load` must run first: otherwise the empty cart
 * would be kept in place of the stored one.
 */
import { shallowRef } from 'vue'
import type { CartRecord } from '@/api/business/front/cart'
import { keepGuestCart, readGuestCart } from '@/utils/guestCart'
import { calcTotal, emptyCart, withChoices, withoutLines } from './rules'

function read(): CartRecord {
  const stored = readGuestCart<CartRecord>()
  // Spreading over `emptyCart` supplies fields that the stored cart lacks. Totals are recalculated
  // from the lines.
  return stored?.storeCartGroupList?.length ? calcTotal({ ...emptyCart, ...stored }) : emptyCart
}

/** Returns the guest's cart, which is stored on the phone. */
export function guestCart() {
  const shown = shallowRef(emptyCart)

  function keep(cart: CartRecord) {
    shown.value = cart
    keepGuestCart(cart)
  }

  return {
    shown,
    load: () => void (shown.value = read()),
    select: (ids: string[], checked: number) =>
      keep(withChoices(shown.value, { ticks: new Map(ids.map((id) => [id, checked])) })),
    count: (id: string, number: number) => keep(withChoices(shown.value, { counts: new Map([[id, number]]) })),
    remove: (ids: string[]) => keep(withoutLines(shown.value, ids)),
  }
}
