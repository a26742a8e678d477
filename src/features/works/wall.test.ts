/*
 * Checks the wall of work cards: how loaded pages are split into two columns, which address a
 * tapped card opens, and how views and likes come back to that card. The address and count tests
 * run `useWall` on a test page with four works and use the real router and bus. The last test
 * mounts the `WorkWall` component to see which pages it reports as near the screen.
 */
import { createApp } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { WorkCard } from '@/api/video/front/video'
import { bus, currentAddress, router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useWall, type WallOptions } from './useWall'
import { columnsOf, topicContext } from './wall'
import WorkWall from './WorkWall.vue'

// Letters stand for works. In the last case 9 works give the left column room for 4: 'abc' fills
// three places, the empty page none, and 'd' the fourth. An odd work goes to the right column.
test.each([
  [['a'], ['', 'a']],
  [['abcde'], ['ab', 'cde']],
  [
    ['abcde', 'fghij'],
    ['abcde', 'fghij'],
  ],
  [
    ['abc', '', 'def', 'ghi'],
    ['abcd', 'efghi'],
  ],
])('the loaded pages %j are split into the columns %j', (pages, columns) => {
  const pieces = columnsOf(pages.map((page) => [...page]))
  expect(pieces.map((column) => column.flatMap(({ works, from, to }) => works.slice(from, to)).join(''))).toEqual(
    columns,
  )
})

/**
 * Views are a string and likes a number here. One more view of '9' must give 10, not '91'.
 */
const work = (videoId: number, videoType = 1): WorkCard => ({
  videoId,
  videoType,
  authorId: 8,
  videoName: '',
  clickNum: '9',
  likeNum: 4,
})

function wall(options: Partial<WallOptions>) {
  const list = { pages: [[work(1), work(2, 2), work(3), work(4, 2)]] }
  const { result: tap } = onPage(() => useWall({ list, curLabelId: 5, ...options }), router.current)
  return { list, works: list.pages[0], tap }
}

beforeEach(() => void router.relaunch('/pages/index/information'))

const discover = { keepsCounts: true, topic: topicContext({ isJinGang: '1', zhuangTiIds: '12,34', navigationId: '7' }) }
const chain = 'isJinGang=1&zhuangTiIds=12,34&navigationId=7'

// The index is the row within the column: of four works, the third is first on the right (0) and
// the second is last on the left (1). Without counts there is no index, and a post then gets the
// two ids alone.
test.each([
  [
    'a wall with topic and counts',
    2,
    discover,
    `/extra/svideo/svideoPlay?video_id=3&author_id=8&curLabelId=5&index=0&${chain}`,
  ],
  [
    'a wall with topic and counts',
    1,
    discover,
    `/extra/graphic/graphicDetail?video_id=2&author_id=8&curLabelId=5&index=1&${chain}`,
  ],
  ['a plain wall', 2, {}, '/extra/svideo/svideoPlay?video_id=3&author_id=8&curLabelId=5'],
  ['a plain wall', 1, {}, '/extra/graphic/graphicDetail?video_id=2&author_id=8'],
])('on %s, a tap on card %i opens the work with the right query', (_, at, options, address) => {
  const { works, tap } = wall(options)
  tap(works[at])
  expect(decodeURIComponent(currentAddress())).toBe(address)
})

test('new views and likes only change the card that was tapped, even after the list has changed', () => {
  const { list, works, tap } = wall(discover)
  const counts = () => works.map(({ clickNum, likeNum }) => `${clickNum}/${likeNum}`).join(' ')
  // No card has been tapped yet, so these events change nothing.
  bus.emit('updateView', 0, '3')
  bus.emit('updateLike', true, '3')
  expect(counts()).toBe('9/4 9/4 9/4 9/4')

  tap(works[2])
  bus.emit('updateView', 0, '3')
  // The tapped work is remembered as an object, so a list that grows in the meantime does not
  // matter. The events for work 1 are ignored because its id is not the tapped one.
  list.pages = [works, [work(5), work(6), work(7), work(8)]]
  bus.emit('updateLike', true, '3')
  bus.emit('updateView', 0, 1)
  bus.emit('updateLike', true, 1)
  expect(counts()).toBe('9/4 9/4 10/5 9/4')
})

test('a loaded page that is split between the two columns always counts as near the screen', () => {
  const noteSight = vi.fn()
  const pages = [1, 3, 5].map((id) => [work(id), work(id + 1)])
  const wall = document.createElement('div')
  createApp(WorkWall, { list: { pages, noteSight } }).mount(wall)
  // `skipped` tells that the browser does not render a piece. It is assigned afterwards because
  // the `Event` constructor ignores unknown options.
  const skip = () => Object.assign(new Event('contentvisibilityautostatechange'), { skipped: true })
  wall.querySelectorAll('.piece').forEach((piece) => piece.dispatchEvent(skip()))
  // Six works make columns of three, so page 2 has one piece in each column and the others have
  // one piece in total. A single piece cannot tell whether the other half of page 2 is visible, so
  // that page is reported as near both times.
  expect(noteSight.mock.calls).toEqual([
    [1, false],
    [2, true],
    [2, true],
    [3, false],
  ])
})
