/*
 * Lists the calling shop's reviews, adding to each row the shop's name and the member's avatar
 * under the key userLogoValue.
 */
import type * as calls from '@/api/seller/seller/storeComment'
import { shopRows } from '../../../areas/shop/own'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/storeComment/list': (call) => {
    const { storeName } = call.seller()
    const rows = shopRows(call, call.world.shopReviews)
    return paged(
      call,
      rows.map((row) => ({ ...row, storeName, userLogoValue: row.memberAvatar })),
    )
  },
} satisfies Answers<typeof calls>
