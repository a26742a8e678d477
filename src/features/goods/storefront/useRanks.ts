import { goodsRankList } from '@/api/goods/front/goods'
import { useLoad } from '@/utils/load'
import { rowsOf, sayNothing } from '@/utils/request'
import type { GoodsPage } from '../state'

/** Loads the rankings in which the goods have a place. */
export function useRanks({ state, onLoaded }: GoodsPage) {
  const ranks = useLoad(() => rowsOf(goodsRankList({ goodsId: state.goodsId })), {
    immediate: false,
    report: sayNothing,
  })
  onLoaded(() => ranks.reload())
  return ranks
}
