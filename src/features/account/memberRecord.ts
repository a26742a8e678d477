import { memberGetInfo } from '@/api/member/front/member'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useStore, type MemberRecord } from '@/store'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, isOutcomeUnknown, ofSameMember, sayNothing } from '@/utils/request'

/** Updates the stored member record after the member has changed some fields. */
export function changeMember(changed: Partial<MemberRecord>) {
  const store = useStore()
  store.setUserCenterData({ ...store.userCenterData, ...changed })
}

/** Stores that the member now has a pay password. */
export function notePayPassword() {
  changeMember({ hasPayPassword: 1 })
  // The wallet checks `isPayPassword` in the stored balance before a withdrawal.
  const balance = storage.get<object>('MEMBER_BALANCE')
  if (balance) storage.set('MEMBER_BALANCE', { ...balance, isPayPassword: 1 })
}

/**
 * Loads the member's full record if only the short one of a login is stored. `fresh` loads it in any case. Later, the
 * record reloads in the background whenever it may be outdated.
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
  /** Whether the record had the new value before the first attempt. It then cannot prove a success. */
  let heldBefore = false
  /**
   * Waits for `work`, which changes the member's record, and returns its result. If the response is lost but the record
   * `holds` the change, returns undefined and does not fail.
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
