import { computed } from 'vue'
import { goodsComment } from '@/api/goods/front/goods'
import { useLoad } from '@/utils/load'
import { dataOf, reportRefusal } from '@/utils/request'
import type { GoodsPage } from '../state'

const ON_PAGE = 2

/** Loads the first reviews of the goods and the number of all. */
export function useGoodsComments({ state, onLoaded }: GoodsPage) {
  const comments = useLoad(() => dataOf(goodsComment({ productId: state.productId, pageSize: ON_PAGE }), null), {
    immediate: false,
    report: reportRefusal,
  })
  onLoaded(() => comments.reload())
  return computed(() => comments.data ?? null)
}
