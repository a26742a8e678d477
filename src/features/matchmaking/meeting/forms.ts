import type { Appointment, Arrangement } from '@/api/zozorazor/deals'
import type { Option } from '@/components/controls/types'
import { serverNow } from '@/platform/serverTime'
import { into } from '@/utils/answers'
import { firstMessage } from '@/utils/checks'
import { parseTime } from '@/utils/countdown'
import { fmtDate, fmtDay, isMobile } from '../shared/texts'
import { SUGGESTED_PLACES } from './places'

const DAY_MS = 86_400_000

export const placeTypes = (publicPlace = '公共场所') =>
  [publicPlace, '商户门店', '其他'].map((label, at) => ({ value: at + 1, label }))

const BLANK = {
  date: '',
  time: '15:00',
  placeType: 1,
  placeName: '',
  placeAddr: '',
  accompanyFlag: 0,
  accompanyName: '',
  accompanyMobile: '',
}
export type MeetingForm = typeof BLANK

/** The differences between the member's and the matchmaker's meeting page. */
export interface MeetingPage {
  placeLabel: string
  placeTypes: Option<number>[]
  placeholders: Record<'placeName' | 'accompanyName' | 'accompanyMobile', string>
  start(): MeetingForm
  /** Returns the form fields to fill from a loaded meeting. */
  taken(appointment: Appointment): Partial<MeetingForm>
  message(form: MeetingForm): string | undefined
  body(form: MeetingForm): Arrangement
}

function momentOf({ meetTime }: Appointment) {
  const [date, time] = fmtDate(meetTime).split(' ')
  return parseTime(meetTime) ? { date, time } : {}
}

const asTyped = ({ date, time, ...fields }: MeetingForm) => ({ meetTime: `${date} ${time}:00`, ...fields })

export const MEMBER_MEETING: MeetingPage = {
  placeLabel: '地点类型',
  placeTypes: placeTypes(),
  placeholders: {
    placeName: '如 老街咖啡馆、镇婚恋服务中心',
    accompanyName: '请填写姓名',
    accompanyMobile: '请输入手机号码',
  },
  start: () => ({ ...BLANK }),
  taken: (known) => ({
    ...momentOf(known),
    placeType: known.placeType || 1,
    placeName: known.placeName ?? '',
    placeAddr: known.placeAddr ?? '',
    accompanyFlag: known.accompanyFlag ?? 0,
  }),
  message: (form) =>
    firstMessage(
      (!form.date || !form.placeName) && '请选择日期并填写地点',
      parseTime(asTyped(form).meetTime) < serverNow() && '见面时间不能早于现在',
      form.accompanyFlag === 1 && !isMobile(form.accompanyMobile) && '请填写正确的陪同人手机号',
    ),
  body: (form) => ({ ...asTyped(form), ...(form.accompanyFlag !== 1 && { accompanyName: '', accompanyMobile: '' }) }),
}

const TAKEN_WHEN_FILLED = ['placeType', 'placeName', 'placeAddr', 'accompanyName', 'accompanyMobile'] as const

export const MATCHMAKER_MEETING: MeetingPage = {
  placeLabel: '场所类型',
  placeTypes: placeTypes('公共场所（推荐）'),
  placeholders: {
    placeName: `如 ${SUGGESTED_PLACES[0].name}`,
    accompanyName: '如 王秀兰',
    accompanyMobile: '现场核验用',
  },
  start: () => ({ ...BLANK, date: fmtDay(serverNow() + DAY_MS), accompanyFlag: 1 }),
  taken: (known) => ({
    ...momentOf(known),
    ...Object.fromEntries(TAKEN_WHEN_FILLED.filter((field) => known[field]).map((field) => [field, known[field]])),
    ...(known.accompanyFlag != null && { accompanyFlag: known.accompanyFlag }),
  }),
  message: (form) =>
    firstMessage(
      (!form.date || !form.time) && '请选择见面时间',
      !form.placeName.trim() && '请填写地点名称',
      form.accompanyFlag === 1 && !form.accompanyName.trim() && '请填写陪同人姓名',
      form.accompanyFlag === 1 && !isMobile(form.accompanyMobile) && '陪同人手机号格式不正确',
      parseTime(asTyped(form).meetTime) < serverNow() + DAY_MS && '见面时间需提前 24 小时',
    ),
  body: (form) => ({
    ...asTyped(form),
    placeName: form.placeName.trim(),
    placeAddr: form.placeAddr.trim(),
    accompanyName: form.accompanyFlag === 1 ? form.accompanyName.trim() : null,
    accompanyMobile: form.accompanyFlag === 1 ? form.accompanyMobile : null,
  }),
}

/** For `onLoad`: updates untouched fields, so that the form does not undo a change by the other side. */
export const following = (page: MeetingPage, form: MeetingForm) =>
  into(form, (known: Appointment) => ({ ...page.start(), ...page.taken(known) }))

/** Returns a message if the form changes nothing. Only two changes are allowed, and each resets all confirmations. */
export function unchangedMessage(page: MeetingPage, form: MeetingForm, known: Appointment = {}) {
  if (!known.appointId) return undefined
  const [wish, before] = [page.body(form), page.body({ ...BLANK, ...page.taken(known) })]
  const fields = Object.keys(wish) as (keyof Arrangement)[]
  // The member's form opens without the companion's name and number, so compare with the record, too.
  const isSame = fields.every((field) => wish[field] === before[field] || wish[field] === known[field])
  return isSame ? '见面安排没有变化，无需改期' : undefined
}

export const confirmedText = (flag?: number) => (flag === 1 ? '已确认' : '未确认')

/** Returns a key that changes whenever the meeting is rescheduled. */
export const arrangementOf = ({ appointId, rescheduleCnt }: Appointment = {}) => `${appointId}_${rescheduleCnt}`
/** Like `arrangementOf`, but the key also changes when a member confirms the arrival. */
export const attendanceOf = (meeting: Appointment = {}) =>
  `${arrangementOf(meeting)}_${meeting.confirmA}_${meeting.confirmB}`
