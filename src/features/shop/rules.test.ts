/*
 * Tests the rules behind a shop's home, the lists of shops and the binding page. Queries are
 * written as text and parsed by the platform's own parser, then passed to the rule, so the cases
 * read like real links. Rules that remember something or open a page work on the real storage and
 * router, which are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { linkCallers, openLink } from '@/components/deco/links'
import { afterSortTap, captionOf, FIRST_SORTING, sortOf, type Sorting } from '@/components/shop/shelf'
import { currentAddress, parseAddress, parseQuery, router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { bindButton, pageOfBinding } from './binding'
import { readFollowed, streetFilter } from './lists'
import * as rules from './rules'
import { firstView, listOf, viewOfBar } from './views'

const HOME = '/pages/index/index'
const entry = (query: string) => rules.readEntry(parseQuery(query))
/**
 * Web store type 3 makes `unionOf` add `unionStoreId` to links.
 */
const union = { storeId: 12, storeName: '联合馆', webStoreType: 3 }
const goods = { goodsId: 1, defaultProductId: 101, goodsName: '桃酥', storeId: 9 }

// Storage and the router outlive a test: a remembered picture time or an opened page would
// otherwise reach the next one.
beforeEach(() => {
  storage.clear()
  router.relaunch(HOME)
})

// In the first case %252C takes two decodings to become the comma between shop 12 and table 5, and
// the scene overrides both `vid` and `sc_name`. The malformed scene must not throw, and its table
// "x" counts as 0. Index 0 is a real position, whereas -1 means that no list opened the shop.
test.each([
  ['scene=12%252C5&vid=3&sc_name=茶', { vid: '12', qrCodeId: 5, needsLogin: true, keyword: undefined }],
  ['scene=12', { vid: '12', qrCodeId: 0, needsLogin: true }],
  ['scene=%E0%A4%A,x', { qrCodeId: 0 }],
  ['vid=12&qrCodeId=0', { qrCodeId: 0, needsLogin: false }],
  ['vid=12&index=0&follow=20', { listed: { index: 0, follow: '20' } }],
  ['vid=12&index=-1&isJinGang=0', { listed: undefined, chain: undefined }],
])('the query "%s" of a shop’s home is decoded', (query, read) => expect(entry(query)).toMatchObject(read))

test('links from a shop pass on its table, union shop, red packet and topic chain', () => {
  const all = entry(
    'vid=12&qrCodeId=5&redPacketType=1&promotionId=8&promotionType=603&isJinGang=1&zhuangTiIds=1,2,3,4,5&navigationId=7',
  )
  const chain = { isJinGang: 1, zhuangTiIds: '1,2,3,4,5', navigationId: '7' }
  // The home's link calls these `promotionId` and `promotionType`; the goods page expects the
  // names with "Packet".
  const packet = { redPacketType: '1', promotionPacketId: '8', promotionPacketType: '603' }
  const place = { unionStoreId: 12, qrCodeId: 5, ...chain }
  // `storeId` is the text '12' from the link and is present because a table is set, while the
  // numeric `unionStoreId` comes from the shop's record.
  expect(rules.goodsQuery(101, 1, all, union)).toEqual({
    productId: 101,
    goodsId: 1,
    storeId: '12',
    ...place,
    ...packet,
  })
  expect(rules.searchQuery(all, union, 66)).toEqual({ ...packet, vid: '12', storeInnerLabelId: 66, ...place })
  expect(rules.goodsFilter(all)).toEqual({ storeId: '12', deliveryType: 2, isVirtualGoods: 1 })
  // Of the five topics the first four count, so `decoId` is '4'. The store is the one of the
  // goods, 9, not the shop 12 of the link.
  expect(rules.cartLine(goods, all)).toEqual({
    productId: 101,
    number: 1,
    cartType: 3,
    storeId: 9,
    decoId: '4',
    navigationId: '7',
  })
  expect(rules.cartLine(goods, entry('isJinGang=1&zhuangTiIds=1,2')).decoId).toBe('2')
  // The fifth topic is dropped from a shared link too.
  expect(rules.sharedAddress('/s?vid=12', all)).toBe('/s?vid=12&isJinGang=1&zhuangTiIds=1,2,3,4&navigationId=7')
  // Table '0' means no table, so both `qrCodeId` and `storeId` are left out. `toEqual` ignores the
  // undefined `unionStoreId`.
  expect(rules.foundGoodsQuery(goods, { qrCodeId: '0' })).toEqual({ productId: 101, goodsId: 1 })
})

// The two ways back differ on purpose in these cases: with a red packet above the ad list, the
// arrow goes back one page but the back key goes home. A table makes the arrow ask and the back
// key ignore the ad pages.
test.each([
  ['qrCodeId=5', ['/ad_active/index'], 'ask', 'back'],
  ['redPacketType=1', ['/ad_active/index'], 'back', 'home'],
  ['', ['/ad_active/index', '/standard/product/detail'], 'home', 'home'],
  ['', ['/ad_active/redPacket_detail'], 'back', 'home'],
  ['', ['/standard/product/detail'], 'back', 'back'],
  ['', [], 'home', 'back'],
])(
  'a shop opened with "%s" above %j: the arrow in the title bar does "%s", the back key "%s"',
  (query, below, arrow, key) => {
    // The stack includes the shop itself, so an empty `below` gives length 1, and the arrow leads
    // home.
    const stack = [...below, '/standard/store/shopHomePage']
    expect([rules.arrowLeads(entry(query), stack), rules.backKeyLeads(entry(query), stack)]).toEqual([arrow, key])
  },
)

test('the opening picture shows once a day; if it was removed and added again, it shows at once', () => {
  const at = (hours: number, pictures = [{}]) => rules.mayShowScreen('12', pictures, 1e12 + hours * 3_600_000)
  // The calls share one stored time and must run in this order. Exactly 24 hours is still too
  // early, 24.1 is not. The empty list at 25 removes the time, so 26 shows the picture although
  // only 1.9 hours have passed.
  expect([at(0), at(24), at(24.1), at(25, []), at(26)]).toEqual([true, false, true, false, true])
})

test('a decorated shop lists its goods only after a tap on "首页" or if the link asks for them, a plain shop always', () => {
  // The third view differs from the first: both are on the decoration tab, but the tap also lists
  // the goods.
  const views = [firstView(true, false), firstView(true, true), viewOfBar('home', true), viewOfBar('home', false)]
  expect(views.map((view) => [view.tab, listOf(view)])).toEqual([
    ['deco', undefined],
    ['goods', 'goods'],
    ['deco', 'goods'],
    ['goods', 'goods'],
  ])
})

test('sorting by price starts with the highest, and each further tap on "价格" turns the direction', () => {
  let sorting = FIRST_SORTING
  const taps: Sorting['by'][] = ['价格', '价格', '价格', '人气', '价格']
  // Each tap starts from the sorting that the last one left. The final 3 shows that the price
  // direction survives the tap on "人气": it was 4 before and turns from there.
  expect(taps.map((by) => sortOf((sorting = afterSortTap(sorting, by))))).toEqual([4, 3, 4, 5, 3])
})

test('a goods card hides incomplete labels, and a narrow one the sales count beside a long price', () => {
  // The first label has one colour instead of two and the second has no name, so neither may
  // appear.
  const activityList = [
    { name: '秒杀', color: ['red'] },
    { name: '', color: ['red', 'blue'] },
  ]
  expect(captionOf('shop', { ...goods, activityList }).labels).toEqual([])
  const dear = { ...goods, goodsPrice: 999999.99, saleNum: 2 }
  // Without the third argument the card counts as narrow.
  expect([captionOf('search', dear).sold, captionOf('search', dear, true).sold]).toEqual(['', '2人已付款'])
})

/**
 * The address has its own "?" and "&", so it is encoded whole to stay one value.
 */
const webPage = (address: string) => `/pages/index/skip_to?url=${encodeURIComponent(address)}`

test.each([
  [
    'goods',
    { url: 1, info: { defaultProductId: 101 } },
    '/standard/product/detail?productId=101&goodsId=1&isJinGang=1',
  ],
  ['seckill', { info: { seckillId: 7 } }, '/expackage/seckill/seckill?seckillId=7&productId=&stageId='],
  ['keyword', { url: '茶' }, '/standard/product/list?keyword=茶&source=search&storeId=12'],
  [
    'svideo',
    { url: { videoId: 1, labelId: 2, authorId: 3 } },
    '/extra/svideo/svideoPlay?video_id=1&label_id=2&author_id=3&live_type=1',
  ],
  ['webShop', { info: 8 }, '/standard/store/shopHomePage?vid=8'],
  ['url', { url: 'https://a.cn/b' }, webPage('https://a.cn/b?isQuenbry=0&qelMobileType=app')],
  ['xuri_active', {}, HOME],
  ['topic', 'no JSON', HOME],
  ['topic', 'null', HOME],
])('a headline of type %s with the link %j opens %s', (urlType, link, opened) => {
  // Text is passed on as it is, which allows broken JSON. The text 'null' parses, but reading
  // `url` from it throws, so it ends in the same catch.
  const urlInfo = typeof link === 'string' ? link : JSON.stringify(link)
  const tap = rules.headlineTap({ id: 1, title: '头条', urlType, urlInfo })
  // Without a tap nothing opens, and the address is still the home page from `beforeEach`.
  if (tap) openLink(linkCallers.headline, tap, { store_id: 12, ownChain: { isJinGang: 1 }, needLogin: vi.fn() })
  expect(currentAddress()).toBe(opened)
})

// A valid level overrides the 5 that `decoId` sets, so 7 stays at the cap of 7 instead of becoming
// 8. Level 8 is not valid, and the 5 remains.
test.each([
  ['', undefined],
  ['currentLevel=2', 3],
  ['decoId=1', 5],
  ['decoId=1&currentLevel=7', 7],
  ['decoId=1&currentLevel=8', 5],
])('the list of shops opened with "%s" requests region level %s', (query, level) =>
  expect(streetFilter(parseQuery(query)).currentLevel).toBe(level),
)

// Page 2 starts at place 10, so with 12 special follows its third row, place 12, is the first
// ordinary one. With none, place 0 is already ordinary.
test.each([
  [0, 1, ['普通关注', '', '']],
  [12, 1, ['特别关注', '', '']],
  [12, 2, ['', '', '普通关注']],
])('with %i special follows, page %i of the followed shops has the headings %j', (topNumber, current, headings) => {
  const paging = { current, pageSize: 10 }
  const page = readFollowed({ storeList: Array(3).fill({}), topNumber, pagination: { ...paging, total: 30 } }, paging)
  expect(page.rows.map(({ heading }) => heading)).toEqual(headings)
})

// A bound shop's button opens the list of bindings, which has no `type`. States 4 and 5 have no
// mode in the list, but the shop's button still offers a way to apply again.
test.each([
  [1, '申请中', 'waiting', 'waiting'],
  [2, '绑定网店', 'fail', 'fail'],
  [3, '已绑定', undefined, 'success'],
  [4, '绑定网店', 'bind', ''],
  [5, '绑定网店', 'cancel', ''],
])(
  'binding state %i: the shop’s button reads "%s" and opens mode "%s", the list opens mode "%s"',
  (state, text, fromShop, fromList) => {
    const button = bindButton(12, { ...union, videoBindState: state })
    const listed = pageOfBinding({ ...union, bindState: state, bindStateValue: '' })
    expect([button.text, parseAddress(button.to).query.type, parseAddress(listed).query.type]).toEqual([
      text,
      fromShop,
      fromList,
    ])
  },
)
