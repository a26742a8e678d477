import { cartCartNum } from '@/api/business/front'
import { linesOf } from '@/features/cart/rules'
import { tabBar } from '@/platform/page'
import { storage } from '@/platform/storage'
import { isOk } from '@/utils/request'

async function count() {
  const cart = storage.get('cart_list')
  if (!storage.get('USER_ACCESS_TOKEN')) return cart?.storeCartGroupList ? linesOf(cart).length : 0
  const answer = await cartCartNum()
  if (!isOk(answer)) throw answer
  return Number(answer.data)
}

/** Writes how many lines the cart holds on its tab. */
export async function getCartNum() {
  const lines = await count()
  tabBar.setBadge(tabBar.CART_TAB, lines > 0 ? lines : '')
  if (!lines) tabBar.setRedDot(tabBar.CART_TAB, false)
}
