import type { ListedGoods } from '@/api/goods/front/goods'
import { topicChain } from '@/components/deco/topicChain'
import { openDetail } from '@/components/goods/openDetail'

/** Props of both goods cards in the search results. */
export interface CardProps {
  goods_info: ListedGoods
  /** 1 on pages that belong to a topic chain (see `topicChain.ts`). */
  isJinGang?: number
}

export function goGoodsDetail({ goods_info: goods, isJinGang }: CardProps) {
  const { defaultProductId: productId, goodsId } = goods
  const query = { productId, goodsId, ...topicChain('otherCard', { isJinGang }) }
  openDetail(query, { picture: goods.goodsImage, name: goods.goodsName })
}
