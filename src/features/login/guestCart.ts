import { cartAdd, cartCartList } from '@/api/business/front/cart'
import { storage } from '@/platform/storage'
import { dropGuestCart, guestLines, readGuestCart, type GuestLine } from '@/utils/guestCart'
import { sameId } from '@/utils/ids'
import { accepted, dataOf, isOutcomeUnknown, isRefusal } from '@/utils/request'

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

/** For a login that cannot take the guest's cart along. */
export const leaveCartBehind = () => void (readGuestCart() && storage.set(IN_DOUBT, true))

/** What can no longer be bought does not keep the other lines from the cart. */
function leaveOut(failure: unknown) {
  if (!isRefusal(failure)) throw failure
}

/** The member has the guest's cart now; after a login without an answer only what is missing is added. */
export async function endGuestCart() {
  if (storage.get(IN_DOUBT)) {
    const cart = await dataOf(cartCartList({ cartType: ORDINARY_CART }), null)
    const shops = cart?.storeCartGroupList ?? []
    const held = shops.flatMap((shop) => shop.promotionCartGroupList).flatMap(({ cartList }) => cartList)
    for (const { productId, buyNum } of chosenLines()) {
      const number = buyNum - (held.find((line) => sameId(line.productId, productId))?.buyNum ?? 0)
      if (number > 0) await accepted(cartAdd({ productId, number })).catch(leaveOut)
    }
    storage.remove(IN_DOUBT)
  }
  dropGuestCart()
}
