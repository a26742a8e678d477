import { storage } from '@/platform/storage'

interface Line {
  goodsId: number | string
  productId: number | string
  buyNum: number
  productPrice?: number | string
  isChecked: number
}

interface GuestCart {
  storeCartGroupList?: { promotionCartGroupList?: { cartList?: Line[] }[] }[]
}

const KEY = 'cart_list'

/** The chosen lines of the guest's cart, as a login takes them along; nothing when there is no such cart. */
export function guestCartInfo(write: (line: Line) => object = fullLine): string | undefined {
  const cart = storage.get<GuestCart>(KEY)
  if (!cart) return
  const groups = (cart.storeCartGroupList ?? []).flatMap((shop) => shop.promotionCartGroupList ?? [])
  const lines = groups.flatMap(({ cartList }) => cartList ?? [])
  return JSON.stringify(lines.filter(({ isChecked }) => Number(isChecked) === 1).map(write))
}

const fullLine = ({ goodsId, productId, buyNum, productPrice }: Line) => ({
  goodsId,
  productId,
  buyNum,
  productPrice,
  checked: 1,
})
export const shortLine = ({ productId, buyNum }: Line) => ({ productId, buyNum })

export const dropGuestCart = () => storage.remove(KEY)
