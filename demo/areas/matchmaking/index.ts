/*
 * Registers matchmaking with the demo: its collections and their first contents, settings, payment
 * events, switchable states, hooks and the way each page is opened. The record makers come from
 * the two seed modules, and the collections without seeded rows start empty. An opening names the
 * member to log in, what the app has stored and the query of the page. Ids in those queries are
 * taken from the seed constants, so they follow the seeded records.
 */
import { defineArea, type Opening } from '../../area'
import { OWNER } from '../account/seed'
import { codesOf } from '../address/regions'
import { accountOf, userRecord } from './accounts'
import { dealPaid } from './deals/orders'
import { packagePaid } from './deals/packages'
import * as deals from './deals/seed'
import { hooks } from './hooks'
import { ID_NUMBERS } from './opening'
import * as seed from './seed'

/**
 * Logs in as the given member.
 */
const as = ({ mobile, memberId }: typeof seed.APPROVED): Opening => ({
  as: mobile,
  // Works from the world it is given, so the stored user matches the account in that world. The
  // account must exist there.
  stored: (world) => ({ ly_user: userRecord(accountOf(world, memberId)!) }),
})
const approved = as(seed.APPROVED)
const beginner = as(seed.BEGINNER)
const matchmaker = as(seed.MATCHMAKER)
/**
 * The query belongs to the paying member's login. The matchmaker's meeting page spreads
 * `matchmaker` over this result, which swaps the login and keeps the order id.
 */
const withOrder = (state: number) => ({ ...approved, query: `orderId=${deals.orderIn(state)}` })

export default defineArea({
  records: {
    // The neighbours need accounts too, because the seeded matches and orders refer to them by
    // member id.
    lyAccounts: (world) => [...seed.makeAccounts(world), ...deals.makeNeighbours()],
    lyMessages: () => [],
    lyPairs: deals.makePairs,
    lyQuotes: deals.makeQuotes,
    lyRounds: deals.makeRounds,
    lySnapshots: () => [],
    lyOrders: deals.makeDeals,
    lyPackageOrders: deals.makePackageOrders,
    lyLedger: deals.makeLedger,
    lyMatchmakers: deals.makeMatchmakers,
    // Filled by `onceFor` and `pay`, which look requests up by key, hence an object and not a
    // list.
    lyRequests: () => ({}),
  },
  adds: { members: seed.makeMembers },
  settings: { ly_realname_enabled: '1', ly_pay_form: 'browser' },
  on: {
    'payment-settled'(world, { purpose, paySn }) {
      // The event carries a purpose, and only the two of this area are handled; other payments
      // pass by without effect.
      if (purpose === 'ly-order') dealPaid(world, paySn)
      if (purpose === 'ly-package') packagePaid(world, paySn)
    },
  },
  history(world) {
    // Gives the first member a home only if there is none, so an address set elsewhere is kept.
    world.members[0].home ??= { ...codesOf('浙江省丽水市松阳县古市镇红旗村水口'), detailAddress: '12号 门口有棵大樟树' }
    seed.tellHistory(world)
  },
  accounts: seed.accounts,
  states: {
    'ly-pay-params': {
      about: 'Matchmaking: a payment by WeChat or Alipay returns parameters instead of a page for the browser',
      // `pay` compares the setting with this word and then returns parameters with an expiry time.
      // With the default, 'browser', it returns an address or a form. `void` keeps the assigned
      // value from being returned.
      run: ({ settings }) => void (settings.ly_pay_form = 'params'),
    },
    'ly-no-realname': {
      about: 'Matchmaking: no real-name verification is needed',
      run: ({ settings }) => void (settings.ly_realname_enabled = '0'),
    },
  },
  knobs: { 'no-face': { about: `The phone has no face check (an ID number that passes: ${ID_NUMBERS[OWNER]})` } },
  hooks,
  openings: {
    '/ly/home/index': approved,
    '/ly/message/index': approved,
    '/ly/register/index': { as: seed.STRANGER.mobile },
    '/ly/agreement/index': {
      query: 'mode=inherit',
      // The agreement page is opened in its inherit mode with a draft already stored, as if the
      // step before it had been done.
      stored: () => ({ ly_inherit_draft: { idempotentKey: 'LYINHERIT_ACTIVATE1', fields: [] } }),
    },
    '/ly/inherit/confirm': {},
    '/ly/inherit/todo': beginner,
    '/ly/verify/index': beginner,
    '/ly/profile/basic': as(seed.REJECTED),
    '/ly/profile/personal': approved,
    '/ly/profile/family': beginner,
    '/ly/mate-req/index': approved,
    '/ly/privacy/index': approved,
    '/ly/consent/index': approved,
    '/ly/safety/index': approved,
    '/ly/my-data/index': approved,
    '/ly/weekly/index': approved,
    '/ly/match/detail': { ...approved, query: `itemId=${deals.OPEN_ITEM}` },
    '/ly/mode/index': { ...approved, query: `itemId=${deals.AGREED_ITEM}` },
    '/ly/matchmaker/index': { ...approved, query: `itemId=${deals.AGREED_ITEM}` },
    '/ly/bargain/index': { ...approved, query: `bizId=${deals.AGREED_ITEM}` },
    '/ly/order/create': {
      ...approved,
      query: `itemId=${deals.AGREED_ITEM}&mmId=${seed.MATCHMAKER.memberId}&quoteId=${deals.ACCEPTED_ROUND}&quoteVersion=2`,
    },
    '/ly/order/confirm': withOrder(6),
    '/ly/order/refund': withOrder(3),
    '/ly/pay/index': withOrder(2),
    '/ly/meet/appoint': withOrder(4),
    '/ly/meet/confirm': withOrder(5),
    '/ly/settle/index': withOrder(6),
    '/ly/dispute/index': withOrder(7),
    '/ly/member/mine': approved,
    '/ly/member/rights': approved,
    '/ly/member/compare': approved,
    '/ly/member/orders': approved,
    '/ly/mm/qualification': beginner,
    '/ly/mm/home': matchmaker,
    '/ly/mm/pool': matchmaker,
    '/ly/mm/quote': { ...matchmaker, query: `itemId=${deals.AGREED_ITEM}` },
    '/ly/mm/meet': { ...withOrder(4), ...matchmaker },
    '/ly/mm/member': matchmaker,
    '/ly/mm/orders': matchmaker,
  },
})
