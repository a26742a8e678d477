import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import { isUnionShop } from '@/features/seller/shared/shop'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { isSet } from '../values'

/** Opens a goods for editing. A union shop (对口帮扶馆) can only view it. */
export function openGoods({ goodsId, goodsType, isLock }: SellerGoodsListItem) {
  if (isUnionShop()) router.navigate({ path: '/seller_goods/index/show', query: { goodsId } })
  else if (isSet(isLock)) toast('该商品参加活动期间不能进行操作！')
  else router.navigate({ path: '/seller_goods/index/edit', query: { goodsId, goodsType } })
}
