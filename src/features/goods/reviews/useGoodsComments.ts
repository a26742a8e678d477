import { shallowRef } from 'vue'
import { goodsComment, type GoodsComments } from '@/api/goods/front/goods'
import { whenIdle } from '@/utils/idle'
import { isOk, reportFailure } from '@/utils/request'
import type { GoodsPage } from '../state'

const ON_PAGE = 2

/** The first reviews of the goods, and how many there are. */
export function useGoodsComments({ state, onLoaded }: GoodsPage) {
  const goodsCommentsInfo = shallowRef<GoodsComments | null>(null)

  async function getGoodsComment() {
    const answer = await goodsComment({ productId: state.productId, pageSize: ON_PAGE }).catch(() => undefined)
    if (!answer) return
    if (isOk(answer)) goodsCommentsInfo.value = answer.data
    else reportFailure(answer)
  }

  onLoaded(() => whenIdle(getGoodsComment))
  return goodsCommentsInfo
}
