import { createApp, defineComponent, h, ref } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import { Page, providePage } from '@/platform/page/page'
import { shownToast } from '@/platform/ui'
import EditSpecPopup from './EditSpecPopup.vue'

const { asked, edited, terms } = vi.hoisted(() => ({ asked: [] as (() => void)[], edited: [] as object[], terms: {} }))
vi.mock('@/api/goods/seller/goods', () => ({
  sellerGoodsListProduct: ({ goodsId }: { goodsId: number }) => {
    const data = [{ goodsId, productId: goodsId * 10, productPrice: 9, productStock: 5, ...terms }]
    return new Promise((resolve) => asked.push(() => resolve({ code: 200, data })))
  },
  sellerGoodsEditProduct: async (body: object) => (edited.push(body), { code: 200, msg: '', data: null }),
}))

const settled = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => void edited.splice(0))

function mount() {
  const popup = ref<InstanceType<typeof EditSpecPopup>>()
  const root = document.createElement('div')
  const Host = defineComponent(() => {
    providePage(new Page('/seller_goods/goodsList', {}))
    return () => h(EditSpecPopup, { ref: popup })
  })
  createApp(Host).mount(root)
  const answer = async () => (asked.shift()!(), settled())
  const open = (goodsId: number, isVirtualGoods = 1) =>
    void popup.value!.open({ goodsId, isVirtualGoods } as SellerGoodsListItem)
  const save = () =>
    [...root.querySelectorAll('button')].find(({ textContent }) => textContent.includes('确定'))!.click()
  return { root, answer, open, save }
}

test('saving the prices of a booking keeps its commission and sends no empty discount', async () => {
  const period = { startDate: '2030-05-01', endDate: '2030-05-08', periodPrice: 100, marketPeriodPrice: 120 }
  Object.assign(terms, { scaling: 5, cashRatio: null, productPeriodList: [period] })
  const { answer, open, save } = mount()
  open(1, 5)
  await answer()
  save()
  await answer()
  expect(edited).toMatchObject([{ productList: [{ productPrice: 100, scaling: 5 }] }])
  expect(edited).not.toMatchObject([{ productList: [{ cashRatio: null }] }])
})

test('a booking without prices asks for them when it is saved', async () => {
  Object.assign(terms, { productPeriodList: [] })
  const { answer, open, save } = mount()
  open(1, 5)
  await answer()
  save()
  await settled()
  expect(shownToast.value?.text).toBe('请输入价格！')
})

test('the checked prices are saved for their own goods, even if the seller then opens another one', async () => {
  const { root, answer, open, save } = mount()
  open(1)
  await answer()
  save()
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
