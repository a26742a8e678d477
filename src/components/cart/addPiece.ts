import { cartAdd } from '@/api/business/front/cart'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { accepted, isOutcomeUnknown, reportBriefly } from '@/utils/request'
import type { Id } from '@/utils/types'

type Line = Parameters<typeof cartAdd>[0]

/** Adds goods to the cart and returns the toast text. If the outcome is unknown, the text says to check the cart. */
export async function putIntoCart(line: Line): Promise<string> {
  const page = router.current
  const answer = await accepted(cartAdd(line)).catch((failure) => {
    if (!isOutcomeUnknown(failure)) throw failure
  })
  // The member may have opened the cart before the backend added the goods.
  if (router.current !== page && router.current.path.startsWith('/pages/cart/')) router.current.invalidate()
  return answer ? answer.msg || '加入购物车成功！' : '网络不给力，可能已加入购物车，请先查看购物车'
}

const adding = new Set<unknown>()

/** Adds goods from a card's cart button and toasts the outcome. Returns false after a refusal or for a second tap. */
export async function addPiece(line: Line & { productId: Id }): Promise<boolean> {
  if (adding.has(line.productId)) return false
  adding.add(line.productId)
  try {
    toast(await putIntoCart(line))
    return true
  } catch (failure) {
    reportBriefly(failure)
    return false
  } finally {
    adding.delete(line.productId)
  }
}
