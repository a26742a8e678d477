import { goodsDetails, goodsProductInfo } from '@/api/goods/front/goods'
import { ladderGroupDetail } from '@/api/promotion/front/ladder'
import { preSellDetail } from '@/api/promotion/front/preSell'
import { seckillDetail } from '@/api/promotion/front/seckill'
import { spellDetail } from '@/api/promotion/front/spell'
import { usualDetail } from '@/api/promotion/front/usual'
import type { Query } from '@/platform/page'
import type { Id } from '@/utils/types'
import { same } from '../product'
import type { GoodsSource } from '../useGoodsDetail'

const KEYS = ['productId', 'goodsId', 'promotionId', 'promotionType', 'spreaderGoodsId', 'unionStoreId']
const CHAIN = ['isJinGang', 'zhuangTiIds', 'navigationId']

/** Returns the query keys that may reach the order. Leaves out the 0 that cards send for "no activity". */
export const entryOf = (query: Query): Query =>
  Object.fromEntries(
    Object.entries(query).filter(
      ([key, value]) => CHAIN.includes(key) || (KEYS.includes(key) && value && value !== '0'),
    ),
  )

/** Whether the page's link is for this product. A link without a product is for all of them. */
export const isLinked = (link: Query, productId: Id) => !link.productId || same(productId, link.productId)

const UNSHOWN = { areaInfo: null, forbidCityName: null, topTemplateContent: null, bottomTemplateContent: null }

export const source: GoodsSource = {
  async goods({ productId, preParam }) {
    const { spreaderGoodsId, promotionId = 0, promotionType = 0 } = preParam
    const answer = await goodsDetails({ productId, source: 0, spreaderGoodsId, promotionId, promotionType })
    const goods = answer.data
    if (!goods) return answer
    // The link's activity applies only to the product in the link. Other products may have activities of their own.
    const own = goods.defaultProduct
    const defaultProduct = isLinked(preParam, own.productId) ? { ...own, promotionId, promotionType } : own
    return { ...answer, data: { ...goods, ...UNSHOWN, defaultProduct } }
  },
  product: ({ goodsId, preParam: { spreaderGoodsId, promotionId = '', promotionType = '' } }, specValueIds) =>
    goodsProductInfo({ goodsId, spreaderGoodsId, promotionId, promotionType, specValueIds }),
  activity(kind, { productId, promotionId }, { preParam }) {
    const { spreaderGoodsId } = preParam
    const asks = {
      seckill: () => seckillDetail({ productId, promotionId, spreaderGoodsId }),
      usual: () => usualDetail({ productId: preParam.productId, promotionId: preParam.promotionId }),
      preSell: () => preSellDetail({ productId, promotionId }),
      ladder: () => ladderGroupDetail({ productId, promotionId, spreaderGoodsId }),
      spell: () => spellDetail({ productId, promotionId, spreaderGoodsId }),
    }
    return asks[kind]()
  },
}
