import { ref } from 'vue'
import { voteApplicationGetAllList, voteApplicationGetList, type Visitor } from '@/api/school/front/voteApplication'
import { bus, usePage } from '@/platform/page'
import { session } from '@/store/session'
import { retryUntilAnswered } from '@/utils/answers'
import { usePagedList } from '@/utils/pagedList'
import { sayNothing, type Report } from '@/utils/request'
import type { Id } from '@/utils/types'

export const TOTAL_RANKING = -1

/** Returns the member's data in the form that vote requests need. `missing` replaces absent fields. */
export function visitor(missing?: string): Visitor {
  const member = session.member ?? {}
  return {
    phone: member.memberMobile ?? missing,
    uid: member.memberId ?? missing,
    userName: member.memberName ?? missing,
    userNickname: member.memberNickName ?? missing,
  }
}

interface Options {
  activityId?: Id
  awards: () => { rewardId: Id; rewardName: string }[]
  /** Runs before each page of entries is requested. */
  prepare?: () => unknown
  /** Reloads the campaign's figures after the user has voted on another page. */
  renewFigures: () => Promise<unknown>
  onBottom?: boolean
  report?: Report
}

/** The paged list of a campaign's entries, filtered by award tab and search text. */
export function useRanking({ activityId, awards, prepare, renewFigures, ...listOptions }: Options) {
  const page = usePage()
  const activeIndex = ref(TOTAL_RANKING)
  let keyword = ''

  const lists = usePagedList(
    async ({ current }) => {
      await prepare?.()
      const award = awards()[activeIndex.value]
      const everyId = awards().map((one) => one.rewardId)
      const data = { activityId, rewardId: award?.rewardId ?? everyId.join(), keyword: keyword || undefined, current }
      return award ? voteApplicationGetList(data) : voteApplicationGetAllList(data)
    },
    {
      ...listOptions,
      immediate: false,
      read: ({ list, pagination }) => ({ rows: list ?? [], hasMore: !!list && list.length === pagination?.pageSize }),
    },
  )

  let isOutdated = false
  bus.on('voteCast', () => (isOutdated = true))
  page.on('show', () => {
    if (isOutdated && lists.rows.length) {
      void lists.refresh()
      retryUntilAnswered(page, renewFigures).catch(sayNothing)
    }
    isOutdated = false
  })

  return {
    awards,
    activeIndex,
    lists,
    changeNav(index: number) {
      activeIndex.value = index
      void lists.reload()
    },
    onSearch(text: string) {
      keyword = text.trim()
      void lists.reload()
    },
  }
}

export type Ranking = ReturnType<typeof useRanking>
