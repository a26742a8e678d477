import type { TopicQuery } from '@/components/deco/topicChain'
import { router } from '@/platform/page'
import type { Id } from '@/utils/types'
import type { Glimpse } from './events'

/** The query of the goods page. */
type DetailQuery = TopicQuery & {
  productId?: Id
  goodsId?: Id
  /** The promotion that the card shows. */
  promotionId?: Id
  promotionType?: Id
  unionStoreId?: Id
  recommendType?: Id
  /** The table for which the buyer orders, and its restaurant. */
  qrCodeId?: Id
  storeId?: Id
}

/** Opens the goods page. Until its data has loaded, it shows the picture and name of the tapped card. */
export function openDetail(query: DetailQuery, { picture, name }: Glimpse) {
  // Names in search results contain HTML that marks the keyword.
  const glimpse = { picture, name: name?.replace(/<[^>]*>/g, '') }
  router.navigate({ path: '/standard/product/detail', query })?.channel.emit('glimpse', glimpse)
}
