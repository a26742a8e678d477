/*
 * Derives the state of the awards a visitor can vote for, without changing the state passed in. An
 * answer from the backend becomes a state in `buildVoteState`; taps and counted votes then produce
 * the next state through `checkboxChange` and `afterVote`. An award gets a vote if it is ticked
 * and has votes left. `ballotsOf` and `afterVote` share this test, so the counts rise by the same
 * awards that the ballots name.
 */
import type { Ballot } from '@/api/school/front/userVote'
import type { EntryAward, VoteInfo } from '@/api/school/front/voteApplication'
import { parseTime } from '@/utils/countdown'
import { firstMessage } from '@/utils/checks'
import type { Times } from '../rules'

type Award = EntryAward & { checked: boolean }

export interface VoteState extends VoteInfo {
  rewardList: Award[]
  /** Whether no award has votes left. */
  disabledCheckedAll: boolean
  checkedAll: boolean
}

export const isSpent = (award: EntryAward) => award.myLeftVoteNum <= 0
const getsVote = (award: Award) => award.checked && !isSpent(award)

/** Keeps the awards ticked in `before`. `holdsCounts` also keeps its vote counts: the backend updates them late. */
export function buildVoteState(
  answer: VoteInfo,
  startsTicked: boolean,
  before?: VoteState,
  holdsCounts = !!before,
): VoteState {
  // Undefined on a first load, so the counts then come from `answer`. The votes left come from
  // `answer` in either case.
  const held = holdsCounts ? before : undefined
  // Old and new awards are matched by their position in the list, so ticks and held counts stay
  // correct only while the backend keeps the order.
  const rewardList = (answer.rewardList ?? []).map((award, at) => ({
    ...award,
    checked: before?.rewardList[at]?.checked ?? (startsTicked && award.myLeftVoteNum !== 0),
    voteNum: (held?.rewardList[at] ?? award).voteNum,
  }))
  // A held total of 0 or a missing one falls back to the answer's total. With an empty list both
  // flags are true, as `every` is true for no awards.
  return {
    ...answer,
    rewardList,
    voteNum: held?.voteNum || answer.voteNum,
    disabledCheckedAll: rewardList.every(isSpent),
    checkedAll: rewardList.every((award) => award.checked || isSpent(award)),
  }
}

const withAwards = (state: VoteState, rewardList: Award[]): VoteState => ({
  ...state,
  rewardList,
  disabledCheckedAll: rewardList.every(isSpent),
  checkedAll: rewardList.every((award) => award.checked),
})

export function checkboxChange(state: VoteState, tapped: number | 'all') {
  // A tap that can't change a vote returns the same object. `tapped` must be a valid position, as
  // a missing award would throw here.
  if (tapped === 'all' ? state.disabledCheckedAll : isSpent(state.rewardList[tapped])) return state
  // The comparison flips the tapped row and keeps the others. For 'all', the rows take the
  // opposite of `checkedAll`: with two of three ticked, all three become ticked.
  const isTicked = (award: Award, at: number) =>
    tapped === 'all' ? !state.checkedAll : award.checked !== (at === tapped)
  return withAwards(
    state,
    state.rewardList.map((award, at) => ({ ...award, checked: isTicked(award, at) })),
  )
}

/**
 * A spent award can still be ticked, so the tick alone isn't enough to send a vote.
 */
export const ballotsOf = ({ rewardList }: VoteState): Ballot[] =>
  rewardList
    .filter(getsVote)
    .map(({ candidateId, candidateName, rewardId }) => ({ candidateId, candidateName, rewardId }))

/** Returns the state with the ticked votes counted. */
export function afterVote(state: VoteState) {
  // An award on its last vote goes from 1 left to 0. It is then spent and gives no further ballot,
  // though it keeps its tick.
  const counted = (award: Award) => ({
    ...award,
    myLeftVoteNum: award.myLeftVoteNum - 1,
    voteNum: Number(award.voteNum ?? 0) + 1,
  })
  // The ballots are counted on the old state, before the votes left go down. With two ballots, a
  // total of 10 becomes 12.
  return withAwards(
    { ...state, voteNum: Number(state.voteNum ?? 0) + ballotsOf(state).length },
    state.rewardList.map((award) => (getsVote(award) ? counted(award) : award)),
  )
}

/**
 * Both time limits are strict: at exactly the start or the end of voting, neither time check
 * objects.
 */
export const voteObstacle = (state: VoteState, times: Times, now: number) =>
  firstMessage(
    parseTime(times.voteStartTime) > now && '活动时间未开始，暂时无法投票',
    parseTime(times.voteEndTime) < now && '本次活动已结束！',
    state.disabledCheckedAll && '投票次数已达上限！',
  )
