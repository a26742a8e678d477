import { cartAdd } from '@/api/business/front/cart'
import { toast } from '@/platform/ui'
import { accepted, isOutcomeUnknown, reportBriefly } from '@/utils/request'
import type { Id } from '@/utils/types'

const adding = new Set<unknown>()

/** A card's cart button for a member: tells the outcome, ignores a second tap, and answers whether the cart may hold more. */
export async function addPiece(line: Parameters<typeof cartAdd>[0] & { productId: Id }): Promise<boolean> {
  if (adding.has(line.productId)) return false
  adding.add(line.productId)
  try {
    toast((await accepted(cartAdd(line))).msg ?? '')
    return true
  } catch (failure) {
    reportBriefly(failure)
    return isOutcomeUnknown(failure)
  } finally {
    adding.delete(line.productId)
  }
}
