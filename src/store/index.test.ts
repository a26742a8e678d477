/*
 * Tests the store together with the session and the stored keys behind it. The cases follow a
 * member through login, logout, expiry and a host app's login, and check after each step what is
 * kept and what is removed. The rest covers the seller's tabs and the answers to a permission
 * request. Each test starts with empty storage and a new store.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import * as permissions from '@/platform/permissions'
import { storage } from '@/platform/storage'
import { question, shownNotice } from '@/platform/ui'
import { session, useStore } from '.'
import { renewStores } from './define'

vi.mock('@/platform/permissions', { spy: true })

let store: ReturnType<typeof useStore>
const login = { access_token: 'a', refresh_token: 'r', memberId: 7 }

beforeEach(() => {
  // Has to come before `useStore()`, because a new store reads its chat data from storage when it
  // is created.
  storage.clear()
  renewStores()
  store = useStore()
  store.setUserType('member')
})

test('logout removes the member’s data, so that the next member finds none', () => {
  // `setUserType()` has already stored some keys, such as 'tabBarList'. They are left out of the
  // comparison below.
  const before = { ...localStorage }
  storage.set('fromurl', { url: '/pages/cart/cart' })
  store.login(login)
  store.setUserCenterData({ memberId: 7 })
  // Signs in on both sides, since the session keeps one login record per side and logout has to
  // remove both.
  store.setUserType('storeMember')
  store.login(login)
  store.saveChatBaseInfo({ storeId: 3 })
  expect(Object.keys(storage.get('userInfoList')!)).toEqual(['member', 'storeMember'])
  for (const key of ['STORE_STATUS', 'SELLER_INFO', 'STORE_ACCESS_TOKEN', 'cacheRegisterFrm1']) storage.set(key, 'old')

  store.logout()
  const left = Object.keys(localStorage).filter((key) => !(key in before))
  // The address to return to outlives the logout, and the statistics record is written anew with
  // member 0.
  expect(left.sort()).toEqual(['fromurl', 'ryxStatCommonProperty'])
  expect(storage.get('ryxStatCommonProperty')).toMatchObject({ memberId: 0 })
  expect(store).toMatchObject({
    hasLogin: false,
    userCenterData: {},
    chatBaseInfo: {},
    isMemberType: 'storeMember',
  })
  store.login({ ...login, memberId: 8 })
  // The side is still 'storeMember' after the logout, so the new login is stored there, and the
  // former 'member' record hasn't come back.
  expect(storage.get('userInfoList')).toEqual({ storeMember: { ...login, memberId: 8 } })
})

test('a union shop has no "客服" tab, but other shops have it', () => {
  const tabs = () => store.tabBarList.map(({ text }) => text)
  storage.set('SELLER_INFO', { webStoreType: 3 })
  store.setUserType('storeMember')
  expect(tabs()).toEqual(['首页', '商品', '订单'])
  storage.set('SELLER_INFO', { webStoreType: 1 })
  // The tabs are worked out inside `setUserType()`, so a change of the shop's type shows after
  // another call.
  store.setUserType('storeMember')
  expect(tabs()).toEqual(['首页', '商品', '订单', '客服'])
  expect(storage.get('tabBarList')).toHaveLength(4)
})

test('a host app’s login is stored with the member’s record', () => {
  const member = { memberId: 7, memberMobile: '13800138000', memberName: 'old' }
  const given = { access_token: 'a', refresh_token: 'r', isShop: 1, memberName: '小王', storeName: '' }
  store.appSetToken(JSON.stringify({ ...given, memberInfoData: member }))
  // The name given beside the record replaces 'old', while the empty `storeName` is dropped and
  // the phone number stays.
  expect(storage.get('USER_INFO')).toEqual({ ...member, memberName: '小王' })
  // The host's `isShop` switches the stored side at once, but the store's own side waits for
  // `setUserType()`.
  expect([storage.get('isMemberType'), store.isMemberType]).toEqual(['storeMember', 'member'])
  expect([storage.get('USER_ACCESS_TOKEN'), storage.get('STORE_REFRESH_TOKEN')]).toEqual(['a', 'r'])
  expect(store.chatBaseInfo).toMatchObject({ memberName: '小王', storeId: 0 })
  store.appSetToken(JSON.stringify(given))
  // Without a member record, the chat identity is stored in its place, empty values included.
  expect(storage.get('USER_INFO')).toEqual(store.chatBaseInfo)
  expect(() => store.appSetToken('no json')).toThrow()
})

test('a host app’s login removes another member’s data, with or without a member id', () => {
  const given = { access_token: 'a', refresh_token: 'r', memberInfoData: { memberId: 7 } }
  store.appSetToken(JSON.stringify(given))
  expect([store.hasLogin, session.memberId]).toEqual([true, 7])
  storage.set('addressId', 5)
  session.keepShop({ storeId: 3, storeName: '阿福山货铺' })
  // A new token for the same member keeps the address but drops the remembered shop.
  store.appSetToken(JSON.stringify({ ...given, access_token: 'b' }))
  expect([storage.get('addressId'), session.shop]).toEqual([5, undefined])
  store.appSetToken(JSON.stringify({ ...given, memberInfoData: { memberId: 8 } }))
  expect([storage.get('addressId'), session.memberId]).toEqual([undefined, 8])

  storage.set('addressId', 5)
  // Without an id it is unknown whether this is still member 8, so the data goes.
  session.begin({ access_token: 'of the container', refresh_token: 'r' })
  expect([storage.get('addressId'), session.memberId, store.hasLogin]).toEqual([undefined, undefined, true])
  store.login(login)
  expect(storage.get('ryxStatCommonProperty')).toMatchObject({ memberId: 7 })
})

test('an expired login keeps the member’s data until another member signs in', () => {
  const come = (memberId: number) => session.begin({ access_token: 'b', refresh_token: 'r', memberId })
  store.login(login)
  storage.set('addressId', 5)
  session.expire()
  expect([store.hasLogin, store.userCenterData, storage.get('addressId')]).toEqual([false, {}, 5])
  come(7)
  expect(storage.get('addressId')).toBe(5)
  store.login(login)
  session.expire()
  // A guest's late request can also report an expired login.
  session.expire()
  // Even after two expiries the session still knows that the data belongs to member 7, so member 8
  // doesn't find it.
  come(8)
  expect(storage.get('addressId')).toBeUndefined()
})

test.each([
  [1, true],
  [0, false],
  [-1, false],
  [{ code: 3, message: 'x' }, false],
] as const)('a permission request answered with %o sets the permission to %s', async (answer, granted) => {
  vi.mocked(permissions.askPermission).mockImplementation(async () => {
    // Checked inside the mock, because the explanation must be visible while the system is asking,
    // not just before or after.
    expect(shownNotice.value?.title).toBe('摄像头拍照权限说明')
    return answer
  })
  const settings = vi.mocked(permissions.openAppSettings).mockReset()
  expect(await store.requestPermissions('CAMERA')).toEqual(answer)
  expect(store.CAMERA).toBe(granted)
  // -1 and an error object can't be solved by asking again, so these two cases open the dialog
  // that leads to the settings.
  const forGood = answer !== 1 && answer !== 0
  expect(!!question.value).toBe(forGood)
  question.value?.answer(true)
  // The code after the dialog's answer runs in a microtask, so the settings and the removed notice
  // can't be checked at once.
  await Promise.resolve()
  await Promise.resolve()
  expect(settings).toHaveBeenCalledTimes(forGood ? 1 : 0)
  expect(shownNotice.value).toBeNull()
})

test('on iOS the app requests no permission, because the system does', async () => {
  store.isIos = true
  vi.mocked(permissions.askPermission).mockReset()
  expect(await store.requestPermissions('CAMERA')).toBe(1)
  expect(permissions.askPermission).not.toHaveBeenCalled()
})
