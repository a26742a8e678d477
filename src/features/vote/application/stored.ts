import type { ApplicationRow } from '@/api/school/front/voteApplication'
import { memberStorage, storage } from '@/platform/storage'
import { once } from '@/utils/once'
import type { Id } from '@/utils/types'
import { answerTo, withFinishedUploads, type ApplicationForm } from './form'

/** An application by its id; without one the new application of the campaign. */
export interface Asked {
  activityId?: string
  applicationId?: string
}

const FORMS = memberStorage('APPLICATION_STORAGE*').slice(0, -1)
const keyOf = ({ activityId, applicationId = '' }: Asked) => `${FORMS}_${activityId}_${applicationId}`

export const storedForm = (asked: Asked) => storage.get<ApplicationForm>(keyOf(asked))
export const keepForm = (asked: Asked, form: ApplicationForm) => storage.set(keyOf(asked), withFinishedUploads(form))
export const dropForm = (asked: Asked) => storage.remove(keyOf(asked))

/** Keeps the id of the application that the filled form has become, until its result is shown. */
export const filingOf = ({ activityId, applicationId = '' }: Asked) =>
  once<Id>('voteSign', `${activityId}_${applicationId}`, {
    question: '上次报名的结果尚未确认，可能已经成功。请先查看报名记录，避免重复报名。',
    records: { path: '/vote/application/index', query: { activityId } },
  })

/** The member sees the record: a form whose sending got no answer is among them, or may go out again. */
export function settleFiling(asked: Asked, rows: ApplicationRow[]) {
  const [form, filing] = [storedForm(asked), filingOf(asked)]
  if (!form || !filing.unknown || !rows.some((row) => row.subjectName === answerTo(form, 'subjectName'))) return
  dropForm(asked)
  filing.forget()
}
