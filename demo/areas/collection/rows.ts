import { appLink } from '../../codes'
import type { Call } from '../../core'
import { productOf } from '../goods/find'

/** Returns a product for the favourites and the history, as a list that is empty if the product no longer exists. */
export function keptGoods(call: Pick<Call, 'world' | 'headers'>, id: unknown) {
  const found = productOf(call.world, id)
  if (!found) return []
  const { goodsId, goodsName, goodsBrief, storeId, isVirtualGoods, mainImage: goodsImage } = found.goods
  const { productId, productPrice, productImage } = found.product
  const shareLink = appLink(call, `/standard/product/detail?productId=${productId}&goodsId=${goodsId}`)
  return [
    {
      productId,
      goodsId,
      goodsName,
      goodsBrief,
      storeId,
      isVirtualGoods,
      productPrice,
      productImage,
      goodsImage,
      shareLink,
    },
  ]
}
