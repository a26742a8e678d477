import { goodsDetails2, goodsProductInfo, type Product } from '@/api/goods/front/goods'
import { ladderGroupDetail } from '@/api/promotion/front/ladder'
import { preSellDetail } from '@/api/promotion/front/preSell'
import { seckillDetail, seckillGetStock } from '@/api/promotion/front/seckill'
import { spellDetail } from '@/api/promotion/front/spell'
import { usualDetail } from '@/api/promotion/front/usual'
import type { GoodsSource } from '../useGoodsDetail'

const keysOf = ({ productId, promotionId }: Product) => ({ productId, promotionId })

export const source: GoodsSource = {
  goods: ({ productId, goodsId, preParam }) => {
    const { promotionId, promotionType, unionStoreId, spreaderGoodsId } = preParam
    return goodsDetails2({ productId, goodsId, promotionId, promotionType, unionStoreId, spreaderGoodsId })
  },
  product: ({ goodsId, preParam, calendarData }, specValueIds) => {
    const { promotionId = '', promotionType = '', spreaderGoodsId } = preParam
    const stay = { useDateStart: calendarData[0]?.useDate, useDateEnd: calendarData.at(-1)?.useDate }
    return goodsProductInfo({ goodsId, promotionId, promotionType, spreaderGoodsId, ...stay, specValueIds })
  },
  activity: (kind, product, { preParam }) => {
    switch (kind) {
      case 'seckill':
        return seckillDetail(keysOf(product))
      case 'usual':
        return usualDetail({ productId: preParam.productId, promotionId: preParam.promotionId })
      case 'preSell':
        return preSellDetail(keysOf(product))
      case 'ladder':
        return ladderGroupDetail(keysOf(product))
      case 'spell':
        return spellDetail(keysOf(product))
    }
  },
  stock: (product) => seckillGetStock(keysOf(product)),
}
