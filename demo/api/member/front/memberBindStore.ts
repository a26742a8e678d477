/*
 * Lists the shops that have bound the member as a unit member.
 */
import type * as calls from '@/api/member/front/memberBindStore'
import { storeOf } from '../../../areas/goods/find'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/member/front/memberBindStore/list': (call) => {
    const { memberMobile } = call.member()
    // The match is by mobile number, not member id, so the list depends on the member's current
    // number.
    const units = call.world.unitMembers
      .filter(({ mobile }) => mobile === memberMobile)
      .map(({ storeId, duties }) => {
        // Relies on each unit member's shop existing; a missing one would make the destructuring
        // throw.
        const { storeName, storeLogo } = storeOf(call.world, storeId)!
        return { unionStoreId: storeId, unionStoreLogo: storeLogo, storeName, duties }
      })
    return paged(call, units)
  },
} satisfies Answers<typeof calls>
