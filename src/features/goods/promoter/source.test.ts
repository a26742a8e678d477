/*
 * Checks that the activity given to the default product by `source.goods` is the one
 * `source.activity` then asks for. The API modules are mocked: the goods answer names activity 9,
 * the link names 7, and the last seckill request shows which of them won.
 */
import { expect, test, vi } from 'vitest'
import { goodsDetails } from '@/api/goods/front/goods'
import { seckillDetail } from '@/api/promotion/front/seckill'
import { newGoodsState } from '../state'
import { source } from './source'

vi.mock('@/api/goods/front/goods')
vi.mock('@/api/promotion/front/seckill')

test.each([
  ['the link’s product', { productId: '1' }, '7'],
  ['another product of the goods', { productId: '2' }, 9],
  ['any product, if the link names none', {}, '7'],
])('the activity of %s', async (_, query, promotionId) => {
  const state = newGoodsState({ ...query, promotionId: '7', promotionType: '104' })
  const defaultProduct = { productId: 1, promotionId: 9, promotionType: 104 }
  vi.mocked(goodsDetails).mockResolvedValue({ state: 200, data: { defaultProduct } } as never)
  const product = (await source.goods(state)).data.defaultProduct
  // The request is sent synchronously, so its result need not be awaited before the check.
  void source.activity('seckill', product, state)
  expect(seckillDetail).toHaveBeenLastCalledWith(expect.objectContaining({ productId: 1, promotionId }))
})
