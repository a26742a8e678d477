/*
 * Checks which lists load again when the user comes back to them. A case opens a list whose row is
 * named 'old', renames the row to 'new', leaves for another page and goes back. The mocked `http`
 * reads `name` at the time of a call, so the text shown in the end tells whether a new request was
 * made.
 */
import { createApp } from 'vue'
import { beforeAll, expect, test, vi } from 'vitest'
import { http } from '@/platform/http'
import { PageHost, registerViews, router } from '@/platform/page'

vi.mock('@/platform/http', { spy: true })

const views = import.meta.glob('./**/*.vue')

/** The name in the only row of every list. */
let name: string

beforeAll(() => {
  const blank = async () => ({ default: () => 'another page' })
  // Both destinations are stubs, whose text proves that the user has left the list.
  registerViews({ '/coupon/couponCenter': blank, '/standard/product/detail': blank }, (path) => views[`.${path}.vue`]())
  createApp(PageHost).mount(document.body.appendChild(document.createElement('div')))
  vi.mocked(http).mockImplementation(async () => {
    const names = { couponName: name, storeName: name, memberNickname: name, videoName: name, goodsName: name }
    // One response serves all the pages, so it repeats the row under several keys and the name
    // under several fields.
    const list = [{ ...names, couponId: 1, storeId: 1, authorId: 1, videoId: 1, spreaderGoodsId: 1, commission: 1 }]
    const pagination = { current: 1, pageSize: 10, total: 1 }
    const data = { list, storeList: list, videoList: list, labelList: [{ labelId: 1, labelName: '' }], pagination }
    return { status: 200, data: { state: 200, data } }
  })
})

const openGoods = () => router.navigate('/standard/product/detail')
/**
 * Leaves through the page's own click handler, which `openGoods` bypasses.
 */
const tapCentre = () => document.querySelector<HTMLElement>('.banner')!.click()

test.each([
  ['/coupon/myCoupon', 'reloads', 'the coupon centre', tapCentre],
  ['/coupon/myCoupon', 'stays', 'a goods page', openGoods],
  ['/standard/store/attentionStore', 'reloads', 'a recommended product', openGoods],
  ['/extra/svideo/liveAttention', 'reloads', 'any page', openGoods],
  ['/extra/svideo/svideoList', 'reloads', 'any page', openGoods],
  ['/pages/index/information', 'stays', 'any page', openGoods],
  ['/extra/tshou/goods/list', 'reloads', 'any page', openGoods],
] as const)('the list of %s %s when the user returns from %s', async (path, result, _, leave) => {
  const shows = (text: string) =>
    vi.waitFor(() => expect(document.querySelector(`[data-path="${path}"]`)?.textContent).toContain(text), 10_000)
  name = 'old'
  router.relaunch(path)
  await shows('old')
  name = 'new'
  leave()
  await vi.waitFor(() => expect(document.body.textContent).toContain('another page'))
  router.back()
  // 'old' is still on the screen while a reload is running. Without this pause, a list that should
  // stay would pass before its reload could replace the text.
  await new Promise((done) => setTimeout(done, 300))
  await shows(result === 'reloads' ? 'new' : 'old')
})
