import { profileDetail, profileSave } from '@/api/zozorazor/ly'
import type { ProfileFields } from '@/api/zozorazor/records'
import { accepted, dataOf, isOutcomeUnknown, isRefusal } from '@/utils/request'
import type { Id } from '@/utils/types'
import { profileState } from '../shared/texts'
import { clearPendingBasic, isEditable, refusePendingBasic } from './basic'

/**
 * Saves profile fields. If the response to an audit submission is lost, checks whether the profile is in audit.
 * `isShown`: whether the caller shows the member why a save was refused.
 */
export async function sendProfile(userId: Id | undefined, fields: ProfileFields, submitAudit: boolean, isShown = true) {
  try {
    await accepted(profileSave({ ...fields, submitAudit: Number(submitAudit) }))
  } catch (failure) {
    const isUnknown = isOutcomeUnknown(failure)
    // Step 2 may leave out the refused fields of step 1 only if the member has seen why they were refused.
    if (isShown && isRefusal(failure) && 'idcardNo' in fields) refusePendingBasic(userId)
    const now = submitAudit && isUnknown && (await dataOf(profileDetail()).catch(() => null))
    // A returned profile can have the state `IN_AUDIT`, too. It is editable until it has been submitted again.
    if (!now || Number(now.profileStatus) !== profileState.IN_AUDIT || isEditable(now)) throw failure
  }
  if ('idcardNo' in fields) clearPendingBasic(userId)
}
