/*
 * Walks through three levels of categories with a stubbed `fetch` and checks that an empty or
 * missing list below the third makes it the last.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { useCascade } from './useCascade'

afterEach(() => vi.unstubAllGlobals())

test.each([{ list: [] }, { list: null }, null])(
  'a category is the last level if the backend returns %j below it',
  async (below) => {
    const category = (categoryId: number) => ({ categoryId, categoryName: `分类${categoryId}`, isCanUse: 1 })
    vi.stubGlobal('fetch', async (address: string) => {
      // The request for the first level has no `childGrade`, so it counts as 1.
      const level = Number(new URL(address).searchParams.get('childGrade') ?? 1)
      const data = level === 1 ? [category(1)] : level > 3 ? below : { list: [category(level)] }
      return new Response(JSON.stringify({ state: 200, data }))
    })
    const cascade = useCascade()
    for (const at of [0, 1, 2]) {
      // Fails and is repeated until the list of this level has loaded.
      await vi.waitFor(() => cascade.choose(at, cascade.lists[at]![0]))
    }
    await vi.waitFor(() => expect(cascade.lists[3]).toEqual([]))
    expect(cascade.confirm()?.map(({ id }) => id)).toEqual([1, 2, 3])
  },
)
