import { inject, provide, ref, shallowRef, type InjectionKey } from 'vue'
import {
  voteApplicationAddVisitLog,
  voteApplicationGetAllList,
  voteApplicationGetList,
  type VoteApplication,
} from '@/api/school/front/voteApplication'
import { voteDecoIndex, type VoteSummary } from '@/api/school/front/voteDeco'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { isSignedIn } from '@/utils/login'
import { usePagedList } from '@/utils/pagedList'
import { dataOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const TOTAL_RANKING = -1

/** The vote campaign of a topic page: its figures, and the entries of the marked award by pages. */
export function provideVotes(host: { decoId?: Id }) {
  const { query } = usePage()
  // A campaign that was opened before must not show in the forms of this page's.
  storage.remove('VOTE_ACTIVITY_CONFIG_DATA')
  const voteTotalInfo = shallowRef<Partial<VoteSummary>>({})
  const voteRewardList = shallowRef<NonNullable<VoteSummary['voteRewardDecoList']>>([])
  const activeIndex = ref(TOTAL_RANKING)
  const shared = shallowRef<VoteApplication | null>(null)
  let keyword = ''
  /** Ids of the awards whose figures are still to come. */
  let rewardIds: Id | null = null

  async function loadSummary() {
    const summary = await dataOf(voteDecoIndex({ decoId: host.decoId || query.id, rewardIds: rewardIds! }))
    voteTotalInfo.value = summary
    voteRewardList.value = summary.voteRewardDecoList ?? []
    rewardIds = null
  }

  const lists = usePagedList(
    async ({ current }) => {
      if (rewardIds !== null) await loadSummary()
      const award = voteRewardList.value[activeIndex.value]
      const rewardId = award ? award.rewardId : voteRewardList.value.map((one) => one.rewardId).join(',')
      const data = { rewardId, keyword: keyword || undefined, current }
      return award ? voteApplicationGetList(data) : voteApplicationGetAllList(data)
    },
    {
      immediate: false,
      onBottom: false,
      read: ({ list, pagination }) => ({ rows: list ?? [], hasMore: list?.length === pagination?.pageSize }),
    },
  )

  const votes = {
    voteTotalInfo,
    voteRewardList,
    activeIndex,
    lists,
    shared,
    /** The page was opened from a link shared by a host app, which shares on its own. */
    canShare: !query.app,

    getVoteSortLists(vote_ids: Id) {
      rewardIds = vote_ids
      return lists.reload()
    },
    changeNav(index: number) {
      activeIndex.value = index
      void lists.reload()
    },
    onSearch(text: string) {
      keyword = text.trim()
      void lists.reload()
    },
    goVoteDetails({ activityId, applicationId }: VoteApplication) {
      router.navigate({ path: '/vote/details/index', query: { activityId, applicationId } })
    },
    onShare(entry: VoteApplication) {
      shared.value = entry
      if (!isSignedIn()) return
      const { memberMobile, memberId, memberName, memberNickName } = storage.get('USER_INFO') ?? {}
      const visitor = { phone: memberMobile, uid: memberId, userName: memberName, userNickname: memberNickName }
      const { activityId, applicationId } = entry
      voteApplicationAddVisitLog({ activityId, applicationId, ...visitor }).catch(sayNothing)
    },
  }
  provide(key, votes)
  return votes
}

const key: InjectionKey<ReturnType<typeof provideVotes>> = Symbol('votes')
export const useVotes = () => inject(key)!
