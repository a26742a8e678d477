import { tabBar } from '@/platform/page'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { guestLines } from './guestCart'
import { isOk, isRequestFailure, request } from './request'

interface Options {
  /** false: the caller shows the count itself, the cart's tab keeps its badge. */
  onTab?: boolean
  /** While it holds, no number is written on the tab. */
  muted?: () => boolean
  /** A refusal is not told. */
  quiet?: boolean
  /** Which cart is counted; the ordinary one if none is named. */
  cart?: { cartType: number; storeId?: number | string }
}

/** A visitor's lines count once each, however many pieces they hold. */
const getNoLoginCartNum = () => guestLines().length

let asked = 0

/** Reads how many lines the cart holds and writes it on the cart's tab. Answers undefined when the backend did not say. */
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

  // An answer that a newer count has overtaken writes nothing.
  if (!onTab || own !== asked) return count
  if (count <= 0) {
    tabBar.setBadge(tabBar.CART_TAB, '')
    tabBar.setRedDot(tabBar.CART_TAB, false)
  } else if (!muted()) tabBar.setBadge(tabBar.CART_TAB, count)
  return count
}
