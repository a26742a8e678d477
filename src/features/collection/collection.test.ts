/*
 * Checks two rules of the goods lists: the pixel limits for sliding a row open, and that paging
 * stays complete while rows are deleted. The second part runs the list against a small backend in
 * memory.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { isOpenAfter } from './slide'
import { useShrinkingList } from './useShrinkingList'

// Columns: open before, start x, current x, current y, open after. The start y is 0 and the edge
// is 30. The last case starts at exactly 30, which still belongs to the edge.
test.each([
  ['6 px to the left open it', false, 200, 194, 0, true],
  ['5 px leave it closed', false, 200, 195, 0, false],
  ['5 px leave it open', true, 200, 195, 0, true],
  ['going back to 4 px closes it', true, 200, 196, 0, false],
  ['moving more than 150 px up or down closes it', true, 200, 100, 151, false],
  ['a slide from the edge of the screen does not open it', false, 30, 0, 0, false],
])('sliding a row: %s', (_, wasOpen, from, x, y, isOpen) =>
  expect(isOpenAfter(wasOpen, { x: from, y: 0 }, { x, y }, 30)).toBe(isOpen),
)

test.each([1, 10, 12])('after %i deletions the later pages neither skip nor repeat a row', async (count) => {
  let kept = Array.from({ length: 45 }, (_, at) => at)
  const { page, result } = onPage(() =>
    useShrinkingList({
      load: async ({ current, pageSize }) => ({
        state: 200,
        data: {
          list: kept.slice((current - 1) * pageSize, current * pageSize),
          pagination: { current, pageSize, total: kept.length },
        },
      }),
      rowsOf: (row) => [row],
      idOf: (row) => row,
      // Later rows move up at once: after one deletion page 3 starts at row 21, so row 20 would be
      // skipped if the earlier pages were not reloaded.
      remove: async (id) => ({ state: 200, data: (kept = kept.filter((row) => row !== id)) }),
    }),
  )
  const { list, del } = result
  page.fire('show')
  await vi.waitFor(() => expect(list.rows).toHaveLength(10))
  await list.more()
  // Not awaited, so that the deletions overlap with each other and with the loading below.
  list.rows.slice(3, 3 + count).forEach((row) => void del(row))
  while (list.state !== 'no_more_data') await list.more()
  expect(kept).toHaveLength(45 - count)
  // The list also reloads its earlier pages, in the background.
  await vi.waitFor(() => expect(list.rows).toEqual(kept))
})
