import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { readEntry } from './rules'
import { useShopDeco } from './useShopDeco'

const ON_SALE = 3
const OFF_SALE = 2
const goods = (state: number) => ({ url_type: 'goods', info: { state } })
let shown: object[]
vi.mock('@/api/system/front/deco', () => ({
  decoStoreIndex: async () => ({ state: 200, data: { data: JSON.stringify([{ type: 'lunbo', data: shown }]) } }),
}))

test.each([
  ['some goods that are no longer sold', true, [goods(ON_SALE), goods(OFF_SALE)]],
  ['only goods that are no longer sold', false, [goods(OFF_SALE)]],
])('a shop whose decoration has %s opens on its decoration: %s', async (_, isDecorated, data) => {
  shown = data
  const found: boolean[] = []
  const { result, close } = onPage(() => {
    const deco = useShopDeco(readEntry({ vid: '12' }), () => found.push(deco.decorated.value))
    return deco
  })
  await result.home.reload()
  expect(found).toEqual([isDecorated])
  close()
})
