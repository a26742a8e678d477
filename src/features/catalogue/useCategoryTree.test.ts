import { expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { owner } from '@/platform/owner'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { useCategoryTree } from './useCategoryTree'

const sent = vi.hoisted(() => [] as string[])
const network = vi.hoisted(() => ({ isDown: false }))
vi.mock('@/api/goods/front/goodsCategoryInit', () => ({
  goodsCategoryInitGetCategoryInitTree: async () => ({
    code: 200,
    data: [
      { id: 1, children: [{ id: 11 }, { id: 12 }] },
      { id: 2, children: null },
    ],
  }),
  goodsCategoryInitGetCategoryGoods: async ({ categoryInitId, current, sort, goodsIds }: Record<string, unknown>) => {
    sent.push(`${categoryInitId} page ${current} "${sort}" after ${goodsIds || 'none'}`)
    if (network.isDown) throw new TransportFailure('')
    return { code: 200, data: { list: [{ goodsId: `${categoryInitId}-${current}` }], pagination: { total: 2 } } }
  },
}))

const settled = () => new Promise((resolve) => setTimeout(resolve))

test('goods are requested in the chosen order; for further pages, the request names the goods already listed', async () => {
  const tree = useCategoryTree(new Page('/pages/category/category', {}))
  const steps = [
    tree.getCategoryInitTree,
    tree.goods.more,
    tree.goods.more,
    () => tree.handleSort('actual_sales'),
    () => tree.handleSort('actual_sales'),
    () => tree.handleSort('goods_price'),
    () => tree.switchLeftCategory(1),
    () => tree.switchLeftCategory(1),
    () => tree.handleSort('goods_price'),
    () => tree.switchTopCategory(1),
    tree.getCategoryInitTree,
  ]
  for (const step of steps) {
    void step()
    await settled()
  }
  expect(sent).toEqual([
    '11 page 1 "" after none',
    '11 page 2 "" after 11-1',
    '11 page 1 "actual_sales asc" after none',
    '11 page 1 "actual_sales desc" after none',
    '11 page 1 "goods_price asc" after none',
    '12 page 1 "goods_price asc" after none',
    '12 page 1 "goods_price desc" after none',
    '11 page 1 "" after none',
  ])
})

test('after a logout, the goods are loaded again from the first page', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  owner.become(5)
  const page = new Page('/pages/category/category', {})
  const { result: tree } = onPage(() => useCategoryTree(page), page)
  await tree.getCategoryInitTree()
  await settled()
  storage.remove('USER_ACCESS_TOKEN')
  owner.become(undefined)
  page.fire('show')
  expect(sent.at(-1)).toBe('11 page 1 "" after none')
  expect(tree.goods.state).toBe('first_loading')
})

test('goods whose first request got no response are requested again; loaded goods are not', async () => {
  const page = new Page('/pages/category/category', {})
  const { result: tree } = onPage(() => useCategoryTree(page), page)
  network.isDown = true
  await tree.getCategoryInitTree()
  await settled()
  network.isDown = false
  sent.length = 0
  for (let time = 0; time < 2; time++) {
    page.invalidate()
    page.renew()
    await settled()
  }
  expect([sent, tree.goods.rows.length]).toEqual([['11 page 1 "" after none'], 1])
})
