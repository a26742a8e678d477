import { shallowReactive } from 'vue'
import { searchUserList } from '@/api/video/front/search'
import type { AuthorRow } from '@/api/video/front/video'
import { setFollow } from '@/features/works/actions'
import { isOn } from '@/features/works/rules'
import { requireLogin } from '@/utils/loginGate'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

/**
 * Finds anchors (主播) by a keyword, and lets the member follow them. With `firstFew`, it loads only that many anchors,
 * and takes their new number of fans from the response to a follow.
 */
export function useAnchors(keyword: () => string, firstFew?: number) {
  const anchors = usePagedList(searchUserList, {
    query: () => ({ keyword: keyword(), type: 'anchor' as const }),
    read: ({ list, pagination }) => ({ rows: (list ?? []).map(shallowReactive), hasMore: hasMorePages(pagination) }),
    report: sayNothing,
    ...(firstFew && { pageSize: firstFew, immediate: false, onBottom: false }),
  })

  const collect = useSubmit(
    async (anchor: AuthorRow) => {
      if (!requireLogin()) return
      const follows = !isOn(anchor.isFollow)
      const { data } = await setFollow(anchor.authorId, follows)
      anchor.isFollow = follows
      anchor.fansNum = (firstFew ? data?.FansNum : undefined) ?? Number(anchor.fansNum ?? 0) + (follows ? 1 : -1)
    },
    { each: ({ authorId }) => authorId },
  )

  return { anchors, collect }
}
