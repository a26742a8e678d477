/*
 * Renders `HomeDeco` as a page of the real router and checks which blocks appear and what they
 * show. One app is mounted for all tests: `draw` swaps the properties in `given`, the page renders
 * again, and the test polls the DOM until its expectation holds. Errors that Vue catches are
 * collected in `failures`, and `draw` fails if there are any.
 */
import { createApp, h, shallowRef } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { currentAddress, PageHost, registerViews, router } from '@/platform/page'
import { storage } from '@/platform/storage'
import HomeDeco from './HomeDeco.vue'
import { itemTypes } from './itemTypes'

/**
 * Only replacing the whole value triggers a new render, because a shallow ref does not watch what
 * is inside.
 */
const given = shallowRef<Record<string, unknown>>({})
const failures: unknown[] = []

beforeAll(() => {
  // Requests of the blocks get a failure answer by default. A test that needs another answer stubs
  // `fetch` again.
  vi.stubGlobal('fetch', async () => new Response('{"state":500}'))
  registerViews({ '/zizhi/test': async () => ({ default: () => h(HomeDeco, given.value) }) })
  router.relaunch('/zizhi/test')
  const app = createApp(PageHost)
  // Without this handler, the tests could not assert on an error inside a block.
  app.config.errorHandler = (error) => failures.push(error)
  app.mount(document.body.appendChild(document.createElement('div')))
})

// Empties the array in place, since the error handler keeps pushing to this same one.
beforeEach(() => (failures.length = 0))

/** Renders the items and waits until `isRight` passes. A long list is rendered block by block. */
async function draw(deco_info: object[] | null, page: object, isRight: (deco: HTMLElement) => void) {
  // `page` is spread after the default, so a test can set `is_show_top` itself, but `deco_info`
  // cannot be overridden by it.
  given.value = { is_show_top: 'is_show_top', ...page, deco_info }
  // While the page is not there yet, `isRight` gets null and throws, which `waitFor` treats like a
  // failed expectation and tries again.
  await vi.waitFor(() => isRight(document.querySelector<HTMLElement>('.deco')!), { timeout: 20_000 })
  // Also waits for blocks that are asynchronous components.
  await vi.dynamicImportSettled()
  expect(failures).toEqual([])
}

/**
 * Put last in a list, this block serves as an end mark: once its text is there, the blocks before
 * it have had their turn.
 */
const phone = { type: 'kefu', is_show: 1, text: '客服：', tel: '110' }

test('blocks without content and blocks of an unknown type cause no error', { timeout: 30_000 }, async () => {
  const types = [...Object.keys(itemTypes), 'unknownType']
  // Shapes of incomplete content: no fields at all, null instead of data, a list with an empty
  // entry, and entries whose fields are null.
  const contents = [
    {},
    { id: 1, data: null, info: null },
    { data: { info: [{}] } },
    { text: null, top_bg_img: null, data: [{ name: null, img: null }] },
  ]
  // Pairs each type with each content: 17 known types and one unknown, times 4, give 72 blocks.
  const bare = types.flatMap((type) => contents.map((content) => ({ type, is_show: 1, ...content })))
  await draw([...bare, phone], {}, (deco) => expect(deco.textContent).toContain('客服：110'))
})

/**
 * The name has 13 characters. The grid case expects the first 9 of them, the tag case all.
 */
const slide = { img: 'a.png', name: '十二个字的导航入口名称呀呀' }
const goods = { goodsId: 1, productId: 2, goodsName: '红薯', goodsPrice: 18.8, mainImage: 'a.png' }

// [case, item, text or selector expected in its block; undefined: no block is drawn]
test.each([
  [
    'a hidden top carousel with pictures is still drawn',
    { type: 'top_cat_nav', is_show: 0, data: [{}, slide] },
    '.top',
  ],
  ['a search bar with is_show 2 is not drawn', { type: 'search', is_show: 2, text: '米' }, undefined],
  [
    'shops with is_show 2 are drawn',
    { type: 'wengdian', is_show: 2, data: { info: [{ storeId: 1, storeName: '粮油坊' }] } },
    '.stores',
  ],
  ['a blank space without id is not drawn', { type: 'fzkb', is_show: 1, text: 20 }, undefined],
  [
    'a long name in the grid is cut',
    { type: 'nav', is_show: 1, style_set: 'nav', icon_set: 'up', data: [slide] },
    '十二个字的导航入口',
  ],
  [
    'a long name in a tag is not cut',
    { type: 'nav', is_show: 1, style_set: 'tag-nav', icon_set: 'up', data: [slide] },
    slide.name,
  ],
  [
    'a seckill without goods shows nothing',
    { type: 'tupianzuhe', is_show: 1, sele_style: 9, url_type: 'seckill', list: [] },
    '',
  ],
  [
    'a seckill without times has no countdown',
    {
      type: 'tupianzuhe',
      is_show: 1,
      sele_style: 9,
      url_type: 'seckill',
      list: [{ productId: 1, seckillPrice: 5, productPrice: 9 }],
    },
    '限时秒杀查看更多 >¥5¥9',
  ],
  [
    'a seckill that began after loading shows as running',
    {
      type: 'tupianzuhe',
      is_show: 1,
      sele_style: 9,
      url_type: 'seckill',
      list: [{ productId: 1, seckillPrice: 5, productPrice: 9 }],
      seckillInfo: { state: '0', startTime: '2020-01-01 00:00:00', endTime: '2020-01-02 00:00:00' },
    },
    '限时秒杀正在秒杀00:00:00查看更多 >¥5¥9',
  ],
  [
    'a headline without a list shows its own text',
    { type: 'gonggao', is_show: 1, publication_type: 1, front_page_content: '明日逢墟' },
    '明日逢墟',
  ],
  [
    'text that is escaped twice shows as HTML',
    { type: 'fuwenben', is_show: 1, text: '&amp;lt;b&amp;gt;粗&amp;lt;/b&amp;gt;' },
    '粗',
  ],
  [
    'goods that are no longer sold are left out',
    {
      type: 'tuijianshangpin',
      is_show: 1,
      show_style: 'list',
      data: {
        info: [
          { ...goods, state: 1 },
          { ...goods, state: 3, goodsName: '土豆' },
        ],
      },
    },
    '土豆¥18.80',
  ],
  ['a vote outside a topic is not drawn', { type: 'toupiao', is_show: 1, voteObj: {} }, undefined],
])('%s', async (_, item, shown) => {
  await draw([item, phone], {}, (deco) => {
    // The end mark is popped off first, so `blocks[0]` is the tested item's block, or undefined if
    // none was drawn. An expected '' therefore still demands a block, only an empty one.
    const blocks = [...deco.querySelectorAll('.block')]
    expect(blocks.pop()?.textContent).toContain('客服：110')
    if (shown?.startsWith('.')) expect(blocks[0]?.querySelector(shown)).toBeTruthy()
    else expect(blocks[0]?.textContent?.trim()).toBe(shown)
  })
})

// Null and an empty list both count as no decoration. The page properties decide which message
// appears.
test.each([
  [null, { is_show_top: true }, '首页暂未装修'],
  [[], { is_show_top: false, topicNotExit: true }, '专题页不存在'],
  [[], { is_show_top: false, topic_name: '年货节' }, '专题页暂未装修'],
])('the decoration %o with the page properties %o shows "%s"', async (items, page, text) => {
  await draw(items, page, (deco) => expect(deco.textContent).toContain(text))
})

test('a home page without tabs shows its decoration, because nobody could leave the recommended goods', async () => {
  // Vue calls this with the component after mounting and with null on unmounting, hence the `?.`.
  // It asks for tab 1, which the page must not switch to here.
  const ref = (deco: { setTabMenuIndex: (index: number, flag: boolean) => boolean } | null) =>
    void deco?.setTabMenuIndex(1, true)
  const home = { ref, is_show_top: true, home_is_show_top_cat: false, home_page_change: true }
  // Has no `is_show`, because a top carousel is drawn whenever its `data` has entries.
  const carousel = { type: 'top_cat_nav', data: [{ ...slide, bg_color: '#008000' }] }
  await draw([phone, carousel], home, (deco) => {
    // An empty `display` means that the blocks' container is not hidden.
    expect(deco.querySelector('.block')!.parentElement!.style.display).toBe('')
    expect(deco.querySelector('header')!.style.background).toBe('#008000')
  })
})

test('on the home of a restaurant, a dish from a list goes into the cart of the scanned table', async () => {
  const sent: unknown[] = []
  // Records only the bodies sent to the cart. Form encoding turns the values into strings, so
  // product 2 is expected as '2'.
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit = {}) => {
    if (url.endsWith('cart/add')) sent.push(Object.fromEntries(new URLSearchParams(`${body}`)))
    return Response.json({ state: 200 })
  })
  // Signs the member in. A guest's tap would fill the cart in storage and send no request.
  storage.set('USER_ACCESS_TOKEN', 'token')
  const dishes = { type: 'tuijianshangpin', is_show: 1, show_style: 'list', cart_icon_type: 1, data: { info: [goods] } }
  // `qrCodeId` 5 is above 0, which makes this a table order: the request gets `cartType` 3 and the
  // page's shop 112.
  await draw([dishes], { store_id: 112, qrCodeId: 5 }, (deco) => expect(deco.textContent).toContain('红薯'))

  document.querySelector<HTMLElement>('[aria-label="加入购物车"]')!.click()
  await vi.waitFor(() => expect(sent).toEqual([{ productId: '2', number: '1', cartType: '3', storeId: '112' }]))
  document.querySelector<HTMLElement>('.deco article')!.click()
  // The detail page also gets the table's code and shop, so that the order can continue there.
  expect(currentAddress()).toBe('/standard/product/detail?productId=2&goodsId=1&qrCodeId=5&storeId=112')
})
