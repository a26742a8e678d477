/*
 * Registers the address area: its seeded records, a state without addresses, and its pages.
 */
import { defineArea } from '../../area'
import { makeAddresses } from './seed'

export default defineArea({
  records: { addresses: makeAddresses },
  states: {
    'no-addresses': {
      about: 'No member has an address',
      // `void` discards the assigned array, so `run` returns nothing.
      run: (world) => void (world.addresses = []),
    },
  },
  openings: {
    '/expackage/address/list': {},
    '/expackage/address/operate': {},
    '/user_middle/user/member_address': {},
  },
})
