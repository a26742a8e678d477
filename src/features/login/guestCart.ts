import { cartAdd, cartCartList } from '@/api/business/front/cart'
import { storage } from '@/platform/storage'
import { dropGuestCart, guestLines, readGuestCart, type GuestLine } from '@/utils/guestCart'
import { accepted, dataOf, isOutcomeUnknown } from '@/utils/request'

/** A login that got no answer may have taken the cart along. */
const IN_DOUBT = 'cart_list_sent'
const ORDINARY_CART = 1

const fullLine = ({ goodsId, productId, buyNum, productPrice }: GuestLine) => ({
  goodsId,
  productId,
  buyNum,
  productPrice,
  checked: 1,
})
export const shortLine = ({ productId, buyNum }: GuestLine) => ({ productId, buyNum })

const chosenLines = () => guestLines().filter(({ isChecked }) => Number(isChecked) === 1)

/** The chosen lines of the guest's cart, as a login takes them along; nothing when there is no such cart, or it has gone out. */
export function guestCartInfo(write: (line: GuestLine) => object = fullLine): string | undefined {
  if (!readGuestCart() || storage.get(IN_DOUBT)) return
  return JSON.stringify(chosenLines().map(write))
}

export function loginFailed(failure: unknown): never {
  if (readGuestCart() && isOutcomeUnknown(failure)) storage.set(IN_DOUBT, true)
  throw failure
}

/** The member has the guest's cart now; after a login without an answer only what is missing is added. */
export async function endGuestCart() {
  if (storage.get(IN_DOUBT)) {
    const { storeCartGroupList } = await dataOf(cartCartList({ cartType: ORDINARY_CART }))
    const held = storeCartGroupList.flatMap((shop) => shop.promotionCartGroupList).flatMap(({ cartList }) => cartList)
    for (const { productId, buyNum } of chosenLines()) {
      const own = held.find((line) => String(line.productId) === String(productId))
      const number = buyNum - (own?.buyNum ?? 0)
      if (number > 0) await accepted(cartAdd({ productId, number }))
    }
    storage.remove(IN_DOUBT)
  }
  dropGuestCart()
}
