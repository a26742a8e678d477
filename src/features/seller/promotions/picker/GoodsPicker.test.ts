/*
 * Checks when the search panel of the goods picker closes, using a mocked list call that the tests
 * answer by hand. `openSearch` mounts the picker, opens the panel and returns the steps and
 * readings that the tests combine. `pass` moves the fake clock and lets pending promises finish,
 * so the order of loss, retry and typing is exact. The text 商品类别 tells whether the panel is open.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { goodsSeckillGoodsList } from '@/api/goods/seller/goodsSeckill'
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import { TransportFailure } from '@/platform/http'
import { Page, providePage } from '@/platform/page/page'
import type { Answer, Listing } from '@/utils/request'
import GoodsPicker from './GoodsPicker.vue'

vi.mock('@/api/goods/seller/goodsSeckill')

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Opens the search panel while the first list is still loading. */
async function openSearch() {
  // Holds only the latest request. Once the picker asks again, the earlier request can no longer
  // be answered.
  let newest: { resolve: (response: Answer<Listing<ActivityGoods>>) => void; reject: (failure: Error) => void }
  vi.mocked(goodsSeckillGoodsList).mockImplementation(
    () => new Promise((resolve, reject) => void (newest = { resolve, reject })),
  )
  const page = new Page('/seller_spell/goods', {})
  vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
  const box = document.createElement('div')
  createApp({ setup: () => (providePage(page), () => h(GoodsPicker, { of: 'spell' })) }).mount(box)
  const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
  // Plays the form that opened the picker, with no goods chosen so far.
  page.channel.emit('getGoodsList', [])
  await pass()
  box.querySelector<HTMLElement>('[role=search] button')!.click()
  await pass()
  return {
    pass,
    text: () => box.textContent,
    type(text: string) {
      const field = box.querySelector('input')!
      field.value = text
      field.dispatchEvent(new Event('input', { bubbles: true }))
    },
    search: () => box.querySelector('form')!.dispatchEvent(new Event('submit')),
    respond(goodsName: string) {
      const pagination = { current: 1, pageSize: 10, total: 1 }
      newest.resolve({ state: 200, data: { list: [{ goodsId: 1, goodsName }], pagination } })
      return pass()
    },
    // Rejects as if no response had arrived, the failure after which the tests expect an automatic
    // retry.
    lose: () => newest.reject(new TransportFailure('lost')),
  }
}

test('the search panel stays open when the first list arrives, and closes with the search response', async () => {
  const { text, search, respond } = await openSearch()
  await respond('青梅酒')
  expect(text()).toContain('商品类别')
  search()
  await respond('笋干')
  expect(text()).not.toContain('商品类别')
  expect(text()).toContain('笋干')
})

test.each([
  ['while the first list is loading', false],
  ['after the first list', true],
])('a search without a response, %s, closes the panel once its automatic retry succeeds', async (_, isLater) => {
  const { text, search, lose, pass, respond } = await openSearch()
  // Without this step, the search takes the place of the first request, which then stays
  // unanswered.
  if (isLater) await respond('青梅酒')
  search()
  lose()
  // Long enough for the retry to start. It has no response yet, so the panel must still be open.
  await pass(2000)
  expect(text()).toContain('商品类别')
  await respond('笋干')
  expect(text()).not.toContain('商品类别')
})

test('the retry of a lost search does not close the panel while the seller types another search', async () => {
  const { text, type, search, lose, pass, respond } = await openSearch()
  await respond('青梅酒')
  search()
  lose()
  await pass()
  // Typing falls between the loss and the retry, so the next response belongs to the older search
  // and must not close the panel.
  type('笋')
  await pass(2000)
  await respond('笋干')
  expect(text()).toContain('商品类别')
  search()
  await respond('笋干')
  expect(text()).not.toContain('商品类别')
})
