import { beforeEach, expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useStore } from '@/store'
import { changeTab, switchToSeller } from './side'
import { renewStores } from '@/store/define'

vi.useFakeTimers()
const relaunch = vi.spyOn(router, 'relaunch').mockReturnValue(null)
let answers: Record<string, object>
vi.stubGlobal('fetch', async (url: string) => {
  const body = answers[url.split('/').at(-1)!]
  if (!body) throw new Error('no network')
  return new Response(JSON.stringify(body))
})

beforeEach(() => {
  storage.clear()
  renewStores()
  useStore().login({ access_token: 'a', refresh_token: 'r', memberId: 7 })
  relaunch.mockClear()
})

const switched = { state: 200, data: { vendorId: 9, memberId: 7 } }
const noShop = (applyState?: number) => ({ memberSwitchSeller: { state: 267, msg: '没有网店', data: { applyState } } })

test.each([
  [
    'with a shop',
    { memberSwitchSeller: switched, detail: { code: 200, data: { storeId: 3 } } },
    'storeMember',
    '/seller_pages/index/index',
  ],
  [
    'whose shop the backend refuses',
    { memberSwitchSeller: switched, detail: { code: 255, msg: '已关闭' } },
    'member',
    '/pages/index/index',
  ],
  ['whose shop fails to load', { memberSwitchSeller: switched }, 'member', undefined],
  ['who has not applied for a shop', noShop(0), 'storeMember', '/seller_register/operate/index/registerSucess'],
  [
    'under review, without a member id in the response',
    { memberSwitchSeller: { state: 267, data: { applyState: 2, memberId: null } } },
    'storeMember',
    '/seller_register/operate/index/registerResult',
  ],
  ['under review', noShop(2), 'storeMember', '/seller_register/operate/index/registerResult'],
  ['whose application is settled', noShop(4), 'storeMember', '/seller_register/operate/index/registerResult'],
  ['in an unknown state', noShop(), 'member', undefined],
  ['whom the backend refuses', { memberSwitchSeller: { state: 255, msg: '不行' } }, 'member', undefined],
  ['without network', {}, 'member', undefined],
])('changing to the seller side: a member %s', async (_member, given, side, page) => {
  answers = given
  const done = changeTab().catch(() => 'refused')
  await vi.runAllTimersAsync()
  expect(await done).toBe(side === 'storeMember' ? undefined : 'refused')
  expect(relaunch.mock.calls).toEqual(page ? [[page]] : [])
  expect([useStore().isMemberType, storage.get('userInfo')?.memberId]).toEqual([side, 7])
  expect(Number(storage.get('STORE_STATUS')) === 200).toBe(page === '/seller_pages/index/index')
})

test('a seller who has entered the shop before changes sides without a request', async () => {
  answers = {}
  storage.set('STORE_STATUS', 200)
  await changeTab()
  expect(relaunch).toHaveBeenCalledWith('/seller_pages/index/index')
})

test.each([
  ['its application is known to be settled', { isSettled: true }, 2],
  ['the response says that its application is settled', {}, 4],
])('the owner enters a shop although the switch request answers "no shop", if %s', async (_, options, applyState) => {
  answers = { ...noShop(applyState), detail: { code: 200, data: { storeId: 3, vendorId: 9 } } }
  await switchToSeller({ shopOnly: true, ...options })
  expect(relaunch.mock.calls).toEqual([['/seller_pages/index/index']])
  expect([useStore().isMemberType, storage.get('pushShop')]).toEqual(['storeMember', 9])
})

test('a member whose shop is not open yet is refused where only shops are allowed', async () => {
  answers = { ...noShop(2), detail: { code: 200, data: { storeId: 3, vendorId: 9 } } }
  await expect(switchToSeller({ shopOnly: true })).rejects.toThrow('没有网店')
  expect(useStore().isMemberType).toBe('member')
})
