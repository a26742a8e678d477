import type * as calls from '@/api/goods/seller/goods'
import { goodsCard } from '../../../areas/goods/goods'
import { shopRows } from '../../../areas/shop/own'
import { paged, sameId, type Answers } from '../../../core'

export default {
  'GET v3/goods/seller/mobile/goods/list': (call) => {
    const { world, data } = call
    const own = shopRows(call, world.goods).filter(({ state }) => !data.state || sameId(state, data.state))
    return paged(
      call,
      own.map((goods) => goodsCard(world, goods)),
    )
  },
} satisfies Answers<typeof calls>
