import type { StoreInfo } from '@/api/seller/front/store'
import { hasMorePages, type Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'

/** Option `read` of a paged list of shops. Turns each shop into the props of `StoreItem`. */
export const readStoreRows = ({ list, pagination }: Listing<StoreInfo>, { current, pageSize }: Paging) => ({
  rows: (list ?? []).map((store_info, at) => ({ store_info, store_index: (current - 1) * pageSize + at })),
  hasMore: hasMorePages(pagination),
})
