/*
 * Registers the shop area: its records, the owners and coupons it adds to other areas' records, a
 * hook for the shop's decision on a binding, and the pages and accounts to start from. The hook
 * goes through `moveBinding`, so the same rules on states apply to it.
 */
import { defineArea } from '../../area'
import { OWNER } from '../account/seed'
import { moveBinding } from './bindings'
import { makeStoreCategories } from './categories'
import { makeOwners, makeStores, ownerMobile } from './seed'
import { makeBindings, makeUnitMembers, makeVillageCoupons } from './seedVisits'

export default defineArea({
  records: {
    stores: makeStores,
    storeCategories: makeStoreCategories,
    storeBindings: makeBindings,
    unitMembers: makeUnitMembers,
    // Only sets the mark. Whether the member follows the shop is held in the member's own
    // `followStoreIds`.
    specialFollows: () => [{ memberId: OWNER, storeId: 105 }],
  },
  adds: { members: makeOwners, coupons: makeVillageCoupons },
  hooks: {
    binding: {
      about: 'The shop accepts an author who has applied to publish works for it. With a remark it refuses',
      fields: { storeId: '103', memberId: String(OWNER), remark: '' },
      // An empty or non-numeric `memberId` becomes 0 or NaN and falls back to `OWNER`. The default
      // fields match the seeded application to shop 103, so the first run binds it. A second run
      // is refused, because the binding is then no longer `applied`.
      run: ({ world, data }) =>
        moveBinding(
          world,
          Number(data.memberId) || OWNER,
          data.storeId,
          data.remark ? 'refused' : 'bound',
          data.remark,
        ),
    },
  },
  openings: {
    '/standard/store/shopHomePage': { query: 'vid=102' },
    '/standard/store/list': {},
    '/standard/store/listWangdian': { query: 'ids=103,105,107' },
    '/standard/store/attentionStore': {},
    '/standard/store/storeIntroduction': { query: 'vid=102' },
    '/standard/store/productSearch': { query: 'vid=102&searchVal=果' },
    '/standard/store/bindStore': { query: 'storeId=107&type=bind&storeName=红旗村散养鸡场' },
    '/standard/store/bindStoreList': {},
    '/standard/store/my_enterprise': {},
  },
  accounts: [
    {
      mobile: ownerMobile(102),
      about: 'Owns an ordinary shop (102). The mobile number of most owners is 13900000 and the shop’s id',
    },
    { mobile: ownerMobile(111), about: 'Owns a village shop (乡村网店, type 2)' },
    { mobile: ownerMobile(114), about: 'Owns a union shop (对口帮扶馆, type 3)' },
    { mobile: ownerMobile(112), about: 'Owns a restaurant with QR codes for its tables (type 100)' },
  ],
})
