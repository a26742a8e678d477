/*
 * Carries out the footer buttons of a job's page. `act` looks up the handler of an action, unless
 * that action is still being sent. Applying, taking a job off the shelf and asking for a refund
 * need a confirmation first; the request then runs through `useSubmit`. Changes to the shelf
 * normally end by reloading the job, so that the viewer, and with it the buttons, match the
 * backend again.
 */
import { ref } from 'vue'
import { apply, myOrders, offShelf, onShelf, refundOffShelf } from '@/api/workcore/wc'
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { sameId } from '@/utils/ids'
import { accepted, dataOf, isOk } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { useCancelApplication } from '../lists/applications'
import {
  failsWith,
  OFFLINE,
  openApplicants,
  openOrder,
  openVerification,
  orNothing,
  refusedWith,
  signInFor,
  toastDone,
  withRequestId,
} from '../shared/client'
import { jobState, priceText } from '../shared/texts'
import { guideStep, isEmployer, refundQuestion, type Action } from './rules'
import type { useJobDetail } from './useJobDetail'

const OFF_SHELF =
  '下架后该招工单将从「招工中」下线，已报名的员工会收到通知。下架不会自动退款，托管费用仍然保留，之后可以重新上架或申请退款。'
const BEGUN = '该招工单开工日期已到，需修改开工日期后重新发布（计价单位、工价工费不支持修改）。'

export function useJobActions({ load, viewer, jobId, applicationId }: ReturnType<typeof useJobDetail>) {
  const page = usePage()
  const sharing = ref(false)
  const gateOpen = ref(false)
  // A function, so that the id is read at the moment of use and not once during setup.
  const ofJob = () => ({ jobId: jobId.value })
  const signIn = () => signInFor('/wc/job/detail', ofJob())

  const sendApplication = useSubmit(
    async () => {
      const sent = withRequestId('wc_apply', jobId.value, ofJob(), (requestId) => apply({ ...ofJob(), requestId }))
      // An answer without an id leaves `applicationId` empty, and the success page still opens.
      const query = { ...ofJob(), applicationId: (await dataOf(sent, undefined))?.applicationId ?? '' }
      return page.leave({ path: '/wc/job/apply-success', query }, 0)
    },
    { report: failsWith('报名失败') },
  )
  const cancel = useCancelApplication('取消后记录会保留，不能重复报名同一招工单。', load.reload)

  const showOrder = useSubmit(async () => {
    const answer = await page.wait(orNothing(myOrders({ pageSize: 100 })))
    // The viewer may have gone to another page during the wait; a toast or an order opening there
    // would be out of place.
    if (router.current !== page) return
    const orders = (isOk(answer) && answer?.data?.list) || []
    const own = orders.find(
      (order) => sameId(order.applicationId, applicationId.value) || sameId(order.jobId, jobId.value),
    )
    // No answer at all means offline; an answer without a matching order means that it does not
    // exist yet.
    if (!own?.orderId) toast(answer ? '订单暂未生成，请稍后重试' : OFFLINE)
    openOrder(own?.orderId)
  })

  const shelfSteps = {
    offShelf: {
      send: () => offShelf({ ...ofJob(), reason: '顾户手动下架' }),
      done: '已下架',
      refused: '下架失败',
      wrongState: '当前状态不支持下架',
    },
    onShelf: { send: () => onShelf(ofJob()), done: '已重新上架', refused: '重新上架失败', wrongState: '' },
    refund: {
      send: () => refundOffShelf({ ...ofJob(), reason: '顾户下架后申请退款' }),
      done: '退款申请已提交',
      refused: '退款申请提交失败',
      wrongState: '当前状态不支持退款',
    },
  }
  // Sends one of the three steps. Success reloads the job. So does refusal 210105, because the
  // status shown here is then out of date. Other failures are reported and invalidate the page
  // without reloading at once.
  const shelve = useSubmit(async (step: keyof typeof shelfSteps) => {
    const { send, done, refused, wrongState } = shelfSteps[step]
    try {
      await accepted(send())
      if (step === 'refund') toast(done)
      else toastDone(done)
    } catch (failure) {
      // This refusal leads to new dates, not to an error. `void` means that the step ends without
      // waiting for the buyer's answer to the dialog.
      if (step === 'onShelf' && refusedWith(failure, 210304)) return void offerNewDates()
      if (!refusedWith(failure, 210105)) {
        failsWith(refused)(failure)
        return page.invalidate()
      }
      if (wrongState) toast(wrongState)
      else failsWith(refused)(failure)
    }
    await load.reload()
  })

  async function offerNewDates() {
    if (await modal({ title: '开工日期已到', content: BEGUN, confirmText: '去修改' }))
      router.navigate({ path: '/wc/publish/index', query: { ...ofJob(), mode: 'reshelf' } })
  }

  // The `Record` type makes the compiler demand a handler for each new `Action`.
  const actions: Record<Action, () => unknown> = {
    share: () => (sharing.value = true),
    applicants: () => openApplicants(jobId.value),
    order: showOrder,
    cancel: () => cancel(applicationId.value ?? '', viewer.value.job.jobName ?? '招工单'),
    onShelf: () => shelve('onShelf'),
    offShelf: async () =>
      (await modal({ title: '确认下架', content: OFF_SHELF, confirmText: '确认下架' })) && shelve('offShelf'),
    refund: async () =>
      (await modal({ title: '申请退款', content: refundQuestion(viewer.value.job), confirmText: '提交申请' })) &&
      shelve('refund'),
    async apply() {
      const content = `将按顾户出价 ${priceText(viewer.value.job)} 报名，报名后等待顾户确认录用。`
      if (await modal({ title: '确认报名', content, confirmText: '确认报名' })) await sendApplication()
    },
    pay() {
      // A draft has to be published before it can be paid, so this test comes before the one for
      // the login.
      if (viewer.value.job.status === jobState.DRAFT) {
        if (isEmployer(viewer.value)) router.navigate({ path: '/wc/publish/index', query: ofJob() })
        else toast('请先在「我的招工单」提交发布')
      } else if (viewer.value.signedIn) router.navigate({ path: '/wc/pay/index', query: ofJob() })
      else signIn()
    },
    guide() {
      // One step can hold several parts: while the roles are missing, it shows a text and also
      // reloads. `gateOpen` is set on each tap, so a step other than 'gate' closes it.
      const { say, next, verify } = guideStep(viewer.value)
      toast(say)
      if (verify) openVerification(verify)
      if (next === 'login') signIn()
      if (next === 'reload') void load.reload()
      gateOpen.value = next === 'gate'
    },
  }

  // The shelf steps share one `shelve`, so while one is being sent, the other two are blocked as
  // well.
  const isBusy = (action: Action) =>
    action in shelfSteps ? shelve.busy.value : action === 'apply' && sendApplication.busy.value

  return {
    sharing,
    gateOpen,
    isBusy,
    act: (action: Action) => isBusy(action) || actions[action](),
  }
}
