/*
 * Answers questions about the shop itself, such as its profile, settings, region data and pending
 * change. Most handlers pass the shop on to the profile and settlement areas, and edits go to
 * submitChange rather than being written here. The route firstVisted also writes: reading it marks
 * the change as visited.
 */
import type * as calls from '@/api/seller/seller/store'
import { regionName } from '../../../areas/address/regions'
import { pickupFields } from '../../../areas/seller/goods/views'
import { changeOf, shopProfile, submitChange } from '../../../areas/seller/profile/changes'
import { applicationOf } from '../../../areas/seller/settlement/applications'
import { STATEMENTS } from '../../../areas/seller/settlement/lists'
import { profileOf, storeView } from '../../../areas/seller/settlement/profile'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/store/detail': shopProfile,
  'GET v3/seller/seller/store/detail': (call) => ({
    ...storeView(call),
    ...(call.data.use && pickupFields(call.seller())),
  }),
  'GET v3/seller/seller/mobile/store/indexStoreInfor': (call) => {
    // The score goes out as text with one decimal, so 5 becomes '5.0'.
    const { storeId, storeLogo, serviceScore } = call.seller()
    return { storeId, storeLogoUrl: storeLogo, serviceScore: serviceScore.toFixed(1) }
  },
  'GET v3/seller/seller/store/getBusinessStatementList': () =>
    STATEMENTS.map((value, at) => ({ key: String(at + 1), value })),
  'POST v3/seller/seller/mobile/store/getHelpRegionLists': ({ world, member, seller }) => {
    // A member with a shop gets the regions from the shop's profile, any other member those from
    // the application. With neither, the answer is an empty list.
    const sent = member().storeId ? profileOf(world, seller()) : applicationOf(world, member())?.sent
    return { regionData: sent?.regionData ?? [] }
  },
  // Adds two invented village shops to those of the market, so that every community has some.
  'GET v3/seller/seller/mobile/store/listHelpStore': (call) => {
    const { communityCode } = call.data
    const real = call.world.stores.filter((store) => store.committeeCode === communityCode)
    // The id is the code without its first two characters, followed by the index, so a community
    // gets the same two ids on every call: 'ab123' gives '1230' and '1231'.
    const madeUp = ['供销社', '电商服务站'].map((kind, at) => ({
      storeId: `${communityCode.slice(2)}${at}`,
      storeName: regionName(communityCode) + kind,
    }))
    return whole(
      call,
      [...real, ...madeUp].map(({ storeId, storeName }) => ({ storeId, storeName, state: 1 })),
    )
  },
  'GET v3/seller/seller/mobile/store/settingDetail': ({ seller }) => ({ freeFreightLimit: seller().freeFreightFrom }),
  'POST v3/seller/seller/mobile/store/updateStore': ({ world, seller, data }) => submitChange(world, seller(), data),
  'GET v3/seller/seller/mobile/store/firstVisted': ({ world, seller }) => {
    const change = changeOf(world, seller())
    // The old value is read before the flag is set, so the first call after a change can still
    // answer false and later ones answer true. Without a change the answer is true.
    const visited = change?.visited ?? true
    if (change) change.visited = true
    return { visited }
  },
} satisfies Answers<typeof calls>
