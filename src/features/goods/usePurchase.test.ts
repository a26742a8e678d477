import { beforeEach, expect, test, vi } from 'vitest'
import type { ProductAnswer } from '@/api/goods/front/goods'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { Format } from '@/utils/dates'
import { takeChoice } from './product'
import { rules as ofPromoter } from './promoter/rules'
import { rules as ofRegion } from './regional/rules'
import { goodsState } from './testing'
import { usePurchase } from './usePurchase'

const { check, addToCart } = vi.hoisted(() => ({ check: vi.fn(), addToCart: vi.fn() }))
vi.mock('@/api/business/front/orderOperate', () => ({ orderOperateCheck: check }))
vi.mock('@/api/business/front/cart', () => ({ cartAdd: addToCart }))

beforeEach(() => {
  shownToast.value = null
  const changed = { state: 5, stateValue: '商品促销信息发生变化' }
  check.mockReset().mockImplementation(async ({ promotionId }) => ({ state: promotionId ? 267 : 200, data: changed }))
})

test.each([
  ['a shop', {}, { promotionId: '5', promotionType: '106' }],
  ['a cash-back queue', {}, { promotionId: '5', promotionType: '602', freeQueueId: '5' }],
  ['a promoter', ofPromoter, { promotionId: '5', promotionType: '104' }],
])(
  'if the activity in the link of %s is over, the first tap says so and the second one buys',
  async (_, rules, preParam) => {
    const state = goodsState({ preParam, rules })
    const explain = vi.fn()
    const { result, close } = onPage(() =>
      usePurchase({ state, requireMember: () => true }, { done() {}, added() {}, explain }),
    )
    await result.buy()
    expect(explain).toHaveBeenCalledWith(1)
    await result.buy()
    expect([explain.mock.calls.length, check.mock.calls.length, state.showState]).toEqual([1, 2, 1])
    close()
  },
)

test('a quantity above the stock is lowered with a message, and only a second tap adds it to the cart', async () => {
  addToCart.mockResolvedValue({ state: 200, msg: '加入购物车成功！' })
  const state = goodsState({ currentSpecNum: 6 }, { productStock: 3 })
  const done = vi.fn()
  const { result, close } = onPage(() =>
    usePurchase({ state, requireMember: () => true }, { done, added() {}, explain() {} }),
  )
  await result.addCart()
  expect([shownToast.value?.text, addToCart.mock.calls.length, done.mock.calls.length]).toEqual([
    '您添加的库存不足',
    0,
    0,
  ])
  await result.addCart()
  expect(shownToast.value?.text).toBe('加入购物车成功！')
  expect(addToCart.mock.lastCall?.[0]).toMatchObject({ number: 3 })
  close()
})

const free = [{ useDate: Format(new Date(), 'yyyy-MM-dd'), periodPrice: 100 }]
const stay = [{ ...free[0], periodPrice: '100.00' }]

test.each([
  ['a room asks for the days', {}, free, '请选择日期', 0, 0],
  ['a room without free days says so', {}, [], '暂无可预订的日期', 0, 0],
  ['a room whose free days are over says so', {}, [{ useDate: '2020-01-01' }], '暂无可预订的日期', 0, 0],
  ['a room on the promoters’ page opens the storefront’s page', ofPromoter, free, '请选择日期', 0, 1],
  ['a room on the regional page opens the storefront’s page', ofRegion, free, '请选择日期', 0, 1],
  ['a ticket needs no days', {}, null, undefined, 1, 1],
])('buying without chosen days: %s', async (_, rules, productPeriodList, told, checks, opened) => {
  const navigate = vi.spyOn(router, 'navigate').mockReturnValue({} as never)
  navigate.mockClear()
  const state = goodsState({ rules }, {}, { isVirtualGoods: 5, productPeriodList })
  const { result, close } = onPage(() =>
    usePurchase({ state, requireMember: () => true }, { done() {}, added() {}, explain() {} }),
  )
  await result.buy()
  expect([shownToast.value?.text, check.mock.calls.length, navigate.mock.calls.length]).toEqual([told, checks, opened])
  if (!checks && opened) expect(navigate.mock.lastCall?.[0]).toMatchObject({ path: '/standard/product/detail' })
  close()
})

test.each<[string, Partial<ProductAnswer>, unknown[], unknown[]]>([
  ['null as its list of days means that none are left', { productPeriodList: null }, [], []],
  ['a response without a list of days keeps the stay', {}, free, stay],
])('choosing another type of room: %s', (_, answer, days, chosen) => {
  const state = goodsState({ calendarData: stay }, {}, { isVirtualGoods: 5, productPeriodList: free })
  takeChoice(state, { defaultProduct: { ...state.defaultProduct!, productId: 12 }, ...answer }, false)
  expect([state.goodsData?.productPeriodList, state.calendarData]).toEqual([days, chosen])
})
