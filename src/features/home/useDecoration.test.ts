/*
 * Tests useDecoration against a fake `fetch` whose requests stay open until a test answers them.
 * This lets each test choose the order in which the decoration and the contents of its blocks
 * arrive, before or after the stored decoration is drawn. Storage and open requests are cleared
 * before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { DecoItem } from '@/components/deco/types'
import type { Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useDecoration } from './useDecoration'

/**
 * The key is a running number and the URL, so two requests to the same URL stay apart. A Map keeps
 * the order of insertion, which is how `answer` finds the oldest.
 */
const open = new Map<string, (answer: object | null) => void>()
/**
 * Gives the promise chains behind a response time to finish before the test looks at the result.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5))

/** Answers the oldest open request to `path` with `data`. null: with a refusal. */
async function answer(path: string, data: object | null) {
  const call = [...open.keys()].find((url) => url.includes(path))
  expect(call, path).toBeDefined()
  open.get(call!)!(data)
  open.delete(call!)
  await settled()
}

beforeEach(() => {
  storage.clear()
  open.clear()
  let calls = 0
  vi.stubGlobal(
    'fetch',
    (url: string) =>
      new Promise((resolve) =>
        open.set(`${++calls} ${url}`, (data) =>
          resolve(new Response(JSON.stringify(data ? { state: 200, data } : { state: 500 }))),
        ),
      ),
  )
})

const seckill = { type: 'tupianzuhe', url_type: 'seckill', sele_style: 9, info: { seckillId: 8 } }
const notice = (code: number) => ({
  type: 'gonggao',
  publication_type: 2,
  showLevel: 2,
  info: { decoVillageMarketAreaList: [{ level_id: `0_${code}` }] },
})
const record = (items: object[]) => ({
  decoId: 7,
  data: JSON.stringify(items),
  headlines: [],
  showTip: null,
  siteName: '墟里',
})
const page = { setTitle: vi.fn() } as unknown as Page
const goods = {
  state: '1',
  randomSeckillGoodsList: [{ productId: 1 }, { productId: 2 }, { productId: 3 }, { productId: 4 }],
}

test('a stored decoration is drawn at once, its seckill only after the new decoration contains it too', async () => {
  storage.set('PAGE_DATAS', record([{ type: 'kefu' }, seckill]))
  const home = useDecoration(page)
  const block = () => home.deco_data.value!.at(-1)!
  void home.loadData()
  home.drawStored()
  const [phone] = home.deco_data.value!
  expect(block()).toMatchObject({ waiting: true })

  await answer('getIndexSeckillInfo', goods)
  // The stored decoration may be outdated, so its contents are held back although they have
  // already arrived.
  expect(block().list).toBeUndefined()
  await answer('deco/index', record([{ type: 'kefu' }, { type: 'fzx' }, seckill]))
  expect(block()).toMatchObject({
    waiting: false,
    list: [{ productId: 1 }, { productId: 2 }, { productId: 3 }],
    seckillInfo: { d: 0 },
  })
  // The first item has the same JSON in both decorations, so keepDrawn returns the drawn object
  // itself.
  expect(home.deco_data.value![0]).toBe(phone)
  // The seckill moved from the second to the third place without being requested again.
  expect(open.size).toBe(0)
  expect(home.about.home_zhuangti_id).toBe(7)
  expect(page.setTitle).toHaveBeenCalledWith('墟里')
})

test('if no new decoration arrives, the stored one stays and none of its blocks keeps waiting', async () => {
  storage.set('PAGE_DATAS', record([seckill]))
  const home = useDecoration(page)
  void home.loadData()
  home.drawStored()
  await answer('deco/index', null)
  expect(home.deco_data.value).toMatchObject([{ waiting: false }])
  expect(home.failed.value).toBe(false)

  void home.loadData({ refresh: true })
  await answer('deco/index', record([seckill]))
  // Two of these requests are open now: one from drawing the stored decoration, one from the
  // refresh. The refusal goes to the older one and must not spoil the newer one's answer.
  await answer('getIndexSeckillInfo', null)
  await answer('getIndexSeckillInfo', goods)
  expect(home.deco_data.value![0].list).toHaveLength(3)
})

test.each([{}, record([])])(
  'a first load that failed can be repeated; the response %o means that there is no decoration',
  async (none) => {
    const home = useDecoration(page)
    home.drawStored()
    void home.loadData()
    await answer('deco/index', null)
    // Nothing was stored, so `deco_data` is still undefined, and the failure has to be shown.
    expect([home.failed.value, home.deco_data.value]).toEqual([true, undefined])
    void home.loadData()
    expect(home.failed.value).toBe(false)
    await answer('deco/index', none)
    expect([home.failed.value, home.deco_data.value]).toEqual([false, null])
    void home.loadData()
    await answer('deco/index', null)
    // `deco_data` is null by now, which is a known result, so a later failure does not count as a
    // failed first load.
    expect(home.failed.value).toBe(false)
  },
)

test('headlines that arrive late go to the notice of their regions, even if it has moved on the page', async () => {
  const home = useDecoration(page)
  void home.loadData()
  await answer('deco/index', record([notice(11), notice(12)]))
  void home.loadData({ refresh: true })
  await answer('deco/index', record([notice(12), { type: 'kefu' }]))
  // This answer belongs to region 11, whose notice has left the page. The next one belongs to
  // region 12, whose notice moved from the second place to the first.
  await answer('getLevelHeadlinesIndex', [{ id: 1, title: '十一' }])
  await answer('getLevelHeadlinesIndex', [{ id: 2, title: '十二' }])
  expect(home.deco_data.value!.map(({ leadList }: DecoItem) => leadList)).toEqual([['十二'], undefined])
})
