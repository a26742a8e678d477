import { beforeEach, expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { rules as ofPromoter } from './promoter/rules'
import { goodsState } from './testing'
import { usePurchase } from './usePurchase'

const { check } = vi.hoisted(() => ({ check: vi.fn() }))
vi.mock('@/api/business/front/orderOperate', () => ({ orderOperateCheck: check }))

beforeEach(() => {
  const changed = { state: 5, stateValue: '商品促销信息发生变化' }
  check.mockReset().mockImplementation(async ({ promotionId }) => ({ state: promotionId ? 267 : 200, data: changed }))
})

test.each([
  ['a shop', {}, { promotionId: '5', promotionType: '106' }],
  ['a queue', {}, { promotionId: '5', promotionType: '602', freeQueueId: '5' }],
  ['a promoter', ofPromoter, { promotionId: '5', promotionType: '104' }],
])(
  'behind the link of %s to an activity that is over the goods can be bought at the second tap',
  async (_, rules, preParam) => {
    const state = goodsState({ preParam, rules })
    const explain = vi.fn()
    const { result, close } = onPage(() =>
      usePurchase({ state, isMember: () => true }, { done() {}, added() {}, explain }),
    )
    await result.buy()
    expect(explain).toHaveBeenCalledWith(1)
    await result.buy()
    expect([explain.mock.calls.length, check.mock.calls.length, state.showState]).toEqual([1, 2, 1])
    close()
  },
)
