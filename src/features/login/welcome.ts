import { memberGetInfo } from '@/api/member/front/member'
import { router } from '@/platform/page'
import { session, useStore } from '@/store'
import { retryUntilAnswered } from '@/utils/answers'
import { getCartNum } from '@/utils/cartBadge'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'

/** After a login that came without the member's record. What is open was drawn for a guest. */
export async function welcome() {
  const store = useStore()
  router.pages.forEach((page) => page.invalidate())
  // What follows is the buyer's, and would be asked of the sellers' backend.
  if (session.isSeller) return
  void getCartNum()
  const member = await retryUntilAnswered(router.current, () => ofSameMember(dataOf(memberGetInfo()))).catch(sayNothing)
  if (member) store.setUserCenterData({ ...member, msgNum: store.userCenterData.msgNum })
}
