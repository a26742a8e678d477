/*
 * Tests how a shop's home loads its decoration, with the backend call replaced by a settable
 * answer. Each test sets `backend.answer`, mounts the composable on a page, reloads and then
 * closes the page.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { readEntry } from './rules'
import { useShopDeco } from './useShopDeco'

const ON_SALE = 3
const OFF_SALE = 2
const goods = (state: number) => ({ url_type: 'goods', info: { state } })
/**
 * Vitest moves `vi.mock` above the imports, so the object that its factory reads must be hoisted
 * as well.
 */
const backend = vi.hoisted(() => ({ answer: '' as unknown }))
vi.mock('@/api/system/front/deco', () => ({ decoStoreIndex: async () => backend.answer }))

test.each([
  ['some goods that are no longer sold', true, [goods(ON_SALE), goods(OFF_SALE)]],
  ['only goods that are no longer sold', false, [goods(OFF_SALE)]],
])('a shop whose decoration has %s opens on its decoration: %s', async (_, isDecorated, data) => {
  // The decoration is JSON text inside the response, so it is encoded separately.
  backend.answer = { state: 200, data: { data: JSON.stringify([{ type: 'lunbo', data }]) } }
  const found: boolean[] = []
  const { result, close } = onPage(() => {
    // The callback reads `deco`, so it may run only after `useShopDeco` has returned.
    const deco = useShopDeco(readEntry({ vid: '12' }), () => found.push(deco.decorated.value))
    return deco
  })
  await result.home.reload()
  // One entry also proves that the callback ran exactly once.
  expect(found).toEqual([isDecorated])
  close()
})

test.each([
  ['12', { state: 257 }, { closed: true }],
  ['', '', { closed: true }],
  // A gateway that is overloaded may send nothing. The page then retries.
  ['12', '', undefined],
])('the shop "%s" with the response %o loads as %o', async (vid, answer, data) => {
  backend.answer = answer
  const { result, close } = onPage(() => useShopDeco(readEntry({ vid }), () => {}))
  await result.home.reload()
  if (data) expect(result.home.data).toMatchObject(data)
  else expect([result.home.data, result.home.failed]).toEqual([undefined, true])
  close()
})
