import { spreaderShareEditRelation } from '@/api/spreader/front/spreaderShare'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'
import { accepted, isTransient, LoginExpired, sayNothing } from '@/utils/request'

const KEY = 'u'

/** Binds the member to a promoter. The promoter's key stays stored until a login and a response of the backend. */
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
