import { timeText } from '../../core'
import { OWNER } from '../account/seed'
import type { SignActivity } from './records'

export function dayFromToday(days: number) {
  const date = new Date()
  return timeText(date.setDate(date.getDate() + days)).slice(0, 10)
}

/** Makes a daily sign-in (签到) that starts `first` days from today. The last `inRow` days are already signed in. */
export const makeActivity = (first: number, length: number, inRow: number): SignActivity => ({
  signActivityId: 1,
  isOpen: true,
  days: Array.from({ length }, (_, at) => dayFromToday(first + at)),
  integralPerSign: 5,
  continueNum: 7,
  bonusIntegral: 50,
  signed: { [OWNER]: Array.from({ length: inRow }, (_, at) => dayFromToday(-1 - at)) },
})
