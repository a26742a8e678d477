/*
 * Follows and unfollows goods, and lists the goods followed. `followGoodsIds` holds the order of
 * the list, while `followedAs` remembers for each goods which product was followed and on which
 * page, so both must change together.
 */
import type * as calls from '@/api/member/front/followProduct'
import { keptGoods } from '../../../areas/collection/rows'
import { goodsOf, productOf } from '../../../areas/goods/find'
import { ids, paged, say, type Answers } from '../../../core'

export default {
  'POST v3/member/front/followProduct/edit': ({ world, data, member }) => {
    const own = member()
    // Ids without a product drop out silently instead of failing the call.
    const products = ids(data.productIds).flatMap((id) => productOf(world, id)?.product ?? [])
    const goodsIds = products.map(({ goodsId }) => goodsId)
    // Taking the goods out first means that following again moves them to the front without a
    // duplicate.
    const kept = own.followGoodsIds.filter((id) => !goodsIds.includes(id))
    const isCollect = String(data.isCollect) === 'true'
    own.followGoodsIds = isCollect ? [...goodsIds, ...kept] : kept
    const { decoId, navigationId } = data
    // Unfollowing clears the entry, so a later follow starts without the old product and topic.
    for (const { goodsId, productId } of products)
      own.followedAs[goodsId] = isCollect ? { productId, decoId, navigationId } : undefined
    return say(isCollect ? '收藏成功' : '已取消收藏')
  },
  'GET v3/member/front/followProduct/list': (call) => {
    const { followGoodsIds, followedAs } = call.member()
    const rows = followGoodsIds.flatMap((goodsId) => {
      // Goods without a remembered product fall back to their default one; the remaining fields,
      // `decoId` and `navigationId`, are copied onto the row.
      const { productId = goodsOf(call.world, goodsId)?.defaultProductId, ...topic } = followedAs[goodsId] ?? {}
      return keptGoods(call, productId).map((goods) => ({ ...goods, ...topic }))
    })
    return paged(call, rows)
  },
} satisfies Answers<typeof calls>
