import { beforeEach, expect, test } from 'vitest'
import { useRegisterStore, type CateNode } from './register'
import { renewStores } from '../define'

let store: ReturnType<typeof useRegisterStore>

const node = (categoryId: number, categoryName: string, children?: CateNode[]): CateNode => ({
  categoryId,
  categoryName,
  grade: String(categoryId).length,
  children,
})

beforeEach(() => {
  renewStores()
  store = useRegisterStore()
  store.SetCate([
    node(1, '生鲜', [node(11, '水果', [node(111, '苹果'), node(112, '梨')]), node(12, '蔬菜', [node(121, '白菜')])]),
    node(2, '茶叶', [node(21, '绿茶', [node(211, '龙井')])]),
  ])
})

const ids = (has: (one: CateNode) => unknown, nodes = store.cate_list): CateNode['categoryId'][] =>
  nodes.flatMap((one) => [...(has(one) ? [one.categoryId] : []), ...ids(has, one.children ?? [])])
const ticked = () => ids((one) => one.is_check)

test('ticking a category ticks its children; without ticked children it loses its tick', () => {
  store.ToggleSide({ categoryId: 1, type: 'check' })
  expect(ticked()).toEqual([1, 11, 111, 112, 12, 121])
  expect(ids((one) => one.is_open)).toEqual(ticked())
  store.ToggleSide({ categoryId: 11, type: 'check' })
  store.SyncCateCheck()
  expect(ticked()).toEqual([1, 12, 121])
  store.ToggleSide({ categoryId: 121, type: 'check' })
  store.SyncCateCheck()
  expect(ticked()).toEqual([])
  store.ToggleSide({ categoryId: 211, type: 'check' })
  store.SyncCateCheck()
  expect(ticked()).toEqual([2, 21, 211])
})

test.each([
  ['a top category', '生鲜', [1, 11, 111, 112, 12, 121], []],
  ['a middle category', '水果', [1, 11, 111, 112], [1]],
  ['a category without children', '苹果', [1, 11, 111], [1, 11]],
  ['a name that occurs on two levels', '茶', [2, 21, 211], [2]],
  ['a keyword without matches', '鞋', [], []],
  ['an empty keyword', '', [1, 11, 111, 112, 12, 121, 2, 21, 211], []],
])('the category filter shows matches with their parents: %s', (_, keyword, shown, open) => {
  store.FetchAllKeyword('苹果')
  store.FetchAllKeyword(keyword)
  expect(ids((one) => !one.isHidden)).toEqual(shown)
  expect(ids((one) => one.is_open)).toEqual(open)
})

test('children loaded later join the tree, and a category is ticked only with a ticked child', () => {
  store.HeCate({ categoryId: 21, child: [node(212, '碧螺春')] })
  store.selectParentCate({ p1: 2, p2: 21, flag: true })
  expect(ticked()).toEqual([])
  store.ToggleSlide({ categoryId: 212, type: 'check' })
  store.selectParentCate({ p1: 2, p2: 21, flag: true })
  expect(ticked()).toEqual([2, 21, 212])
})
