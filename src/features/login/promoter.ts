import { spreaderShareEditRelation } from '@/api/spreader/front/spreaderShare'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'
import { accepted, isTransient, LoginExpired, sayNothing } from '@/utils/request'

const KEY = 'u'

/** Binds the member to the promoter whose link was followed: kept for the login, and until the backend has answered. */
export async function bindPromoter(spreaderMemberId = storage.get(KEY)) {
  if (!spreaderMemberId || spreaderMemberId === '0') return
  storage.set(KEY, spreaderMemberId)
  if (!session.isSignedIn || session.isSeller) return
  try {
    await accepted(spreaderShareEditRelation({ spreaderMemberId }))
  } catch (failure) {
    sayNothing(failure)
    if (isTransient(failure) || failure instanceof LoginExpired) return
  }
  if (storage.get(KEY) === spreaderMemberId) storage.remove(KEY)
}
