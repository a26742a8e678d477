import { memberGetInfo } from '@/api/member/front/member'
import { usePage } from '@/platform/page'
import { useStore, type MemberRecord } from '@/store'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'

/** Takes what the member has changed into the member-centre record. */
export function changeMember(changed: Partial<MemberRecord>) {
  const store = useStore()
  store.setUserCenterData({ ...store.userCenterData, ...changed })
}

/** Reads the member-centre record when it is `fresh`ly wanted, or while only the login's short one is there. */
export function useWholeMember({ fresh = false } = {}) {
  const store = useStore()
  const record = useLoad(() => ofSameMember(dataOf(memberGetInfo())), {
    immediate: fresh,
    report: sayNothing,
    onLoad: (member) => store.setUserCenterData({ ...member, msgNum: store.userCenterData.msgNum }),
  })
  usePage().on('show', () => {
    if (isSignedIn() && !record.loading && !('hasPayPassword' in store.userCenterData)) void record.reload()
  })
}
