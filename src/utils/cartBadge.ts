import { tabBar } from '@/platform/page'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { guestLines } from './guestCart'
import { isOk, isRequestFailure, request } from './request'

interface Options {
  /** false: the caller shows the count itself, and the badge of the cart tab does not change. */
  onTab?: boolean
  /** While it returns true, no number is written on the cart tab. */
  muted?: () => boolean
  /** Hides the message of a refusal. */
  quiet?: boolean
  /** The cart to count; the ordinary one by default. */
  cart?: { cartType: number; storeId?: number | string }
}

/** Counts a guest's cart lines, not the pieces in them. */
const getNoLoginCartNum = () => guestLines().length

let asked = 0

/** Counts the lines in the cart and writes the number on the cart tab. Returns undefined if the request failed. */
export async function getCartNum({ onTab = true, muted = () => false, quiet = false, cart }: Options = {}) {
  const own = onTab ? ++asked : 0
  let count = 0
  if (session.token) {
    const answer = await request<number>({ url: 'v3/business/front/cart/cartNum', data: cart }).catch((error) => {
      if (!isRequestFailure(error)) throw error
    })
    if (!answer) return undefined
    if (!isOk(answer)) return void (quiet || toast(answer.msg ?? ''))
    count = Number(answer.data) || 0
  } else count = getNoLoginCartNum()

  // A newer count was requested meanwhile, so this one is not written.
  if (!onTab || own !== asked) return count
  if (count <= 0) {
    tabBar.setBadge(tabBar.CART_TAB, '')
    tabBar.setRedDot(tabBar.CART_TAB, false)
  } else if (!muted()) tabBar.setBadge(tabBar.CART_TAB, count)
  return count
}
