import { memberGetInfo } from '@/api/member/front/member'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useStore, type MemberRecord } from '@/store'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, isOutcomeUnknown, ofSameMember, sayNothing } from '@/utils/request'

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

/**
 * Reads the member-centre record when it is `fresh`ly wanted, or while only the login's short one is there, and after
 * each step that may have changed it.
 */
export function useWholeMember({ fresh = false } = {}) {
  const store = useStore()
  const isWhole = () => 'hasPayPassword' in store.userCenterData
  const record = useLoad(() => ofSameMember(dataOf(memberGetInfo())), {
    immediate: fresh,
    renews: true,
    report: sayNothing,
    onLoad: (member) => store.setUserCenterData({ ...member, msgNum: store.userCenterData.msgNum }),
  })
  if (isWhole()) record.data = store.userCenterData as MemberRecord
  usePage().on('show', () => {
    if (isSignedIn() && !record.loading && !isWhole()) void record.reload()
  })

  let isUnsure = false
  /** It held before anything went out, and tells nothing. */
  let heldBefore = false
  /**
   * Answers as the work does, which saves something of the record; undefined when no answer came, but the record
   * shows that it `holds`.
   */
  async function save<Result>(work: Promise<Result>, holds: (member: Partial<MemberRecord>) => boolean) {
    if (!isUnsure) heldBefore = holds(store.userCenterData)
    try {
      return await work
    } catch (failure) {
      isUnsure ||= isOutcomeUnknown(failure)
      if (isUnsure) await record.reload()
      if (!isUnsure || heldBefore || record.failed || !holds(store.userCenterData)) throw failure
    }
  }

  return { record, save }
}
