import { memberStorage, storage } from '@/platform/storage'
import { once } from '@/utils/once'
import type { Id } from '@/utils/types'
import { isSame, withFinishedUploads, type ApplicationForm, type UserApplication } from './form'

const FORM = memberStorage('APPLICATION_STORAGE')
const FILED = memberStorage('USER_APPLICATION_STORAGE')

export function storedForm(activityId: Id) {
  const form = storage.get<ApplicationForm>(FORM)
  return form && isSame(form.id, activityId) ? form : undefined
}

export const keepForm = (form: ApplicationForm) => storage.set(FORM, withFinishedUploads(form))

export const storedApplication = () => storage.get<UserApplication>(FILED)

/** Keeps the id of the application that the filled form has become, until its result is shown. */
export const filingIn = (activityId: Id) =>
  once<Id>('voteSign', activityId, {
    question: '上次报名的结果尚未确认，可能已经成功。请先查看报名记录，避免重复报名。',
  })

/** The next view or change starts from this application, not from a form that was left behind. */
export function keepApplication(activityId: Id, application: UserApplication) {
  storage.remove(FORM)
  storage.set(FILED, application)
  const filing = filingIn(activityId)
  if (filing.kept) filing.forget()
}
