/*
 * Checks how agreement tables are restyled and which guide settings count as readable.
 */
import { expect, test } from 'vitest'
import { readGuide, tidyTables } from './rules'

test('tables lose their sizes and styles and get thin borders', () => {
  // Covers upper-case tags, a line break before an attribute, and `<tdx`, which must not be taken
  // for `<td`. `<th>` keeps its width.
  const html =
    '<TABLE border="1" width=900><tr class="a"><th width="9">名</th><td\nstyle="x">值</td><TD>二</TD></tr></TABLE><tdx a>'
  const cell = '<td style="border: 1px solid #999; word-break: break-all;">'
  expect(tidyTables(html)).toBe(
    `<table style="border-collapse: collapse"><tr><th width="9">名</th>${cell}值</td>${cell}二</TD></tr></TABLE><tdx a>`,
  )
})

const guide = (type: string, data: unknown, on = 1) => [JSON.stringify({ switch: on, type, data })]

// One picture stays an image, while two make a swiper.
test.each([
  [guide('image', ['a']), { type: 'image', url: ['a'] }],
  [guide('image', ['a', 'b']), { type: 'swiper', url: ['a', 'b'] }],
  [guide('video', ['v']), { type: 'video', url: ['v'] }],
  [guide('image', ['a'], 0), null],
  [guide('image', []), null],
  [guide('pdf', ['a']), null],
  [[''], null],
  [['null'], null],
  [['{broken'], null],
  [undefined, null],
])('the guide setting %o is read as %o', (data, shown) => {
  expect(readGuide({ state: 200, data: data as string[] })).toEqual(shown)
  // The same data gives null under another state, even where it is readable.
  expect(readGuide({ state: 255, data: data as string[] })).toBeNull()
})
