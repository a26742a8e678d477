import { memberGetInfo } from '@/api/member/front/member'
import { router } from '@/platform/page'
import { session, useStore } from '@/store'
import { retryUntilAnswered } from '@/utils/answers'
import { getCartNum } from '@/utils/cartBadge'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'

/** Loads the member's record after a login that came without it, and reloads pages that were open for a guest. */
export async function welcome() {
  const store = useStore()
  router.pages.forEach((page) => page.invalidate())
  // Cart and record belong to the buyer's side. On the seller's side these requests would go to the wrong backend.
  if (session.isSeller) return
  void getCartNum()
  const member = await retryUntilAnswered(router.current, () => ofSameMember(dataOf(memberGetInfo()))).catch(sayNothing)
  if (member) store.setUserCenterData({ ...member, msgNum: store.userCenterData.msgNum })
}
