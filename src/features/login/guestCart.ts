import { guestLines, readGuestCart, type GuestLine } from '@/utils/guestCart'

const fullLine = ({ goodsId, productId, buyNum, productPrice }: GuestLine) => ({
  goodsId,
  productId,
  buyNum,
  productPrice,
  checked: 1,
})
export const shortLine = ({ productId, buyNum }: GuestLine) => ({ productId, buyNum })

/** The chosen lines of the guest's cart, as a login takes them along; nothing when there is no such cart. */
export function guestCartInfo(write: (line: GuestLine) => object = fullLine): string | undefined {
  if (!readGuestCart()) return
  const chosen = guestLines().filter(({ isChecked }) => Number(isChecked) === 1)
  return JSON.stringify(chosen.map(write))
}
