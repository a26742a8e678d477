import { shallowRef } from 'vue'
import type { CartRecord } from '@/api/business/front/cart'
import { storage } from '@/platform/storage'
import { calcTotal, emptyCart, withChoices, withoutLines } from './rules'

const KEY = 'cart_list'

function read(): CartRecord {
  const stored = storage.get<CartRecord>(KEY)
  return stored?.storeCartGroupList?.length ? calcTotal({ ...emptyCart, ...stored }) : emptyCart
}

/** What a visitor has put into the cart; it lives on the phone. */
export function guestCart() {
  const shown = shallowRef(emptyCart)

  function keep(cart: CartRecord) {
    shown.value = cart
    storage.set(KEY, cart.storeCartGroupList.length ? cart : undefined)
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
