import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { readEntry } from './rules'
import { useShopDeco } from './useShopDeco'

const goods = (state: number) => ({ url_type: 'goods', info: { state } })
let shown: object[]
vi.mock('@/api/system/front/deco', () => ({
  decoStoreIndex: async () => ({ state: 200, data: { data: JSON.stringify([{ type: 'lunbo', data: shown }]) } }),
}))

test.each([
  [[goods(3), goods(2)], true],
  [[goods(2)], false],
])('a shop whose decoration contains only the goods %j opens on its decoration: %s', async (data, isDecorated) => {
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
