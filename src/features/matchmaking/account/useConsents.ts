/*
 * Loads the consent records and the state of the supplementary agreement, and lets the member
 * withdraw a consent or sign that agreement. A withdrawal passes a confirmation, for some types a
 * check for orders in progress, and then the request. Both actions end by reloading the records.
 * Signing sets the agreement's state directly, while a withdrawal reloads it.
 */
import { reactive, ref, watch } from 'vue'
import { consentEntrust, consentEntrustSign, consentList, consentWithdraw, orderMine } from '@/api/zozorazor/ly'
import type { Consent } from '@/api/zozorazor/records'
import { modal, toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, LoginExpired, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, OFFLINE, tell } from '../shared/client'
import { carriesOrders } from './consents'

const IN_SERVICE = [3, 4, 5, 6]

/** Whether no order is in progress. If one is, or if the orders cannot be loaded, shows a message. */
async function isFreeOfOrders() {
  try {
    const orders = await rowsOf(orderMine({ pageSize: 50, current: 1 }))
    const count = orders.filter(({ orderStatus }) => IN_SERVICE.includes(Number(orderStatus))).length
    if (count) await tell('存在在途订单', `你有 ${count} 笔订单正在服务中，需先完成或申请退款后才能撤回该协议。`)
    return !count
  } catch (failure) {
    if (!(failure instanceof LoginExpired)) toast('校验在途订单失败，请稍后重试')
    // A failed check counts as "not free", so the withdrawal stops. An expired login does the
    // same, but without this toast.
    return false
  }
}

export function useConsents() {
  const consents = useLoad(() => rowsOf(consentList()), {
    onShow: true,
    report: failsWith('授权记录加载失败', null),
  })
  const entrust = reactive({ name: '婚介服务补充协议', version: '2026-10', signed: false })
  const entrustLoad = useLoad(() => dataOf(consentEntrust()), {
    onShow: true,
    // `Object.assign` would also copy a missing name over the default, so the current name is put
    // back in that case.
    onLoad: (state) => Object.assign(entrust, state, { name: state.name ?? entrust.name }),
    report: sayNothing,
  })
  const reading = ref(false)
  // Resets `reading` whenever the signed state changes, whether by signing here or by a reload.
  watch(
    () => entrust.signed,
    () => (reading.value = false),
  )

  // Switching on only shows an explanation and sends nothing.
  const turn = useSubmit(
    async (consent: Consent, on: boolean) => {
      if (on) return tell('重新授权', '重新授权需在对应业务场景中重新确认，此处暂不支持一键恢复。')
      const { consentType, agreementCode, consentTypeDesc } = consent
      const content = '撤回后将影响对应功能的使用，是否继续？'
      if (!(await modal({ title: `撤回「${consentTypeDesc}」`, content }))) return
      // Runs after the confirmation, right before the request, so the answer is recent and a
      // cancelled withdrawal loads no orders.
      if (carriesOrders(consent) && !(await isFreeOfOrders())) return
      await accepted(consentWithdraw({ consentType, agreementCode }))
      toast('已撤回', { icon: 'success' })
      // The withdrawn consent may be the agreement itself, so its state is loaded again too.
      void entrustLoad.reload()
      void consents.reload()
    },
    {
      // Type and agreement code together identify a consent: type 4 with code `A` gives "4 A".
      each: ({ consentType, agreementCode }) => `${consentType} ${agreementCode}`,
      report: failsWith('撤回失败', '网络异常'),
    },
  )

  const sign = useSubmit(
    async () => {
      await accepted(consentEntrustSign())
      // A load that started before the signing could still answer with `signed: false` and undo
      // the next line.
      entrustLoad.cancel()
      entrust.signed = true
      toast('签署成功', { icon: 'success' })
      void consents.reload()
    },
    { report: failsWith('签署失败', OFFLINE) },
  )

  return { consents, entrust, reading, turn, sign }
}
