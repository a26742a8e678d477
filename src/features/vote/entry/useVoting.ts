import { shallowRef } from 'vue'
import { userVoteAddNew } from '@/api/school/front/userVote'
import { voteApplicationGetVoteInfo, type VoteInfo } from '@/api/school/front/voteApplication'
import { visitor } from '@/components/deco/vote/ranking'
import { bus, usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, isOutcomeUnknown, Refusal, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { afterVote, ballotsOf, buildVoteState, checkboxChange, type VoteState } from './voteState'

const BRIEF_MS = 2000

/** Provides an entry's vote counts, the ticked awards and the vote itself. */
export function useVoting(
  ids: { activityId: Id; applicationId: Id },
  startsTicked: () => boolean,
  /** Waits until the backend has received the watch report that it needs before a vote. */
  reported: () => Promise<unknown> = async () => {},
) {
  const page = usePage()
  const { applicationId } = ids
  const message = shallowRef<{ text: string; title?: string; isBrief?: boolean }>()
  /** The part of the state that the next response must not replace. */
  let keeps: 'nothing' | 'ticks' | 'all' = 'nothing'

  const ask = () => dataOf(voteApplicationGetVoteInfo({ applicationId, phone: visitor().phone }))
  const voteInfo = useLoad(
    async (): Promise<VoteState> =>
      buildVoteState(await ask(), startsTicked(), keeps === 'nothing' ? undefined : voteInfo.data, keeps === 'all'),
    { immediate: false, renews: true, onLoad: () => (keeps = 'all') },
  )

  function reset(kept: 'nothing' | 'ticks' = 'nothing') {
    keeps = kept
    return voteInfo.reload()
  }

  function sayBriefly(text: string) {
    const own = (message.value = { text, isBrief: true })
    page.timeout(() => message.value === own && (message.value = undefined), BRIEF_MS)
  }

  const leftOf = (info?: VoteInfo) => String(info?.rewardList?.map(({ myLeftVoteNum }) => myLeftVoteNum))
  /** Votes left before a vote was first sent. If they have changed since, a vote without a response has counted. */
  let leftBefore: string | undefined
  const vote = duplicateGuard('vote', applicationId, {
    arrived: async () => (leftBefore && leftOf(await ask()) !== leftBefore) || undefined,
    question: '上次投票的结果尚未确认，可能已经成功。请先查看票数，避免重复投票。',
  })

  const onVoteSubmit = useSubmit(async () => {
    await page.wait(reported())
    const state = voteInfo.data!
    const rewardList = ballotsOf(state)
    if (!rewardList.length) return void (message.value = { text: '请选择后再投票' })
    if (!vote.unknown) leftBefore = leftOf(state)
    let isCast = false
    function cast() {
      isCast = true
      return page.wait(accepted(userVoteAddNew({ ...ids, rewardList, ...visitor() })))
    }
    try {
      if (await vote.send(cast, rewardList)) voteInfo.data = afterVote(state)
      // This vote or an earlier one got no response, but has counted.
      else keeps = 'ticks'
    } catch (failure) {
      if (isOutcomeUnknown(failure)) {
        reportFailure(undefined)
        bus.emit('voteCast')
        return reset('ticks')
      }
      if (!(failure instanceof Refusal)) throw failure
      sayBriefly(failure.message || '投票失败')
      return reset()
    }
    sayBriefly(isCast ? '投票成功' : '上次投票已成功')
    bus.emit('voteCast')
    void voteInfo.reload()
  })

  return {
    voteInfo,
    message,
    reset,
    onVoteSubmit,
    tick: (tapped: number | 'all') => void (voteInfo.data &&= checkboxChange(voteInfo.data, tapped)),
  }
}
