/*
 * Mounts the view on a hand-made `Page`, plays the opener through its channel, and reads what
 * comes back on closing.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { Page, providePage } from '@/platform/page/page'
import Detail from './goods_list_detail.vue'

test('going back returns a typed price to the page below, corrected as if the field had lost its focus', async () => {
  const page = new Page('/seller_seckill/goods_list_detail', {})
  const setup = () => (providePage(page), () => h(Detail))
  // Attached to the document, because a detached field can't take the focus.
  createApp({ setup }).mount(document.body.appendChild(document.createElement('div')))
  const seckillProductVOList = [{ productId: 1, productPrice: 9, productStock: 5 }]
  page.channel.emit('acceptDataFromOpenerPage', { data: [{ goodsId: 1, goodsName: '茶', seckillProductVOList }] })
  await nextTick()
  const price = document.querySelector('input')!
  price.focus()
  // Above the product's price of 9, hence the expected correction to '9.00'. Assigning a value
  // fires no event, so the next line sends it.
  price.value = '99'
  price.dispatchEvent(new Event('input'))

  const take = vi.fn((rows: unknown) => JSON.stringify(rows))
  page.channel.on('setGoodsList', take)
  page.close()
  expect(take).toHaveReturnedWith(expect.stringContaining('"seckillPrice":"9.00"'))
})
