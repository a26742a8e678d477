import { beforeEach, expect, test, vi } from 'vitest'
import { storeSupport, type Support } from '@/features/seller/shared/profile/support'
import { onPage } from '@/platform/page/testing'
import { setCheck, setCheckAll, supportOf } from './regions'
import { useRegionTree } from './useRegionTree'

const asked: { parentCode: string; remarkCode?: string[] }[] = []
vi.mock('@/api/system/seller/region', () => ({
  // Returns two regions below each parent. Those of the third level are natural villages (自然村): `regionLevel` 6.
  mobileRegionsAmong: async (sent: (typeof asked)[0]) => {
    asked.push(sent)
    const regionLevel = [1, 5, 6][sent.parentCode.length]
    const place = (letter: string) => ({ regionCode: sent.parentCode + letter, regionName: letter, regionLevel })
    return { state: 200, data: [place('a'), place('b')] }
  },
}))
vi.mock('@/api/seller/seller/store', () => ({
  mobileStoreListHelpStore: async () => ({ state: 200, data: [7, 8].map((storeId) => ({ storeId, state: 1 })) }),
}))

const entry = (regionCode: string, ...children: object[]) => ({ regionCode, children: children as [] })
const inPart = { helpRangeType: 2, regionData: [entry('a', entry('ab'))], regionName: ['a'] }

async function opened(saved: Support = {}, isView = false) {
  storeSupport(saved)
  const { result } = onPage(() => useRegionTree(isView))
  await vi.waitUntil(() => result.tree.rows.length, { interval: 1 })
  return { ...result, a: result.tree.rows[0], b: result.tree.rows[1] }
}
beforeEach(() => void (asked.length = 0))

test('an empty choice cannot be saved; choosing every province means the whole country', async () => {
  const { tree, a, b } = await opened()
  expect(supportOf(tree)).toBeUndefined()
  setCheck(tree, [a])
  expect(supportOf(tree)).toEqual({ helpRangeType: 2, regionData: [entry('a')], regionName: ['a'] })
  setCheck(tree, [b])
  expect(supportOf(tree)).toEqual({ helpRangeType: 1, regionData: [], regionName: [] })
})

test('a partly chosen region is saved unchanged, opened or not; a tap on it chooses all of it', async () => {
  const { tree, a, getCategoryChild } = await opened(inPart)
  expect(supportOf(tree)).toEqual(inPart)
  await getCategoryChild(a)
  expect(supportOf(tree)).toEqual(inPart)
  setCheck(tree, [a])
  expect(supportOf(tree)?.regionData).toEqual([entry('a', entry('aa'), entry('ab'))])
})

test('regions below a row load once; unticking one village shop ends "whole country" but keeps the rest', async () => {
  const { tree, a, getCategoryChild } = await opened()
  setCheckAll(tree)
  await Promise.all([getCategoryChild(a), getCategoryChild(a)])
  expect(asked).toHaveLength(2)
  const [aa] = a.children
  await getCategoryChild(aa)
  setCheck(tree, [aa.children[0], aa, a])
  expect(supportOf(tree)?.regionData).toEqual([entry('a', entry('aa', entry('8')), entry('ab')), entry('b')])
})

test('the read-only view requests only the saved regions', async () => {
  const { a, getCategoryChild } = await opened(inPart, true)
  await getCategoryChild(a)
  await getCategoryChild(a.children[1])
  expect(asked.map(({ remarkCode }) => remarkCode)).toEqual([['a'], ['ab'], undefined])
})
