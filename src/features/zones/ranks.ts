/*
 * Builds the share path of rankings and holds the state of their page, where three loads follow
 * one another. The categories select one category, this loads its types, and the loaded types
 * start the cards. Types and cards therefore don't load by themselves, and both read the chosen
 * ids when they are requested.
 */
import { ref } from 'vue'
import { rankCategoryList, rankList } from '@/api/goods/front/rank'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** Returns the path for sharing one ranking or, without `rankId`, the page of all rankings. */
export function rankAddress(rankId?: string, chain?: Record<string, Id>) {
  // Values are joined as they are, so a list such as "7,21" keeps its comma.
  const query = Object.entries({ ...(rankId !== undefined && { rankId }), ...chain })
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
  return `standard/rank/${rankId === undefined ? 'aggr' : 'detail'}${query && `?${query}`}`
}

export function useRankLists() {
  const page = usePage()
  const categoryId = ref<Id>('')
  /** Undefined until the user has tapped a type. */
  const typeId = ref<Id>()

  const cards = usePagedList(rankList, {
    immediate: false,
    query: () => ({ categoryId: categoryId.value, typeId: typeId.value }),
    read: (data) => ({ rows: data.rankList ?? [], hasMore: hasMorePages(data.pagination) }),
    report: sayNothing,
  })
  // Asks for the first page of rankings only to get its types; the cards are then requested
  // separately.
  const types = useLoad(
    async () =>
      (await dataOf(rankList({ current: 1, pageSize: 10, categoryId: categoryId.value }), null))?.typeList ?? [],
    { immediate: false, onLoad: () => void cards.reload(), report: sayNothing },
  )

  function chooseCategory(id: Id) {
    categoryId.value = id
    // A type belongs to its category, so the old one must not reach the next request for cards.
    typeId.value = undefined
    cards.reset()
    void types.reload({ keep: false })
  }

  function chooseType(id: Id) {
    typeId.value = id
    void cards.reload()
  }

  const categories = useLoad(() => rowsOf(rankCategoryList()), {
    fill(all) {
      // Ids are compared as text, because the link holds strings. An unknown id selects the first
      // category; an empty list selects none.
      const first = all.find((one) => String(one.categoryId) === page.query.categoryId) ?? all[0]
      if (first) chooseCategory(first.categoryId)
    },
    report: sayNothing,
  })

  return { categories, categoryId, types, typeId, cards, chooseCategory, chooseType }
}
