/*
 * Works out what a vote campaign allows at a given moment. `nextPhase` and `isSignUpOpen` compare
 * the campaign's times with `now`, and `campaignOf` adds their results to the backend's answer.
 * The result holds for that `now`, so it must be built again once a phase ends.
 */
import type { VoteActivity } from '@/api/school/front/voteActivity'
import { safeDecode, type Query } from '@/platform/page'
import { parseTime } from '@/utils/countdown'
import { recordIn } from '@/utils/jsonText'

/**
 * One element that isn't a text rejects the whole list, instead of being left out.
 */
export const textsOf = (list: unknown): string[] =>
  Array.isArray(list) && list.every((one) => typeof one === 'string') ? list : []

/** Reads the ids of campaign (投票活动) and entry (参选作品). A scanned mini-program code has both in `scene`. */
export function readIds({ scene, activityId = '', applicationId = '' }: Query) {
  // `57,301` gives both ids. With `57` alone the entry id becomes empty, even if the query has
  // one, so that an entry is never combined with another campaign's code.
  if (scene) [activityId, applicationId = ''] = safeDecode(scene).split(',')
  return { activityId, applicationId }
}

/**
 * Must stay in order of time, because `nextPhase` takes the first one that is still to come.
 */
const PHASES = [
  ['signStartTime', '距离本场报名开始'],
  ['signEndTime', '距离本场报名结束'],
  ['voteStartTime', '距离本场投票开始'],
  ['voteEndTime', '距离本场投票结束'],
] as const

export type Times = Partial<Pick<VoteActivity, (typeof PHASES)[number][0]>>

/** Returns the campaign's next start or end, with the text for the countdown. */
export function nextPhase(times: Times, now: number): { countdownText: string; target?: number } {
  // A time equal to `now` has passed. Between the end of sign-up and the start of voting, the
  // first two are skipped and `voteStartTime` is found.
  const phase = PHASES.find(([key]) => parseTime(times[key]) > now)
  return phase ? { countdownText: phase[1], target: parseTime(times[phase[0]]) } : { countdownText: '本场投票已结束' }
}

/**
 * Both limits are excluded, so sign-up is closed at exactly its start and its end.
 */
export const isSignUpOpen = (times: Times, now: number) =>
  parseTime(times.signStartTime) < now && now < parseTime(times.signEndTime)

/**
 * `activityImgValue` must come after the spread to replace the raw text. If `recordIn` gives
 * nothing for it, the raw value stays.
 */
export const campaignOf = (answer: VoteActivity, now: number) => ({
  ...answer,
  ...nextPhase(answer, now),
  activityImgValue: recordIn(answer.activityImgValue) ?? answer.activityImgValue,
  isShowApplication: isSignUpOpen(answer, now),
})

export type Campaign = ReturnType<typeof campaignOf>
