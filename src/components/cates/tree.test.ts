import { expect, test } from 'vitest'
import { around, cateTree, pathsText, shownRows, tickedPaths, touchedLeaves } from './tree'

const node = (categoryId: number, ...children: object[]) => ({
  categoryId,
  categoryName: `类目${categoryId}`,
  grade: String(categoryId).length,
  children: children as [],
})
const market = [node(1, node(11, node(111), node(112)), node(12, node(121))), node(2, node(21)), node(3)]
const bound = (a: number, b: number, c: number) => ({ goodsCategoryId1: a, goodsCategoryId2: b, goodsCategoryId3: c })

test('the shop’s categories start ticked and open; all leaves of their first-level category are found', () => {
  const tree = cateTree(market, [bound(1, 11, 112)])
  expect(shownRows(tree, false).map(({ categoryId }) => categoryId)).toEqual([1, 11, 111, 112, 12, 2, 3])
  expect(pathsText(tickedPaths(tree))).toBe('1-11-112')
  expect(touchedLeaves(tree)).toEqual([111, 112, 121])
  expect(tree[0].children![0].children![1].jid).toBe('#1#-#11#-#112#')
})

test('a ticked category without a third level gives a path of one or two ids', () => {
  expect(tickedPaths(cateTree(market, [bound(2, 21, 0), bound(3, 0, 0)]))).toEqual([[2, 21], [3]])
})

test('a branch that a search has hidden shows no rows, but its ticks are still sent', () => {
  const tree = cateTree(market, [bound(1, 12, 121)])
  tree[0].isHidden = true
  expect([shownRows(tree, false).length, shownRows(tree, true).length]).toEqual([2, 6])
  expect(pathsText(tickedPaths(tree))).toBe('1-12-121')
})

test.each([
  ['维生素ABC片', 'abc', ['维生素', '片']],
  ['茶(散装)', '(', ['茶', '散装)']],
  ['大米', '.', ['大米']],
  ['大米', '', ['大米']],
])('the name "%s" is split at the keyword "%s"', (name, keyword, parts) => expect(around(name, keyword)).toEqual(parts))
