import { computed } from 'vue'
import { goodsRecommendList } from '@/api/goods/front/goods'
import { videoUpdateGoodsClickNum } from '@/api/video/front/video'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { $back } from '@/utils/navigation'
import { dataOf, Refusal, reportLost, reportRefusal, sayNothing } from '@/utils/request'
import type { GoodsPage, GoodsState } from './state'

/** Counts a click on the goods for the video that led to it. */
export function countVideoClick({ preParam: { videoId }, goodsId }: GoodsState) {
  if (videoId) videoUpdateGoodsClickNum({ videoId, goodsId }).catch(sayNothing)
}

/** Loads the goods page of promoters or regional markets, and again on return from an order. A refusal closes it. */
export function useZoneLoad({ state, onLoaded, getGoodsDetailDynamic }: Omit<GoodsPage, 'requireMember'>) {
  const page = usePage()
  onLoaded((answer) => answer || page.later(0, $back))
  page.on('show', () => void (state.showState && getGoodsDetailDynamic().catch(sayNothing)))
  return useLoad(
    async () => {
      await getGoodsDetailDynamic()
      if (!state.goodsData) throw new Refusal(undefined, '商品没有加载出来')
    },
    { report: reportLost },
  )
}

export function useRecommended(state: GoodsState, onLoaded: GoodsPage['onLoaded']) {
  const recommended = useLoad(() => dataOf(goodsRecommendList({ queryType: 'goods', productId: state.productId })), {
    immediate: false,
    report: reportRefusal,
  })
  onLoaded(() => recommended.reload())
  return computed(() => recommended.data?.list ?? [])
}
