import { computed, reactive, ref } from 'vue'
import { dictionaries, jobDetail, publishJob, regionResolve, reshelfJob, saveJob } from '@/api/workcore/wc'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isOk, Refusal, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { LEVELS } from '../region/chain'
import {
  backOr,
  failsWith,
  genRequestId,
  givenId,
  orNothing,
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
const RESHELF = '计价单位、工价、用工量与招聘人数保持不变，托管金额继续有效，保存后立即恢复招工中。'

export function usePublishing() {
  const page = usePage()
  const jobId = givenId(page.query.jobId)
  const reshelf = ref(!!jobId && page.query.mode === 'reshelf')
  const { beside, ...draft } = (!jobId && storage.get<Draft>(DRAFT)) || {}
  const writing = reactive<Writing>({
    form: { ...blankForm(), ...draft },
    workPeriods: [blankPeriod()],
    restPeriods: [],
    ...beside,
  })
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
  if (!jobId) void learnCodes()

  /**
   * The form stands only once this has come: without its job it would save a new one. It is not renewed: a job that was
   * published without an answer cannot be edited any more, but sent again it leads to its payment.
   */
  const opening = useLoad(
    async () => {
      if (!jobId) return null
      const [known, { job }] = await Promise.all([dataOf(dictionaries()), dataOf(jobDetail({ jobId }))])
      if (!job) throw new Refusal(undefined)
      const content = whyNotEditable(job, reshelf.value)
      if (content && !page.closed) {
        await modal({ title: '无法编辑', content, showCancel: false })
        page.later(0, toMyJobs)
      }
      if (content) throw new Refusal(undefined, content)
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
        void learnCodes()
      },
      report: (failure) => (failure instanceof Refusal && !failure.answer) || failsWith('招工草稿加载失败')(failure),
    },
  )

  /** A draft may have been published although no answer said so. Sent without its id it would become another job. */
  async function leaveIfPublished() {
    const id = writing.form.jobId
    const found = id && (await orNothing(dataOf(jobDetail({ jobId: id }))))
    const content = found && found.job && whyNotEditable(found.job, reshelf.value)
    if (!content || page.closed) return
    storage.remove(DRAFT)
    await modal({ title: '无法编辑', content, showCancel: false })
    return page.leave('/wc/mine/jobs')
  }
  if (draft.jobId) void leaveIfPublished()

  const fees = computed(() => feesOf(writing.form, lists.data))
  const contents = () => payload(writing, '')
  function keepDraft() {
    const { form, ...beside } = writing
    storage.set(memberStorage(DRAFT), { ...form, beside })
  }

  const steps = {
    async save() {
      keepDraft()
      const answer = await saveJob(payload(writing, genRequestId(SCOPE, '', contents())))
      if (!isOk(answer)) return (await leaveIfPublished()) ?? toastError(answer, '保存失败')
      if (answer.data?.jobId) writing.form.jobId = String(answer.data.jobId)
      keepDraft()
      toastDone('草稿已保存')
    },
    async publish() {
      const answer = await withRequestId(
        SCOPE,
        '',
        contents(),
        (id) => publishJob(payload(writing, id)),
        ({ data }) => !!data?.jobId,
      )
      if (!isOk(answer)) return (await leaveIfPublished()) ?? toastError(answer, publishFailure(answer))
      const job = answer.data
      if (!job?.jobId) return toastError(undefined, '招工单号缺失，请重试；如已生成可到「我的招工单」支付')
      storage.remove(DRAFT)
      const content = `招工单 ${job.jobNo ?? ''} 已生成，应付 ${money(job.payableAmount)}。请在收银台完成岗前预付。`
      await modal({ title: '待支付', content, showCancel: false })
      return page.leave({ path: '/wc/pay/index', query: { jobId: job.jobId } }, 0)
    },
    async reshelf() {
      await accepted(withRequestId(SCOPE, '', contents(), (id) => reshelfJob(payload(writing, id))))
      storage.remove(DRAFT)
      toastDone('已重新上架')
      return page.leave(toMyJobs, 700)
    },
  }
  const send = useSubmit((step: keyof typeof steps) => steps[step](), {
    report: (failure) => failsWith(reshelf.value ? '重新上架失败' : '保存失败')(failure),
  })

  const save = () => (writing.workPeriods.some(isWholePeriod) ? send('save') : toast('请先选择用工时段'))

  const submit = useSubmit(async () => {
    if (send.busy.value) return
    const fault = firstFault(writing, reshelf.value)
    if (fault) return toast(fault)
    const question = reshelf.value
      ? { title: '确认重新上架', content: RESHELF }
      : {
          title: '确认发布',
          content: `预计应付 ${money(fees.value.escrow)}，支付成功后招工单立即上架。`,
          confirmText: '进入待支付',
        }
    if (await modal(question)) await send(reshelf.value ? 'reshelf' : 'publish')
  })

  return { writing, regionCodes, reshelf, lists, opening, fees, busy: send.busy, save, submit }
}
