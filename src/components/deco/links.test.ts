import { beforeEach, expect, test, vi } from 'vitest'
import { currentAddress, parseAddress, router, safeDecode } from '@/platform/page'
import { storage } from '@/platform/storage'
import { globalData } from '@/utils/globalData'
import { toNoticeDetail } from './headlines'
import { $diyNavTo, linkCallers, openLink, tapOf } from './links'
import type { DecoItem, DecoLink, LinkPlace, Tap } from './types'

const opened = vi.hoisted(() => ({
  browser: vi.fn(),
  program: vi.fn(async () => {}),
  screen: vi.fn(),
  school: vi.fn(),
}))
vi.mock('@/platform/browser', () => ({ openInBrowser: opened.browser, openApp: vi.fn() }))
vi.mock('@/platform/miniProgram', () => ({ launchMiniProgram: opened.program }))
vi.mock('@/utils/app-event', () => ({ default: { JumpToNative: opened.screen, JumpToSchool: opened.school } }))
vi.mock('@/utils/sites', async (load) => {
  const { sites, hostOf } = await load<typeof import('@/utils/sites')>()
  const own = {
    own: ['own.cn'],
    campusHome: ['m.campus.cn', 'test.campus.cn'],
    campus: ['www.campus.cn'],
    fishTrade: 'fish.cn',
  }
  return { sites: { ...sites, ...own }, hostOf }
})

const HOME = '/pages/index/index'
const needLogin = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  storage.clear()
  storage.set('USER_ACCESS_TOKEN', 'token')
  globalData.jBrenlow = 0
  router.relaunch(HOME)
})

const nav: DecoItem = { type: 'nav', kingkong_zone: 'kingkong' }
const place: LinkPlace = { needLogin, openMarket: () => void router.navigate('/ad_active/store_search') }

function tap(caller: keyof typeof linkCallers, link: DecoLink, item: object = {}, at: Partial<LinkPlace> = {}) {
  openLink(linkCallers[caller], tapOf(link, item), { ...place, ...at })
  return currentAddress()
}

const info = { productId: 3, goodsId: 9, seckillId: 4, decoId: 21, videoId: 5, labelId: 6, authorId: 7, showLevel: 2 }
const area = { decoId: 31, indexMark: '1_0' }

// [link type, address opened on a decorated page, address opened by its icon pager if it differs]
test.each([
  ['goods', '/standard/product/detail?productId=3&goodsId=8'],
  ['xuri_active', '/market/index'],
  ['category', '/standard/product/list?categoryId=8'],
  ['keyword', '/standard/product/list?keyword=8&source=search'],
  ['topic', '/pages/index/topic?id=21'],
  ['brand_home', '/user_middle/public/brand'],
  ['seckill', '/expackage/seckill/seckill?seckillId=4&productId=3&stageId='],
  ['ladder_group', '/standard/ladder/index/index'],
  ['presale', '/standard/presale/index/list'],
  ['voucher_center', '/coupon/couponCenter'],
  ['point', '/standard/point/index/index'],
  ['svideo_center', '/pages/index/information'],
  ['live_center', '/extra/live/liveList'],
  ['spreader_center', '/extra/tshou/index/index'],
  ['live', '/extra/live/livePlay?live_id=8&live_type=2&index=4', '/extra/live/livePlay?live_id=8&index=4'],
  ['svideo', '/extra/svideo/svideoPlay?video_id=5&label_id=6&author_id=7&live_type=1&isZhuanTi=1'],
  ['spell_group', '/standard/pinGroup/index/index?productId=3'],
  ['sign_center', '/standard/signIn/signIn'],
  ['rank', '/standard/rank/aggr'],
  ['draw', '/standard/lottery/detail?drawId=8'],
  ['store_list', '/standard/store/list'],
  ['store', '/standard/store/shopHomePage?vid=102', HOME],
  ['webShop', '/standard/store/shopHomePage?vid=8'],
  ['putong_active', '/region/active/index/index?active_id=4'],
  ['cunxu', '/region/active/village_market/index?showLevel=2&type=2&indexMark=1_0&decoId=31'],
  ['ad_active', '/ad_active/store_search'],
  ['zozorazor', '/ly/home/index'],
  ['zhaogong', '/wc/zone/index'],
  ['unknownType', HOME],
])('a link of type %s opens %s', (url_type, byRenderer, byPager = byRenderer) => {
  const link = { url_type, url: 8, info: { ...info, decoVillageMarketAreaList: [area] }, urlInfo: { info: 102 } }
  expect(tap('renderer', link)).toBe(byRenderer)
  router.relaunch(HOME)
  expect(tap('pager', link)).toBe(byPager)
})

test('a headline whose link has only a shop id in `info` opens that shop', () => {
  const leadlist_data = [{ id: 1, title: '开摘了', urlInfo: '{"url_type":"webShop","url":"","info":113}' }]
  const skipTo = (given: Partial<Tap>) =>
    openLink(linkCallers.renderer, { info: {}, link: {}, item: {}, ...given }, place)
  toNoticeDetail({ skipTo }, { type: 'gonggao', leadlist_data }, 'detail', 0)
  expect(currentAddress()).toBe('/standard/store/shopHomePage?vid=113')
})

test.each([
  ['renderer', ['voucher_center', 'spreader_center', 'sign_center', 'draw', 'ad_active']],
  ['pager', ['voucher_center', 'spreader_center', 'sign_center', 'draw', 'ad_active', 'zozorazor', 'zhaogong']],
] as const)('the link caller "%s" asks guests to sign in for links of the types %o', (caller, types) => {
  storage.remove('USER_ACCESS_TOKEN')
  const asking = Object.keys(linkCallers[caller].rules).filter((url_type) => {
    needLogin.mockClear()
    router.relaunch(HOME)
    tap(caller, { url_type, url: 8, info })
    return needLogin.mock.calls.length && currentAddress() === HOME
  })
  expect(asking).toEqual([...types])
})

test('links on a shop page open the lists and goods of that shop', () => {
  const shop = { vid: 102, store_id: 102, qrCodeId: 7 }
  expect(tap('renderer', { url_type: 'seckill', info: {} }, {}, shop)).toBe(
    '/expackage/seckill/storeSeckill?seckillId=&productId=&stageId=&storeId=102',
  )
  expect(tap('renderer', { url_type: 'spell_group' }, {}, shop)).toBe('/standard/pinGroup/index/storeIndex?storeId=102')
  expect(tap('renderer', { url_type: 'keyword', url: '茶' }, {}, shop)).toBe(
    '/standard/product/list?keyword=茶&source=search&storeId=102',
  )
  expect(tap('renderer', { url_type: 'goods', url: 9, info }, {}, shop)).toBe(
    '/standard/product/detail?productId=3&goodsId=9&qrCodeId=7&storeId=102',
  )
})

// [link, block that holds it, page properties, expected query keys of the topic chain]
test.each([
  [
    { id: 12 },
    nav,
    { home_zhuangti_id: 7 },
    { isJinGang: '1', zhuangTiIds: '7', navigationId: '12', parentJinGang: '1' },
  ],
  [{}, nav, { home_zhuangti_id: 7 }, { navigationId: '' }],
  [{ id: 12 }, { type: 'nav' }, { home_zhuangti_id: 7 }, { isJinGang: undefined }],
  [{ id: 12 }, { type: 'nav' }, { isJinGang: 1 }, { isJinGang: '1', parentJinGang: '0' }],
  [{ id: 12 }, { type: 'lunbo' }, { isJinGang: 1, home_zhuangti_id: 7 }, { isJinGang: undefined }],
])('goods link %o in block %o on page %o passes on the topic chain as %o', (link, item, at, heard) => {
  const { query } = parseAddress(tap('renderer', { url_type: 'goods', url: 9, info, ...link }, item, at))
  expect(Object.fromEntries(Object.keys(heard).map((key) => [key, query[key]]))).toEqual(heard)
})

test('a navigation entry that links to a topic passes on navigationId 0', () => {
  expect(tap('renderer', { url_type: 'topic', id: 12, info }, nav, { home_zhuangti_id: 7 })).toContain('navigationId=0')
})

test('a tapped video opens the player and stores all videos of its block for it', () => {
  const videos = [{ videoId: 1 }, { videoId: 2 }]
  expect(tap('renderer', { type: 'svideo', data: { info: videos } }, { videoId: 2 })).toContain('video_id=2')
  expect(storage.get('saveZhuangXiuVideo')).toEqual(videos)
})

const shownUrl = () => safeDecode(router.current.query.url)

test.each([
  [
    'https://a.cn/x?b=1&amp;c=2',
    '/pages/index/skip_to',
    'https://a.cn/x?b=1&c=2&isQuenbry=0&qelMobileType=app&qelTitle=活动',
  ],
  ['https://fish.cn/x', '/pages/index/skip_to', 'https://fish.cn/x?1=1&isQuenbry=1&qelMobileType=app&qelTitle=活动'],
  [
    'https://a.cn/x?webview=1',
    '/pages/index/webview',
    'https://a.cn/x?webview=1&isQuenbry=0&qelMobileType=app&qelTitle=活动',
  ],
  ['//a.cn/x?b=1', '/pages/index/skip_to', 'https://a.cn/x?b=1&isQuenbry=0&qelMobileType=app&qelTitle=活动'],
  [' https://a.cn/x?b=1', '/pages/index/skip_to', 'https://a.cn/x?b=1&isQuenbry=0&qelMobileType=app&qelTitle=活动'],
  ['own.cn/standard/store/list?a=1', '/standard/store/list', ''],
  ['/standard/store/list?qel_action=page', '/standard/store/list', ''],
  ['https://own.cn/pages/cart/cart', '/pages/cart/cart', ''],
  ['https://a.cn/x?totalType=2', '/user_middle/doverivi', ''],
  ['javascript:alert(1)', HOME, ''],
  ['', HOME, ''],
])('after a tap on the web link "%s", the page is %s', (url, path, shown) => {
  tap('renderer', { url_type: 'url', url, title: '活动' })
  expect(router.current.path).toBe(path)
  expect(shownUrl()).toBe(shown)
})

test('web links can open a mini program; those of the icon pager and of banners open in the browser', () => {
  tap('renderer', { url_type: 'url', url: 'https://a.cn/?active_type=mp&id=wx1&path=pages/a' })
  expect(opened.program).toHaveBeenCalledWith({ id: 'wx1', path: 'pages/a', type: 0 })
  tap('pager', { url_type: 'url', url: 'https://a.cn/x' }, nav, { home_zhuangti_id: 7 })
  expect(opened.browser).toHaveBeenCalledWith(
    'https://a.cn/x?1=1&isJinGang=1&zhuangTiIds=7&navigationId=&parentJinGang=1',
  )
  tap('banner', { url_type: 'url', url: 'www.a.cn/x' })
  expect(opened.browser).toHaveBeenLastCalledWith('https://www.a.cn/x')
  expect(currentAddress()).toBe(HOME)
})

test.each([
  ['https://a.cn/?totalType=2', '', 7],
  ['https://a.cn/?totalType=3', '', 4],
  ['https://www.campus.cn/Home/Education/vediolist', '', 1],
  ['https://test.campus.cn/any', '', 2],
  ['https://www.campus.cn/Home/Entrepre/item_list', '就业指导', 3],
  ['https://www.campus.cn/Home/Entrepre/item_list', '创业', 4],
  ['https://www.campus.cn/School/News/lists?id=1', '', 6],
  ['https://www.campus.cn/Home/Entrepre/new_index', null, 5],
])('inside the campus app, the web link %s with title "%s" opens native screen %i', (url, title, screen) => {
  globalData.jBrenlow = 1
  tap('renderer', { url_type: 'url', url, title: title as string })
  expect(opened.screen.mock.calls).toEqual([[screen]])
  expect(currentAddress()).toBe(HOME)
})

test.each([
  [{ state: 200, data: true }, '/pages/index/skip_to', 0],
  [{ state: 200, data: false }, HOME, 1],
  [{ state: 500, data: true }, HOME, 0],
])('a web link with access check, response %o: ends on page %s, login prompts: %i', async (answer, path, asked) => {
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(answer)))
  tap('renderer', { url_type: 'url', url: 'https://a.cn/x', login_check: 1, lunbo_check_id: 2 })
  await new Promise((resolve) => setTimeout(resolve, 5))
  expect(router.current.path).toBe(path)
  expect(needLogin).toHaveBeenCalledTimes(asked)
})

test.each([
  ['goods', '/standard/product/detail?productId=2&goodsId=9', 1],
  ['keyword', '/standard/product/list?keyword=%E8%8C%B6%20%E5%8F%B6&source=search&storeId=102', '茶 叶'],
  ['category', '/standard/product/list?categoryId=8&pid=1', 1],
  ['topic', '/pages/index/topic?id=21', 1],
  ['svideo_center', '/extra/svideo/svideoList', 1],
  ['live', '/extra/live/livePlay?live_id=1&live_type=2', 1],
  ['rank', '/standard/rank/aggr', 1],
  ['webShop', HOME, 1],
])('a banner of type %s opens %s', (link_type, address, link_value) => {
  $diyNavTo(
    { link_type, link_value, info: { defaultProductId: 2, goodsId: 9, categoryId: 8, pid: 1, grade: 3, decoId: 21 } },
    102,
    needLogin,
  )
  expect(currentAddress()).toBe(address)
})

test('for a guest, a banner opens the login and stores its target as the page to return to', () => {
  storage.remove('USER_ACCESS_TOKEN')
  $diyNavTo({ link_type: 'draw', info: { drawId: 5 } }, 'home', needLogin)
  expect(storage.get('fromurl')).toEqual({ url: '/standard/lottery/detail', query: { drawId: 5 }, side: 'member' })
  expect(needLogin).toHaveBeenCalledOnce()
  expect(currentAddress()).toBe(HOME)
})
