import { inject, provide, shallowRef, type InjectionKey } from 'vue'
import { voteApplicationAddVisitLog, type VoteApplication } from '@/api/school/front/voteApplication'
import { voteDecoIndex, type VoteSummary } from '@/api/school/front/voteDeco'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { isSignedIn } from '@/utils/login'
import { dataOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { useRanking, visitor } from './ranking'

/** Provides the vote campaign of a topic page: its figures and the paged list of its entries. */
export function provideVotes(host: { decoId?: Id }) {
  const { query } = usePage()
  // Removes the settings of a campaign opened before. Otherwise the forms of this page's campaign would use them.
  storage.remove('VOTE_ACTIVITY_CONFIG_DATA')
  const voteTotalInfo = shallowRef<Partial<VoteSummary>>({})
  const shared = shallowRef<VoteApplication | null>(null)
  let rewardIds: Id = ''
  let isSummaryDue = false

  async function loadSummary() {
    voteTotalInfo.value = await dataOf(voteDecoIndex({ decoId: host.decoId || query.id, rewardIds }))
    isSummaryDue = false
  }

  const ranking = useRanking({
    awards: () => voteTotalInfo.value.voteRewardDecoList ?? [],
    prepare: () => isSummaryDue && loadSummary(),
    renewFigures: loadSummary,
    onBottom: false,
  })

  const votes = {
    voteTotalInfo,
    ranking,
    lists: ranking.lists,
    shared,
    /** False if the page was opened by a link that was shared in a host app. */
    canShare: !query.app,

    getVoteSortLists(vote_ids: Id) {
      rewardIds = vote_ids
      isSummaryDue = true
      return ranking.lists.reload()
    },
    goVoteDetails({ activityId, applicationId }: VoteApplication) {
      router.navigate({ path: '/vote/details/index', query: { activityId, applicationId } })
    },
    onShare(entry: VoteApplication) {
      shared.value = entry
      if (!isSignedIn()) return
      const { activityId, applicationId } = entry
      voteApplicationAddVisitLog({ activityId, applicationId, ...visitor() }).catch(sayNothing)
    },
  }
  provide(key, votes)
  return votes
}

const key: InjectionKey<ReturnType<typeof provideVotes>> = Symbol('votes')
export const useVotes = () => inject(key)!
