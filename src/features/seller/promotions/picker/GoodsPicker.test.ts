import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { goodsSeckillGoodsList } from '@/api/goods/seller/goodsSeckill'
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import { Page, providePage } from '@/platform/page/page'
import type { Answer, Listing } from '@/utils/request'
import GoodsPicker from './GoodsPicker.vue'

vi.mock('@/api/goods/seller/goodsSeckill')

test('the search panel stays open when the first list arrives, and closes with the search response', async () => {
  const responses: ((response: Answer<Listing<ActivityGoods>>) => void)[] = []
  vi.mocked(goodsSeckillGoodsList).mockImplementation(() => new Promise((resolve) => void responses.push(resolve)))
  const respond = async (goodsName: string) => {
    const pagination = { current: 1, pageSize: 10, total: 1 }
    responses.shift()!({ state: 200, data: { list: [{ goodsId: 1, goodsName }], pagination } })
    await new Promise((resolve) => setTimeout(resolve))
  }
  const page = new Page('/seller_spell/goods', {})
  const box = document.createElement('div')
  createApp({ setup: () => (providePage(page), () => h(GoodsPicker, { of: 'spell' })) }).mount(box)
  page.channel.emit('getGoodsList', [])
  await nextTick()

  box.querySelector<HTMLElement>('[role=search] button')!.click()
  await nextTick()
  await respond('青梅酒')
  expect(box.textContent).toContain('商品类别')

  box.querySelector('form')!.dispatchEvent(new Event('submit'))
  await respond('笋干')
  expect(box.textContent).not.toContain('商品类别')
  expect(box.textContent).toContain('笋干')
})
