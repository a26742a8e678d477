/*
 * Serves the sharing of a product: a poster made from its picture, name and current price, the ids
 * behind a poster, and the pay channel setting.
 */
import type * as calls from '@/api/goods/front/share'
import { wanted } from '../../../areas/goods/asked'
import { pageOf, priceNow } from '../../../areas/goods/goods'
import { drawPoster } from '../../../codes'
import type { Answers } from '../../../core'

/**
 * Request fields that the poster link carries on. Empty or missing ones are left out, so a request
 * with just promotionId 7 adds "&promotionId=7" to the page link.
 */
const CARRIED = ['promotionId', 'promotionType', 'unionStoreId', 'isJinGang', 'zhuangTiIds', 'navigationId'] as const

export default {
  'GET v3/goods/front/goods/share/sharePosters': (call) => {
    const { world, data } = call
    const { goods, product } = wanted(call)
    return drawPoster(call, {
      picture: product.productImage,
      title: goods.goodsName,
      highlight: `¥${priceNow(world, product, Number(data.promotionId)).toFixed(2)}`,
      link: pageOf(product) + CARRIED.map((key) => (data[key] ? `&${key}=${data[key]}` : '')).join(''),
    })
  },
  'GET v3/goods/front/goods/share/getPostersParam': (call) => {
    // The lookup reads productId, so paramId is handed over under that name.
    const { goods, product } = wanted({ ...call, data: { productId: call.data.paramId } })
    return { productId: product.productId, goodsId: goods.goodsId, isVirtualGoods: goods.isVirtualGoods }
  },
  'GET v3/goods/front/goods/share/getGoodsPayChannel': ({ world }) => ({
    payChannelType: Number(world.settings.pay_channel_type) || 0,
  }),
} satisfies Answers<typeof calls>
