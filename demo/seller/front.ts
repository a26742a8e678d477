/*
 * Lists shops for buyers, tells which of them a member follows, and signs a member in as a seller
 * if they own a shop.
 */
import { ids, paged, refuse, type Routes } from '../core'
import { signIn } from '../areas/login/signIn'
import { findStores, storeCard } from '../areas/shop/stores'

export default {
  'GET store/list': (call) =>
    paged(
      call,
      findStores(call).map((store) => storeCard(call.world, store)),
    ),
  'POST store/getMemberFollowList': ({ data, member }) => {
    const { followStoreIds } = member()
    // Both uses convert the id to a number, since includes() would not find '101' among numbers.
    return ids(data.storeIds).map((storeId) => ({
      storeId: Number(storeId),
      isFollow: followStoreIds.includes(Number(storeId)) ? 1 : 0,
    }))
  },
  'POST mobile/vendor/login/memberSwitchSeller': (call) =>
    call.member().storeId ? signIn(call, call.member()) : refuse(267, '您还没有开通网店', { applyState: 0 }),
} satisfies Routes
