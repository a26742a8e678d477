import { computed, reactive, ref, toRefs } from 'vue'
import type { Job } from '@/api/workcore/records'
import { dictionaries, jobDetail, publishJob, regionResolve, reshelfJob, saveJob } from '@/api/workcore/wc'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { requireLogin } from '@/utils/loginGate'
import { accepted, dataOf, isRefusal, LoginExpired, mayHaveActed, Refusal, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { LEVELS } from '../region/chain'
import { backOr, failsWith, givenId, isRemembered, toastDone, toastError, withRequestId } from '../shared/client'
import { isWholePeriod, jobState, money } from '../shared/texts'
import {
  blankForm,
  blankPeriod,
  feesOf,
  firstFault,
  isBadRequest,
  payload,
  publishFailure,
  whyNotEditable,
  writingOf,
  type JobForm,
  type Writing,
} from './rules'

const DRAFT = 'wc_job_draft'
type Draft = Partial<JobForm> & { beside?: Omit<Writing, 'form'> }
const SCOPE = 'wc_job'
const UNSENT = '先前提交的内容已生效，这次的修改没有提交。'
const DOUBLE = '上次发布可能已经成功，请先到「我的招工单」查看，避免重复发布。'
const RESHELF = '计价单位、工价、用工量与招聘人数保持不变，托管金额继续有效，保存后立即恢复招工中。'

export function usePublishing() {
  const page = usePage()
  const jobId = givenId(page.query.jobId)
  const reshelf = ref(!!jobId && page.query.mode === 'reshelf')
  const writing = reactive<Writing>({
    ...{ form: blankForm(), category: undefined, jobType: undefined, unit: undefined },
    ...{ workPeriods: [blankPeriod()], restPeriods: [] },
  })
  /** Whether the draft on the phone belongs to this form. The phone keeps only one draft, maybe that of another job. */
  const isKept = ref(!!jobId && storage.get<Draft>(DRAFT)?.jobId === jobId)
  /** Contents submitted with an unknown outcome: the job may already be published or relisted (重新上架). */
  const doubted = ref('')
  /** Codes of the chosen region, from province to town. */
  const regionCodes = ref<string[]>([])
  const toMyJobs = () => backOr('/wc/mine/jobs')

  const lists = useLoad(() => dataOf(dictionaries()), { immediate: !jobId, report: failsWith('字典加载失败') })
  const codes = useLoad(
    () => {
      const { province, city, district, town } = writing.form
      return dataOf(regionResolve({ province, city, district, town }))
    },
    {
      immediate: false,
      report: sayNothing,
      onLoad: (found) =>
        regionCodes.value.length || (regionCodes.value = LEVELS.map((level) => found[`${level}Code`] ?? '')),
    },
  )

  const learnCodes = () => (writing.form.province || writing.form.town) && codes.reload()

  /**
   * Loads the job or draft before the form appears: without its job, the form would save a new one. No background
   * reload: it would close the form during editing if an earlier submit has succeeded without a response.
   */
  const opening = useLoad(
    async () => {
      // Drafts belong to a member. If the login has expired, the member must log in again first.
      if (!requireLogin({ prompt: false })) throw new LoginExpired()
      if (!jobId) return continueDraft()
      const [known, { job }] = await Promise.all([dataOf(dictionaries()), dataOf(jobDetail({ jobId }))])
      if (!job || (await leaveIfPublished(job))) throw new Refusal(undefined)
      return { known, job }
    },
    {
      renews: false,
      fill(opened) {
        if (!opened) return
        const { known, job } = opened
        lists.data = known
        if (!Number(job.status)) reshelf.value = false
        Object.assign(writing, writingOf(job, jobId, known))
        keepTyped()
        void learnCodes()
      },
      report: (failure) => (failure instanceof Refusal && !failure.answer) || failsWith('招工草稿加载失败')(failure),
    },
  )

  const { isChanged, markSaved } = useChanges(() => (opening.data === undefined ? undefined : writing))
  useUnsavedWarning(isChanged)

  function nameOf({ beside, jobName }: Draft) {
    const trade = beside?.jobType?.name ?? jobName ?? ''
    return `上次填写的招工单${trade && `「${trade}」`}`
  }

  function takeDraft({ beside, ...form }: Draft) {
    Object.assign(writing, { form: { ...blankForm(), ...form }, ...beside })
    isKept.value = true
  }

  async function continueDraft() {
    const draft = storage.get<Draft>(DRAFT)
    // After a reload of the app, fill in the draft before the restored input: only their differences count as unsaved.
    if (draft && page.form && 'isKept' in page.form && page.form.isKept) takeDraft(draft)
    page.persistForm(reactive({ ...toRefs(writing), isKept, doubted }))
    // A form stored by an older version of the app may lack fields.
    writing.form = { ...blankForm(), ...writing.form }
    if (!page.formRestored && !isKept.value) {
      if (!draft) return null
      const content = `${nameOf(draft)}还没有发布。`
      if (!(await modal({ title: '继续草稿？', content, confirmText: '继续草稿', cancelText: '新的招工单' })))
        return null
      takeDraft(draft)
    }
    void learnCodes()
    void checkDraft()
    return null
  }

  function dropDraft() {
    if (isKept.value) storage.remove(DRAFT)
  }

  async function goPay({ jobId, jobNo }: Job, unsent = '') {
    dropDraft()
    // Put the job's id into the form: after a reload it then continues this job and does not publish a second one.
    writing.form.jobId = String(jobId)
    const content = `${unsent}招工单 ${jobNo ?? ''} 已生成，请在收银台完成岗前预付。`
    await modal({ title: '待支付', content, showCancel: false })
    return page.leave({ path: '/wc/pay/index', query: { jobId } }, 0)
  }

  /** Leaves the form if its job is no longer editable. `unsent` is set after a submit: text about lost edits, or ''. */
  async function leaveIfPublished(job: Job, unsent?: string) {
    const content = whyNotEditable(job, reshelf.value)
    if (!content || page.closed) return
    if (Number(job.status) === jobState.TO_PAY) return goPay({ ...job, jobId: jobId || writing.form.jobId }, unsent)
    dropDraft()
    const isBack =
      reshelf.value && unsent !== undefined && [jobState.RECRUITING, jobState.FULL].includes(Number(job.status))
    await modal({
      showCancel: false,
      ...(isBack ? { title: '已重新上架', content: unsent } : { title: '无法编辑', content }),
    })
    return page.leave(toMyJobs, 0)
  }

  /** Checks the draft's job: leaves the form if it was published, removes its id if the backend no longer has it. */
  async function checkDraft(unsent?: string) {
    const { jobId } = writing.form
    if (!jobId) return
    try {
      const { job } = await dataOf(jobDetail({ jobId }))
      if (job) return await leaveIfPublished(job, unsent)
    } catch (failure) {
      if (!isRefusal(failure)) return sayNothing(failure)
    }
    if (!reshelf.value) writing.form.jobId = ''
  }

  const fees = computed(() => feesOf(writing.form, lists.data))
  const contents = () => payload(writing, '')
  /** Makes later edits survive a reload of the app. Call it when the form equals the saved record. */
  function keepTyped() {
    const { form, ...beside } = toRefs(writing)
    page.persistEdits(reactive({ ...toRefs(form.value), ...beside, isKept, doubted }))
  }
  function keepDraft() {
    const { form, ...beside } = writing
    storage.set(memberStorage(DRAFT), { ...form, beside })
    isKept.value = true
    // An existing job reopens with the backend's record, so a draft on the phone does not count as saved.
    if (!jobId) markSaved()
  }

  /** Whether the phone's draft may be replaced. Asks first if another draft exists only there. */
  async function mayKeepDraft() {
    const other = isKept.value ? undefined : storage.get<Draft>(DRAFT)
    if (!other || other.jobId) return true
    // This form's job is already saved in the backend, so the phone can keep the other draft.
    if (writing.form.jobId) return false
    const content = `本机只能保留一份草稿，要用现在这份替换${nameOf(other)}吗？`
    return modal({ title: '替换草稿？', content, confirmText: '替换', cancelText: '不替换' })
  }

  /** Saves or publishes the job. A retry keeps its request id until a response contains the job's id. */
  const sendJob = (send: typeof saveJob | typeof publishJob) =>
    accepted(
      withRequestId(
        SCOPE,
        '',
        contents(),
        (id) => send(payload(writing, id)),
        ({ data }) => !!data?.jobId,
      ),
    )

  const steps = {
    async save() {
      const keeps = await mayKeepDraft()
      if (keeps) keepDraft()
      const sent = JSON.stringify(writing)
      const { data } = await sendJob(saveJob)
      // Text typed while the request ran is not saved.
      const isSaved = JSON.stringify(writing) === sent
      if (data?.jobId) writing.form.jobId = String(data.jobId)
      if (keeps) keepDraft()
      if (isSaved) {
        markSaved()
        if (jobId) keepTyped()
      }
      toastDone('草稿已保存')
    },
    async publish() {
      const { data: job } = await sendJob(publishJob)
      if (!job?.jobId) return toastError(undefined, '招工单号缺失，请重试；如已生成可到「我的招工单」支付')
      return goPay(job)
    },
    async reshelf() {
      await accepted(withRequestId(SCOPE, '', contents(), (id) => reshelfJob(payload(writing, id))))
      dropDraft()
      toastDone('已重新上架')
      return page.leave(toMyJobs, 700)
    },
  }
  const send = useSubmit(
    async (step: keyof typeof steps) => {
      const own = JSON.stringify(contents())
      const before = doubted.value
      // Store the submitted contents before sending: the app may reload before the response arrives.
      if (step !== 'save') doubted.value ||= own
      try {
        return await steps[step]()
      } catch (failure) {
        const isInvalid = failure instanceof Refusal && isBadRequest(failure.answer)
        if (isInvalid || !mayHaveActed(failure)) doubted.value = before
        if (!(failure instanceof Refusal)) throw failure
        const left = await checkDraft(own === doubted.value ? '' : UNSENT)
        if (left) return left
        // A refused repeat shows that these contents were never published: otherwise it would succeed again.
        if (step !== 'save' && own === doubted.value && isRefusal(failure)) doubted.value = ''
        if (step !== 'publish') throw failure
        toastError(failure.answer, publishFailure(failure.answer))
      }
    },
    { report: (failure) => failsWith(reshelf.value ? '重新上架失败' : '保存失败')(failure) },
  )

  const save = () => (writing.workPeriods.some(isWholePeriod) ? send('save') : toast('请先选择用工时段'))

  const submit = useSubmit(async () => {
    if (send.busy.value) return
    const fault = firstFault(writing, reshelf.value)
    if (fault) return toast(fault)
    // The backend recognises a repeated new job by its request id. Edited contents get a new id, and old ids expire.
    const isSame = JSON.stringify(contents()) === doubted.value && isRemembered(SCOPE, '', contents())
    // If the member saved a draft after a lost response, the draft can be a second job next to the published one.
    const doubtedJob = doubted.value && JSON.parse(doubted.value)
    const mayDouble = doubtedJob && doubtedJob.jobId !== writing.form.jobId && !isSame
    const question = reshelf.value
      ? { title: '确认重新上架', content: RESHELF }
      : {
          title: '确认发布',
          content: `${mayDouble ? DOUBLE : ''}预计应付 ${money(fees.value.total)}，支付成功后招工单立即上架。`,
          confirmText: '进入待支付',
        }
    if (await modal(question)) await send(reshelf.value ? 'reshelf' : 'publish')
  })

  return { writing, regionCodes, reshelf, lists, opening, fees, busy: send.busy, save, submit }
}
