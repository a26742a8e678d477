import { reactive, shallowRef, watch } from 'vue'
import { voteActivityGetDetail } from '@/api/school/front/voteActivity'
import { voteApplicationGetUserApplication, voteApplicationSign } from '@/api/school/front/voteApplication'
import { visitor } from '@/components/deco/vote/ranking'
import { router, usePage, type Address } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { hashOf } from '@/utils/hashOf'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { isSignedIn } from '@/utils/login'
import { accepted, dataOf, isRefusal, noteAsker, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { storedMemberId } from '../visit'
import { buildForm, renewedForm, signBodyOf, stepAddress, userApplicationOf, type ApplicationForm } from './form'
import { dropForm, filingOf, keepForm, storedForm } from './stored'

/** Longest time that "back" waits for the form's new fields after a refused submit. */
const LONGEST_WAIT_MS = 5000

type Finding = (form: ApplicationForm) => string | undefined

const resultAddress = (activityId: Id, applicationId: Id) =>
  ({ path: '/vote/result/index', query: { activityId, applicationId } }) as const
export const openResult = (activityId: Id, applicationId: Id) =>
  void router.redirect(resultAddress(activityId, applicationId))

/** Provides an application's form, and the navigation and submission that its three steps share. */
export function useStep(step: 1 | 2 | 3) {
  const page = usePage()
  const query = page.requireQuery('activityId')
  const { activityId, applicationId } = query
  const isView = !!query.view
  const form = shallowRef<ApplicationForm>()
  const filing = filingOf(query)
  const endKeeping = watch(form, (now, before) => now && now === before && keepForm(query, now), { deep: true })

  /** Uses the stored form, if any. After an expired login, it can only be read once the member has logged in again. */
  function takeKept() {
    const kept = storedForm(query)
    if (kept) form.value ??= reactive(kept)
    return !!kept
  }
  takeKept()

  /** Opens a page, or the result if the application has been submitted meanwhile. */
  function open(to: Address) {
    if (!filing.kept) return void router.redirect(to)
    dropForm(query)
    openResult(activityId, filing.kept)
  }

  const contentsOf = (form: ApplicationForm) => hashOf(signBodyOf(form, query))
  // Ask before the result page opens: it deletes changes, unless a response was lost. `onBack` handles the back key.
  const mayLeave = useUnsavedWarning((from) => {
    const isChanged = !!form.value?.filed && form.value.filed !== contentsOf(form.value)
    return from === 'code' && isChanged && !filing.unknown
  })

  let renewal: Promise<unknown> | undefined

  /** Handles the title bar's arrow and the phone's back key. */
  async function onBack() {
    if (step > 1) {
      // After a refusal, wait for the new fields: the member may go back to fill them in.
      const patience = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))
      if (renewal) await page.wait(Promise.race([renewal, patience]))
      if (!page.closed) open(stepAddress(step === 3 ? 2 : 1, query))
      return
    }
    const path = applicationId ? '/vote/result/index' : '/vote/activity/index'
    if (filing.kept || (await mayLeave())) open({ path, query: { activityId, applicationId } })
  }
  page.on('back', (from) => {
    // While the login page covers this page, it must not stop "back".
    if (from === 'code' || !page.isTop) return
    void onBack()
    return true
  })

  // No stored form on a later step: the application was submitted, or the form belongs to another member.
  page.on('show', () => {
    if (step === 1 || takeKept()) return
    const filedAs = applicationId || filing.kept
    if (filedAs) openResult(activityId, filedAs)
    else router.redirect({ path: '/vote/activity/index', query: { activityId } })
  })

  /** Updates the form after a refusal, because the organiser may have added fields. */
  async function renewForm(form: ApplicationForm) {
    const detail = await dataOf(voteActivityGetDetail({ activityId }))
    Object.assign(form, renewedForm(detail, form))
  }

  return {
    isView,
    form,
    onBack,

    /** Returns the stored form, or a new one. To view or edit an application, it contains the submitted data. */
    async loadForm() {
      // A guest must log in first, because the input could not be stored.
      if (!isSignedIn()) noteAsker()()
      if (filing.kept) filing.forget()
      if (takeKept()) return form.value!
      const [detail, filed] = await Promise.all([
        dataOf(voteActivityGetDetail({ activityId })),
        applicationId &&
          dataOf(voteApplicationGetUserApplication({ activityId, applicationId, uid: storedMemberId() })),
      ])
      const built = buildForm(detail, filed ? userApplicationOf(filed) : undefined)
      if (query.edit) built.filed = contentsOf(built)
      return (form.value = reactive(built))
    },

    goOn(form: ApplicationForm, finding: Finding, to: 2 | 3) {
      if (!isView && !passes(finding(form))) return
      keepForm(query, form)
      open(stepAddress(to, query))
    },

    onSubmit: useSubmit(async (form: ApplicationForm, finding: Finding, leaveAfterMs: number) => {
      if (!passes(finding(form))) return
      const { uid, phone } = visitor()
      form.sentAt ??= serverNow()
      let msg: string | undefined
      const filedAs = await filing
        .send(async () => {
          const answer = await page.wait(accepted(voteApplicationSign({ ...signBodyOf(form, query), uid, phone })))
          msg = answer.msg
          return (await dataOf(answer)).applicationId
        })
        .catch((failure) => {
          // Do not wait for the new fields: the refusal's message must appear at once.
          if (isRefusal(failure)) renewal = renewForm(form).catch(sayNothing)
          throw failure
        })
      endKeeping()
      dropForm(query)
      toast(msg)
      return page.leave(resultAddress(activityId, filedAs), leaveAfterMs)
    }),
  }
}
