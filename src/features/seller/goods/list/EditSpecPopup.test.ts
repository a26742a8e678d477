import { createApp, defineComponent, h, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import { Page, providePage } from '@/platform/page/page'
import EditSpecPopup from './EditSpecPopup.vue'

const { asked, edited } = vi.hoisted(() => ({ asked: [] as (() => void)[], edited: [] as object[] }))
vi.mock('@/api/goods/seller/goods', () => ({
  sellerGoodsListProduct: ({ goodsId }: { goodsId: number }) => {
    const data = [{ goodsId, productId: goodsId * 10, productPrice: 9, productStock: 5 }]
    return new Promise((resolve) => asked.push(() => resolve({ code: 200, data })))
  },
  sellerGoodsEditProduct: async (body: object) => (edited.push(body), { code: 200, msg: '', data: null }),
}))

const settled = () => new Promise((resolve) => setTimeout(resolve))

test('the prices that were checked are saved for their own goods, whatever is typed or opened meanwhile', async () => {
  const popup = ref<InstanceType<typeof EditSpecPopup>>()
  const root = document.createElement('div')
  const Host = defineComponent(() => {
    providePage(new Page('/seller_goods/goodsList', {}))
    return () => h(EditSpecPopup, { ref: popup })
  })
  createApp(Host).mount(root)
  const answer = async () => (asked.shift()!(), settled())
  const open = (goodsId: number) => void popup.value!.open({ goodsId } as SellerGoodsListItem)

  open(1)
  await answer()
  ;[...root.querySelectorAll('button')].find(({ textContent }) => textContent.includes('确定'))!.click()
  const price = root.querySelector<HTMLInputElement>('input[placeholder="请输入价格"]')!
  price.value = '0.1'
  price.dispatchEvent(new Event('input'))
  open(2)
  const [present, next] = asked.splice(0)
  next()
  await settled()
  present()
  await settled()
  expect(edited).toMatchObject([{ goodsId: 1, productList: [{ goodsId: 1, productPrice: 9 }] }])
})
