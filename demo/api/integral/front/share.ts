/*
 * Draws the share poster for a points product, found by `integralProductId`, with a link to its
 * detail page.
 */
import type * as calls from '@/api/integral/front/share'
import { pointsProduct } from '../../../areas/points/exchange'
import { detailPage } from '../../../areas/points/points'
import { drawPoster } from '../../../codes'
import type { Answers } from '../../../core'

export default {
  'GET v3/integral/front/integral/goods/share/sharePosters': (call) => {
    const { goods, product } = pointsProduct(call.world, call.data.integralProductId)
    // The cash part appears only when there is one: 100 points plus 5 in cash gives `100积分+¥5`,
    // and a zero cash price leaves `100积分`.
    return drawPoster(call, {
      picture: product.productImage,
      title: goods.goodsName,
      highlight: `${product.integralPrice}积分${product.cashPrice ? `+¥${product.cashPrice}` : ''}`,
      link: detailPage(goods, product),
    })
  },
} satisfies Answers<typeof calls>
