import { beforeEach, expect, test, vi } from 'vitest'
import { tabBar } from '@/platform/page'
import { storage } from '@/platform/storage'
import { shownToast } from '@/platform/ui'
import { getCartNum } from './cartBadge'

const setBadge = vi.spyOn(tabBar, 'setBadge')
let answers: (() => Promise<Response>)[]
const says = (body: object) => async () => new Response(JSON.stringify(body))

beforeEach(() => {
  storage.clear()
  setBadge.mockClear()
  shownToast.value = null
  vi.stubGlobal('fetch', () => answers.shift()!())
})

const shop = (...pieces: number[]) => ({ promotionCartGroupList: [{ cartList: pieces.map((buyNum) => ({ buyNum })) }] })

test('a guest’s cart counts lines, not pieces', async () => {
  expect(await getCartNum()).toBe(0)
  storage.set('cart_list', { storeCartGroupList: [shop(5), shop(2)] })
  expect(await getCartNum()).toBe(2)
  expect(setBadge.mock.calls).toEqual([
    [3, ''],
    [3, 2],
  ])
})

test('a member’s badge: unchanged while muted or with onTab: false, cleared by an empty cart', async () => {
  storage.set('USER_ACCESS_TOKEN', 't')
  answers = [
    says({ state: 200, data: 3 }),
    says({ state: 200, data: 3 }),
    says({ state: 200, data: 0 }),
    says({ state: 255, msg: '稍后再试' }),
    () => Promise.reject(new Error('no network')),
  ]
  expect(await getCartNum({ onTab: false })).toBe(3)
  expect(await getCartNum({ muted: () => true })).toBe(3)
  expect(setBadge).not.toHaveBeenCalled()
  expect(await getCartNum({ muted: () => true })).toBe(0)
  expect(setBadge.mock.calls).toEqual([[3, '']])
  expect(await getCartNum()).toBeUndefined()
  expect(shownToast.value?.text).toBe('稍后再试')
  expect(await getCartNum()).toBeUndefined()
})

test('a late response does not overwrite a newer count', async () => {
  storage.set('USER_ACCESS_TOKEN', 't')
  let late = () => {}
  answers = [
    () => new Promise((resolve) => (late = () => resolve(new Response('{"state":200,"data":9}')))),
    says({ state: 200, data: 1 }),
  ]
  const first = getCartNum()
  await getCartNum()
  late()
  await first
  expect(setBadge.mock.calls).toEqual([[3, 1]])
})
