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
import {
  backOr,
  failsWith,
  genRequestId,
  givenId,
  isRemembered,
  toastDone,
  toastError,
  withRequestId,
} from '../shared/client'
import { isWholePeriod, money } from '../shared/texts'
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
  /** The phone keeps one draft, which may be another job's. */
  const isKept = ref(!!jobId && storage.get<Draft>(DRAFT)?.jobId === jobId)
  /** What may have been published, or be on the shelf again, although no answer said so. */
  const doubted = ref('')
  /** Of the places chosen, from the province down. */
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
   * The form stands only once this has come: without its job it would save a new one. It is not renewed: a job that was
   * published without an answer cannot be edited any more, but sent again it leads to its payment.
   */
  const opening = useLoad(
    async () => {
      // The draft is a member's, and the login may have ended since.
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
    // After a reload only what is not in the draft counts as not saved.
    if (draft && page.form && 'isKept' in page.form && page.form.isKept) takeDraft(draft)
    page.persistForm(reactive({ ...toRefs(writing), isKept, doubted }))
    // An update of the app may have brought further fields.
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
    // A reload finds it again, and does not publish another one.
    writing.form.jobId = String(jobId)
    const content = `${unsent}招工单 ${jobNo ?? ''} 已生成，请在收银台完成岗前预付。`
    await modal({ title: '待支付', content, showCancel: false })
    return page.leave({ path: '/wc/pay/index', query: { jobId } }, 0)
  }

  /** `unsent` comes with a sending that was refused: what to say about its changes. */
  async function leaveIfPublished(job: Job, unsent?: string) {
    const content = whyNotEditable(job, reshelf.value)
    if (!content || page.closed) return
    if (Number(job.status) === 1) return goPay({ ...job, jobId: jobId || writing.form.jobId }, unsent)
    dropDraft()
    const isBack = reshelf.value && unsent !== undefined && [2, 3].includes(Number(job.status))
    await modal({
      showCancel: false,
      ...(isBack ? { title: '已重新上架', content: unsent } : { title: '无法编辑', content }),
    })
    return page.leave(toMyJobs, 0)
  }

  /** It may have been published although no answer said so. One that the backend has no more is written anew. */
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
  /** Over a job's record, as it has come or is saved now. */
  function keepTyped() {
    const { form, ...beside } = toRefs(writing)
    page.persistEdits(reactive({ ...toRefs(form.value), ...beside, isKept, doubted }))
  }
  function keepDraft() {
    const { form, ...beside } = writing
    storage.set(memberStorage(DRAFT), { ...form, beside })
    isKept.value = true
    // Opened from the list again a job comes from the backend, which may not have the change yet.
    if (!jobId) markSaved()
  }

  /** Of a draft that the backend never got, the phone has the only copy. */
  async function mayKeepDraft() {
    const other = isKept.value ? undefined : storage.get<Draft>(DRAFT)
    if (!other || other.jobId) return true
    // This one can be found with the backend.
    if (writing.form.jobId) return false
    const content = `本机只能保留一份草稿，要用现在这份替换${nameOf(other)}吗？`
    return modal({ title: '替换草稿？', content, confirmText: '替换', cancelText: '不替换' })
  }

  const steps = {
    async save() {
      const keeps = await mayKeepDraft()
      if (keeps) keepDraft()
      const { data } = await accepted(saveJob(payload(writing, genRequestId(SCOPE, '', contents()))))
      if (data?.jobId) writing.form.jobId = String(data.jobId)
      if (keeps) keepDraft()
      markSaved()
      if (jobId) keepTyped()
      toastDone('草稿已保存')
    },
    async publish() {
      const { data: job } = await accepted(
        withRequestId(
          SCOPE,
          '',
          contents(),
          (id) => publishJob(payload(writing, id)),
          ({ data }) => !!data?.jobId,
        ),
      )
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
      // The app may reload before the answer.
      if (step !== 'save') doubted.value ||= own
      try {
        return await steps[step]()
      } catch (failure) {
        const isInvalid = failure instanceof Refusal && isBadRequest(failure.answer)
        if (isInvalid || !mayHaveActed(failure)) doubted.value = before
        if (!(failure instanceof Refusal)) throw failure
        const left = await checkDraft(own === doubted.value ? '' : UNSENT)
        if (left) return left
        // Had it been published, the same contents would have got that answer again.
        if (own === doubted.value && isRefusal(failure)) doubted.value = ''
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
    // Without an id the backend takes the corrected job for another one, and after a while the same one, too.
    const isSame = JSON.stringify(contents()) === doubted.value && isRemembered(SCOPE, '', contents())
    const mayDouble = doubted.value && !writing.form.jobId && !isSame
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
