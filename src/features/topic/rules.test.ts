/*
 * Checks how a topic entry is read from a query or a scene, and which path and web link are built
 * from it for sharing.
 */
import { expect, test } from 'vitest'
import { isShortLink, readEntry, shareOf } from './rules'

/**
 * Here parentJinGang is fixed at 1, so this fits only entries with that flag set.
 */
const chain = (ids: string) => `&isJinGang=1&zhuangTiIds=${ids}&navigationId=9&parentJinGang=1`

// [opened with, query, end of the shared path, [isJinGang, parentJinGang]]. In a scene, the flag "0" counts as 1.
test.each([
  ['no topic chain', { id: '21', isJinGang: '0', parentJinGang: '0', zhuangTiIds: '1,2' }, '21', [0, 0]],
  [
    'a chain of five topics',
    { id: '21', isJinGang: '1', parentJinGang: '1', zhuangTiIds: '1%2C2,3,4,5', navigationId: '9' },
    `21${chain('1,2,3,4')}`,
    [1, 1],
  ],
  [
    'a scene, where "0" counts as set',
    { id: '3', isJinGang: '0', scene: '21%252C0%252C7%252C9%252C0' },
    `21${chain('7')}`,
    [1, 1],
  ],
  ['a scene that holds only the topic id', { id: '3', isJinGang: '1', scene: '21' }, '21', [0, 0]],
  ['no query', {}, '', [0, 0]],
])('chain and share path of a topic opened with %s', (_, query, address, flags) => {
  // A scene is decoded twice: `%252C` becomes `%2C`, then a comma. The long example thus splits
  // into 21, 0, 7, 9 and 0, and its 21 replaces the query's id 3.
  const entry = readEntry(query)
  expect([entry.isJinGang, entry.parentJinGang]).toEqual(flags)
  expect(shareOf(entry, {}).path).toBe(`/pages/index/topic?id=${address}`)
})

test('the shared web link names the host app, the path does not', () => {
  const entry = readEntry({ id: '21', isJinGang: '1', parentJinGang: '1', zhuangTiIds: '1', navigationId: '9' })
  const { title, path, link } = shareOf(entry, { name: '年货节' }, 'dravix')
  expect([title, path, link]).toEqual([
    '年货节',
    `/pages/index/topic?id=21${chain('1')}`,
    `pages/index/topic?id=21&app=dravix${chain('1')}`,
  ])
})

// The key `amp;isShort` arises when a link containing `&amp;` is split at `&`.
test.each([
  [{ isShort: '1' }, true],
  [{ id: '21', 'amp;isShort': '1' }, true],
  [{ id: '21' }, false],
])('the query %o belongs to a short link: %s', (query, short) => expect(isShortLink(query)).toBe(short))
