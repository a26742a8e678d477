import { reactive } from 'vue'
import { voteApplicationSign } from '@/api/school/front/voteApplication'
import { visitor } from '@/components/deco/vote/ranking'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { $back } from '@/utils/navigation'
import { accepted, dataOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { signBodyOf, stepAddress, type ApplicationForm } from './form'
import { filingIn, keepForm, storedForm } from './stored'

type Finding = (form: ApplicationForm) => string | undefined

const resultAddress = (activityId: Id, applicationId: Id) =>
  ({ path: '/vote/result/index', query: { activityId, applicationId } }) as const
export const openResult = (activityId: Id, applicationId: Id) =>
  void router.redirect(resultAddress(activityId, applicationId))

/** What the three steps have in common: the mode, the filled form, the ways between them and the submission. */
export function useStep(step: 1 | 2 | 3) {
  const page = usePage()
  const { query } = page
  const { activityId } = query
  const isView = !!query.view
  const stored = storedForm(activityId)
  const filing = filingIn(activityId)
  const openStep = (to: 1 | 2 | 3) => void router.redirect(stepAddress(to, query))

  // After a reload the form may have been filed already.
  const filedAs = stored && filing.kept
  if (filedAs) page.later(0, () => openResult(activityId, filedAs))
  else if (!stored && step > 1) page.later(0, $back)
  else if (filing.kept) filing.forget()

  return {
    query,
    isView,
    form: stored && (reactive(stored) as ApplicationForm),
    openStep,

    goOn(form: ApplicationForm, finding: Finding, to: 2 | 3) {
      if (!isView && !passes(finding(form))) return
      keepForm(form)
      openStep(to)
    },

    onSubmit: useSubmit(async (form: ApplicationForm, finding: Finding, leaveAfterMs: number) => {
      if (!passes(finding(form))) return
      const { uid, phone } = visitor()
      const { msg, data } = await filing.send(
        async () => {
          const answer = await page.wait(accepted(voteApplicationSign({ ...signBodyOf(form, query), uid, phone })))
          return { msg: answer.msg, data: await dataOf(answer) }
        },
        ({ data }) => data.applicationId,
      )
      toast(msg)
      return page.leave(resultAddress(activityId, data.applicationId), leaveAfterMs)
    }),
  }
}
