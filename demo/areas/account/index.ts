/*
 * Declares the account area: its members and points logs, the accounts offered for signing in, one
 * alternative starting state, and how to open the user pages. An empty opening means that the page
 * needs no query or special state.
 */
import { defineArea } from '../../area'
import { makePointsLogs } from './pointsLogs'
import { makeMembers } from './seed'

export default defineArea({
  records: { members: makeMembers },
  adds: { pointsLogs: makePointsLogs },
  accounts: [
    { mobile: '13800138000', about: 'Has orders of every kind, money, points, coins and a shop' },
    { mobile: '13800138001', about: 'A buyer with one address, no orders, and coins but no red packets' },
    { mobile: '13800138005', about: 'New member, without money or a payment password' },
    { mobile: '13800138008', about: 'Bound to another WeChat identity' },
    { mobile: '13800138009', about: 'Locked: cannot sign in' },
  ],
  states: {
    'no-mobile': {
      about: 'The demonstration member has no mobile number',
      // Relies on the demonstration member being first in `members`, so `makeMembers` has to keep
      // that position. `void` drops the value of the assignment, so that `run` returns nothing.
      run: ({ members }) => void (members[0].memberMobile = ''),
    },
  },
  openings: {
    '/pages/user/user': {},
    '/pages/userinfo/userinfo': {},
    '/pages/user/myIntegral': {},
    '/user_middle/set/aboutUs': {},
    '/user_middle/set/set': {},
    '/user_middle/user/changeInfo': {
      query: 'modifier=nick&saveField=memberNickName&name=陈秋月&label=昵称&isRequired=true',
    },
    '/user_middle/user/info': {},
  },
})
