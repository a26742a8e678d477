import type { StoreInfo } from '@/api/seller/front/store'
import { hasMorePages, type Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'

/** The `read` of a paged list of shop cards: each row is the card's properties. */
export const readStoreRows = ({ list, pagination }: Listing<StoreInfo>, { current, pageSize }: Paging) => ({
  rows: (list ?? []).map((store_info, at) => ({ store_info, store_index: (current - 1) * pageSize + at })),
  hasMore: hasMorePages(pagination),
})
