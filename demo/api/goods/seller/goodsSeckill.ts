/*
 * Lists the goods a shop can put into promotions, with or without their flash sale details.
 */
import type * as calls from '@/api/goods/seller/goodsSeckill'
import { goodsRow, promotable, skuRow } from '../../../areas/seller/promotions/goods'
import { isSignedUp, signedUp } from '../../../areas/seller/promotions/seckill'
import { paged, sameId, type Answers } from '../../../core'

export default {
  'GET v3/goods/seller/mobile/goodsSeckill/goodsList': (call) => {
    const { goodsName = '', goodsType, promotionId, subPromotionId, pageSize = 10_000 } = call.data
    // These entries belong to the requested promotion and sub-promotion. Goods found among them
    // get activityState 2, the others 1.
    const entries = signedUp(call, promotionId, subPromotionId)
    const rows = promotable(call)
      .filter((goods) => goods.goodsName.includes(goodsName) && (!goodsType || sameId(goods.goodsType ?? 1, goodsType)))
      .map((goods) => ({
        ...goodsRow(goods),
        activityState: isSignedUp(entries, goods.goodsId) ? 2 : 1,
        seckillProductVOList: goods.products.map((product) => ({
          ...skuRow(goods, product),
          productStock: product.productStock,
        })),
      }))
    // Just pageSize is passed on, so a current page in the request has no effect here. Without a
    // pageSize, up to 10,000 rows come back.
    return paged({ ...call, data: { pageSize } }, rows)
  },
  'GET v3/goods/seller/goodsSeckill/goodsList': (call) => paged(call, promotable(call).map(goodsRow)),
} satisfies Answers<typeof calls>
