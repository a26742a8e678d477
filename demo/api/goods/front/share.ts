import type * as calls from '@/api/goods/front/share'
import { wanted } from '../../../areas/goods/asked'
import type { Answers, Routes } from '../../../core'

export default {
  'GET v3/goods/front/goods/share/getPostersParam': (call) => {
    const { goods, product } = wanted({ ...call, data: { productId: call.data.paramId } })
    return { productId: product.productId, goodsId: goods.goodsId, isVirtualGoods: goods.isVirtualGoods }
  },
} satisfies Answers<typeof calls>

export const untyped = {
  'GET v3/goods/front/goods/share/getGoodsPayChannel': () => ({ payChannelType: 0 }),
} satisfies Routes
