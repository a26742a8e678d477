import { memberGetInfo } from '@/api/member/front/member'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useStore, type MemberRecord } from '@/store'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'

/** Takes what the member has changed into the member-centre record. */
export function changeMember(changed: Partial<MemberRecord>) {
  const store = useStore()
  store.setUserCenterData({ ...store.userCenterData, ...changed })
}

/** The member has just set a pay password. */
export function notePayPassword() {
  changeMember({ hasPayPassword: 1 })
  // The wallet looks here before a withdrawal.
  const balance = storage.get<object>('MEMBER_BALANCE')
  if (balance) storage.set('MEMBER_BALANCE', { ...balance, isPayPassword: 1 })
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
