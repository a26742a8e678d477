import { computed, reactive, ref, shallowRef } from 'vue'
import type { Appointment } from '@/api/zozorazor/deals'
import { meetConfirm, meetDetail, meetNoShow } from '@/api/zozorazor/ly'
import { currentPosition, type Position } from '@/platform/location'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { withoutNulls } from '@/utils/answers'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { malformed } from '../shared/client'
import { fails, ofOrder, usableId } from '../shared/steps'
import { arrangementOf } from './forms'

export const [BY_TAP, BY_CODE, BY_POSITION] = [1, 2, 3]
export const METHODS = [
  { value: BY_TAP, sign: 'passed', name: '一键确认', desc: '双方在见面现场点击确认，最快的方式' },
  { value: BY_CODE, sign: 'qr', name: '签到码确认', desc: '由红娘生成签到码，防止代确认' },
  { value: BY_POSITION, sign: 'location-o', name: '定位确认', desc: '校验当前位置与约定地点是否一致' },
]

/** `NOTES[own][other]`: the index is 1 if that member has confirmed the arrival, else 0. */
const NOTES = [
  ['双方均确认到场后进入结算，单方确认不触发结算。', '对方已确认到场，待你确认后进入结算流程。'],
  [
    '单方确认不会触发结算，状态保持「待对方确认」。',
    '双方均已确认到场，订单进入「已确认」，争议期结束后可进行结算与评价。',
  ],
]
const WAITING = '已确认到场，等待对方确认'
const NONE = '暂无见面安排'

export function useAttendance() {
  const page = usePage()
  const orderId = usableId(page.query.orderId)
  /** Key of the arrangement that the member confirmed. Once rescheduled, the meeting must be confirmed again. */
  const confirmed = ref('')
  let leaving = false

  function toSettlement() {
    if (leaving) return
    leaving = true
    toast('双方已确认，正在进入结算')
    return page.leave(`/ly/settle/index?orderId=${orderId}`, 800)
  }

  const ask = (): Promise<Appointment> => dataOf(meetDetail(ofOrder(orderId)), {})
  const load = useLoad(ask, {
    onShow: true,
    report: sayNothing,
    onLoad({ bothConfirmed }) {
      if (bothConfirmed === 1) toSettlement()
    },
  })
  const attended = computed(
    () => load.data?.selfConfirmed === 1 || (!!load.data && confirmed.value === arrangementOf(load.data)),
  )
  const note = computed(() => NOTES[Number(attended.value)][Number(load.data?.peerConfirmed === 1)])

  const form = reactive({ method: BY_TAP, code: '' })
  const position = shallowRef<Position>()
  const locate = useSubmit(async () => (position.value = await currentPosition()), {
    report: () => toast('定位失败，请检查定位权限'),
  })

  const confirm = useSubmit(
    async () => {
      // The meeting may have been rescheduled since the page loaded it. Do not confirm what the page has not shown.
      const [shown, meeting] = [arrangementOf(load.data), await ask()]
      load.data = meeting
      if (meeting.bothConfirmed === 1) return toSettlement()
      if (arrangementOf(meeting) !== shown) malformed('见面安排已更新，请查看后再确认')
      const { appointId } = meeting
      if (attended.value) return toast(WAITING)
      if (!appointId) return toast(NONE)
      if (form.method === BY_CODE && !/^\d{4,8}$/.test(form.code)) return toast('请输入正确的签到码')
      const place = form.method === BY_POSITION ? position.value : undefined
      if (form.method === BY_POSITION && !place) return toast('请先获取当前位置')
      const answer: Appointment = await dataOf(
        meetConfirm({
          appointId,
          confirmType: form.method,
          checkinCode: form.method === BY_CODE ? form.code : '',
          lng: place?.longitude ?? null,
          lat: place?.latitude ?? null,
          feedback: '',
          idempotentKey: `LY_MEET_CONFIRM_${appointId}_${Date.now()}`,
        }),
        {},
      )
      load.data = { ...load.data, ...withoutNulls(answer), selfConfirmed: 1 }
      confirmed.value = arrangementOf(load.data)
      if (answer.bothConfirmed === 1 || (answer.selfConfirmed === 1 && answer.peerConfirmed === 1))
        return toSettlement()
      toast(WAITING)
      void load.reload()
    },
    { report: fails('确认失败') },
  )

  const reportsNoShow = ref(false)
  const askNoShow = () => (load.data?.appointId ? (reportsNoShow.value = true) : toast(NONE))
  const sendNoShow = useSubmit(
    async (feedback: string) => {
      if (!feedback) return toast('请描述现场情况')
      const appointId = load.data?.appointId ?? malformed(NONE)
      const records = `/ly/dispute/index?orderId=${orderId}` as const
      await duplicateGuard('ly_no_show', appointId, { records }).send(() =>
        accepted(meetNoShow({ appointId, feedback })),
      )
      reportsNoShow.value = false
      toast('已反馈，平台将介入核实')
      void load.reload()
    },
    { report: fails('提交失败') },
  )

  return { load, attended, note, form, position, locate, confirm, reportsNoShow, askNoShow, sendNoShow }
}
