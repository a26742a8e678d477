import type * as calls from '@/api/seller/front/store'
import { findStores, storeCard } from '../../../areas/shop/stores'
import { ids, paged, type Answers } from '../../../core'

export default {
  'GET v3/seller/front/store/list': (call) =>
    paged(
      call,
      findStores(call).map((store) => storeCard(call.world, store)),
    ),
  'POST v3/seller/front/store/getMemberFollowList': ({ data, member }) => {
    const { followStoreIds } = member()
    return ids(data.storeIds).map((storeId) => ({
      storeId: Number(storeId),
      isFollow: followStoreIds.includes(Number(storeId)) ? 1 : 0,
    }))
  },
} satisfies Answers<typeof calls>
