import type { TopicQuery } from '@/components/deco/topicChain'
import { router } from '@/platform/page'
import type { Id } from '@/utils/types'
import type { Glimpse } from './events'

/** The query of the goods page. */
type DetailQuery = TopicQuery & {
  productId?: Id
  goodsId?: Id
  /** The activity that the card shows. */
  promotionId?: Id
  promotionType?: Id
  unionStoreId?: Id
  recommendType?: Id
  /** The table that the buyer orders for, and its restaurant. */
  qrCodeId?: Id
  storeId?: Id
}

/** Opens the page of a goods, which begins with what the tapped card has shown. */
export function openDetail(query: DetailQuery, { picture, name }: Glimpse) {
  // In a found name the keyword is marked.
  const glimpse = { picture, name: name?.replace(/<[^>]*>/g, '') }
  router.navigate({ path: '/standard/product/detail', query })?.channel.emit('glimpse', glimpse)
}
