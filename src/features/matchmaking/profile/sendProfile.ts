import { profileDetail, profileSave } from '@/api/zozorazor/ly'
import type { ProfileFields } from '@/api/zozorazor/records'
import { accepted, dataOf, isOutcomeUnknown, Refusal } from '@/utils/request'
import type { Id } from '@/utils/types'
import { profileState } from '../shared/texts'
import { clearPendingBasic, isEditable, refusePendingBasic } from './basic'

/** Saves profile fields. If the response to an audit submission is lost, checks whether the profile is in audit. */
export async function sendProfile(userId: Id | undefined, fields: ProfileFields, submitAudit: boolean) {
  try {
    await accepted(profileSave({ ...fields, submitAudit: Number(submitAudit) }))
  } catch (failure) {
    const isUnknown = isOutcomeUnknown(failure)
    if (failure instanceof Refusal && !isUnknown && 'idcardNo' in fields) refusePendingBasic(userId)
    const now = submitAudit && isUnknown && (await dataOf(profileDetail()).catch(() => null))
    // A returned profile can have the state `IN_AUDIT`, too. It is editable until it has been submitted again.
    if (!now || Number(now.profileStatus) !== profileState.IN_AUDIT || isEditable(now)) throw failure
  }
  if ('idcardNo' in fields) clearPendingBasic(userId)
}
