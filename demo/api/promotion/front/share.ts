/*
 * Makes share posters and gives out their addresses. The two poster calls collect a picture, a
 * title and a link for storePoster; the address call looks up a poster by responseId and refuses
 * an unknown one.
 */
import type * as calls from '@/api/promotion/front/share'
import { productOf } from '../../../areas/goods/find'
import { usualOf, usualPricesOf } from '../../../areas/region/activity'
import { posterAddress, storePoster } from '../../../codes'
import { refuse, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/promotion/share/getSharePosterOSSurl': ({ data }) => ({
    fileUrl: posterAddress(data.responseId) ?? refuse(255, '海报不存在，请重新生成'),
  }),
  'GET v3/promotion/front/promotion/share/shareUsualPosters': (call) => {
    const { name: title, picture } = usualOf(call)
    // The slash is added here, so currentUrl is expected without a leading one.
    return storePoster(call, { picture, title, link: `/${call.data.currentUrl}` })
  },
  'GET v3/promotion/front/promotion/share/shareUsualPostersGoodsDetail': (call) => {
    const { goods, product } = productOf(call.world, call.data.productId) ?? refuse(255, '商品不存在或已下架')
    // The activity price goes on the poster if this product has one, otherwise the normal price.
    const price = usualPricesOf(call.world).find((one) => one.goodsId === goods.goodsId)?.prices[product.productId]
    const highlight = `¥${price ?? product.productPrice}`
    return storePoster(call, {
      picture: goods.mainImage,
      title: goods.goodsName,
      highlight,
      link: `/${call.data.currentUrl}`,
    })
  },
} satisfies Answers<typeof calls>
