/*
 * Taps a banner of each listed link type and compares the address that the router then shows. Each
 * tap is made once without and once with an access token, which separates links for members from
 * public ones. Web links are checked apart, because their address travels inside the query of
 * another page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { currentAddress, router, safeDecode } from '@/platform/page'
import { storage } from '@/platform/storage'
import { clkSwiper } from './bannerLinks'

/**
 * Vitest moves `vi.mock` above the imports, so a mock function that its factory uses must be
 * created in `vi.hoisted`.
 */
const askLogin = vi.hoisted(() => vi.fn())
vi.mock('@/utils/loginGate', () => ({ askLogin }))

const HOME = '/pages/index/index'
const MEMBERS = 'members only'

// Storage must be emptied, or the token that one case sets would sign in the next one.
beforeEach(() => {
  vi.clearAllMocks()
  storage.clear()
  router.relaunch(HOME)
})

/**
 * Fields that `info` and `place` share have different values, so the address reveals which record
 * was read: `seckill` gives 4 from `info`, `putong_active` gives 8 from `place`.
 */
const info = {
  goodsId: 9,
  defaultProductId: 3,
  categoryId: 12,
  grade: 3,
  pid: 1,
  decoId: 21,
  seckillId: 4,
  videoId: 5,
  labelId: 6,
  authorId: 7,
}
const place = { storeId: 102, seckillId: 8, showLevel: 2, indexMark: '1_0', decoId: 31 }

test.each([
  ['goods', '', '/standard/product/detail?productId=3&goodsId=9'],
  ['category', '', '/standard/product/list?categoryId=12'],
  ['keyword', '茶', '/standard/product/list?keyword=茶&source=search'],
  ['topic', '', '/pages/index/topic?id=21'],
  ['brand_home', '', '/user_middle/public/brand'],
  ['seckill', '', '/expackage/seckill/seckill?seckillId=4&productId=3&stageId=2'],
  ['ladder_group', '', '/standard/ladder/index/index'],
  ['presale', '', '/standard/presale/index/list'],
  ['voucher_center', '', '/coupon/couponCenter', MEMBERS],
  ['point', '', '/standard/point/index/index'],
  ['svideo_center', '', '/pages/index/information'],
  ['live_center', '', '/extra/live/liveList'],
  ['spreader_center', '', '/extra/tshou/index/index', MEMBERS],
  ['live', 8, '/extra/live/livePlay?live_id=8&live_type=2'],
  ['svideo', '', '/extra/svideo/svideoPlay?video_id=5&label_id=6&author_id=7&live_type=1'],
  ['spell_group', '', '/standard/pinGroup/index/index?productId=3'],
  ['sign_center', '', '/standard/signIn/signIn', MEMBERS],
  ['rank', '', '/standard/rank/aggr'],
  ['draw', 8, '/standard/lottery/detail?drawId=8', MEMBERS],
  ['store_list', '', '/standard/store/list'],
  ['store', place, '/standard/store/shopHomePage?vid=102'],
  ['webShop', place, '/standard/store/shopHomePage?vid=102'],
  ['putong_active', place, '/region/active/index/index?active_id=8'],
  ['cunxu', place, '/region/active/village_market/index?showLevel=2&indexMark=1_0&decoId=31&type=2'],
  ['xuri_active', '', HOME],
  [undefined, '', HOME],
])('a banner of type %s with the value %j opens %s', (link_type, link_value, address, who = '') => {
  const tap = () => clkSwiper({ imgUrl: '/a.png', link_type, link_value, info, stageId: 2 }, router.current)
  tap()
  // Without a token, a link for members leaves the home page open and asks for the login once.
  // Other links open at once.
  expect(currentAddress()).toBe(who ? HOME : address)
  expect(askLogin).toHaveBeenCalledTimes(who ? 1 : 0)
  // Going home first ensures that the second address comes from the second tap.
  router.relaunch(HOME)
  storage.set('USER_ACCESS_TOKEN', 'token')
  tap()
  expect(currentAddress()).toBe(address)
})

// `&amp;` in the link must become `&`. The link with `webview=1` opens in the other page.
test.each([
  ['https://a.cn/x', '/pages/index/skip_to', 'https://a.cn/x?isQuenbry=0'],
  ['https://a.cn/x?a=1&amp;webview=1', '/pages/index/webview', 'https://a.cn/x?a=1&webview=1&isQuenbry=0'],
])('a banner with the web link %s opens %s with the address %s', (link_value, path, url) => {
  clkSwiper({ imgUrl: '/a.png', link_type: 'url', link_value, title: '课堂' }, router.current)
  expect(router.current.path).toBe(path)
  // The target is encoded within `url`, so it is decoded before the comparison.
  expect(safeDecode(router.current.query.url)).toBe(`${url}&qelMobileType=app&qelTitle=课堂`)
})
