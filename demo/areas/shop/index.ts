import { defineArea } from '../../area'
import { makeOwners, makeStores, ownerMobile } from './seed'

export default defineArea({
  records: { stores: makeStores },
  adds: { members: makeOwners },
  accounts: [
    { mobile: ownerMobile(102), about: 'Owns an ordinary shop; every other owner is 13900000 and the shop’s id' },
    { mobile: ownerMobile(111), about: 'Owns a shop of type 2' },
    { mobile: ownerMobile(114), about: 'Owns a union shop of paired assistance (type 3)' },
    { mobile: ownerMobile(112), about: 'Owns a shop with codes for its tables (type 100)' },
  ],
})
