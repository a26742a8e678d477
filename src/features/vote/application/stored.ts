import type { ApplicationRow } from '@/api/school/front/voteApplication'
import { memberStorage, storage } from '@/platform/storage'
import { session } from '@/store/session'
import { parseTime } from '@/utils/countdown'
import { duplicateGuard } from '@/utils/duplicateGuard'
import type { Id } from '@/utils/types'
import { answerTo, withFinishedUploads, type ApplicationForm } from './form'

/** Identifies a stored form. Without `applicationId`, it is a new application. `view` marks a read-only copy. */
export interface Asked {
  activityId?: string
  applicationId?: string
  view?: string
}

const CLOCKS_DIFFER_MS = 60_000

const FORMS = memberStorage('APPLICATION_STORAGE*').slice(0, -1)
const keyOf = ({ activityId, applicationId = '', view }: Asked) =>
  `${FORMS}_${activityId}_${applicationId}${view ? '_view' : ''}`

/** Returns the stored form. A guest gets none, because it belongs to the member who was logged in. */
export const storedForm = (asked: Asked) =>
  session.isSignedIn ? storage.get<ApplicationForm>(keyOf(asked)) : undefined
export const keepForm = (asked: Asked, form: ApplicationForm) => storage.set(keyOf(asked), withFinishedUploads(form))
export const dropForm = (asked: Asked) => storage.remove(keyOf(asked))

/** Prevents a duplicate submission. Keeps the id of the submitted application, so that "back" opens its result. */
export const filingOf = ({ activityId, applicationId = '' }: Asked) =>
  duplicateGuard<Id>('voteSign', `${activityId}_${applicationId}`, {
    question: '上次报名的结果尚未确认，可能已经成功。请先查看报名记录，避免重复报名。',
    records: { path: '/vote/application/index', query: { activityId } },
    keeps: true,
  })

/** Removes the stored new form if its response was lost, but the member's list contains the application. */
export function settleFiling(asked: Asked, rows: ApplicationRow[]) {
  const [form, filing] = [storedForm(asked), filingOf(asked)]
  if (!form || !filing.unknown) return
  const isIt = ({ subjectName, createTime }: ApplicationRow) =>
    subjectName === answerTo(form, 'subjectName') && parseTime(createTime) > (form.sentAt ?? 0) - CLOCKS_DIFFER_MS
  if (!rows.some(isIt)) return
  dropForm(asked)
  filing.forget()
}

/** Removes stored forms once the submitted application is shown. Changes with an unknown outcome are kept. */
export function startAnew(asked: Asked) {
  dropForm({ ...asked, view: 'true' })
  const filing = filingOf(asked)
  if (filing.unknown) return
  dropForm(asked)
  filing.forget()
}
