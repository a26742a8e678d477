import type * as calls from '@/api/member/front/followProduct'
import { productOf } from '../../../areas/goods/find'
import { ids, say, type Answers } from '../../../core'

export default {
  'POST v3/member/front/followProduct/edit': ({ world, data, member }) => {
    const own = member()
    const goodsIds = ids(data.productIds).flatMap((id) => productOf(world, id)?.goods.goodsId ?? [])
    const kept = own.followGoodsIds.filter((id) => !goodsIds.includes(id))
    const isCollect = String(data.isCollect) === 'true'
    own.followGoodsIds = isCollect ? [...goodsIds, ...kept] : kept
    return say(isCollect ? '收藏成功' : '已取消收藏')
  },
} satisfies Answers<typeof calls>
