import type { ListedGoods } from '@/api/goods/front/goods'
import { topicChain } from '@/components/deco/topicChain'
import { router } from '@/platform/page'

/** What both goods cards of the search results are given. */
export interface CardProps {
  goods_info: ListedGoods
  /** 1 on pages that belong to a navigation topic. */
  isJinGang?: number
}

export function goGoodsDetail({ goods_info: { defaultProductId, goodsId }, isJinGang }: CardProps) {
  const query = { productId: defaultProductId, goodsId, ...topicChain('otherCard', { isJinGang }) }
  router.navigate({ path: '/standard/product/detail', query })
}
