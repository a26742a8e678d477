/*
 * Registers the pages a seller starts from, the extra buyers and the seeded past. Messages are
 * made after the trade, because `makeMessages` also marks as read the older messages that are
 * already in the list.
 */
import { defineArea } from '../../../area'
import { makeBuyers, makeMessages, makeTrade } from './seed'

export default defineArea({
  adds: { members: makeBuyers },
  history(world) {
    makeTrade(world)
    makeMessages(world)
  },
  knobs: {
    scanner: { about: 'The scanner asks for the text of a code, instead of using camera or album', choices: ['typed'] },
  },
  openings: {
    '/seller_pages/index/index': { side: 'seller' },
    '/seller_pages/index/msg_list': { side: 'seller' },
    '/seller_pages/public/login': { as: 'guest' },
    '/seller_pages/public/loginMobile': { as: 'guest' },
    '/seller_pages/public/register': { as: 'guest' },
    '/seller_pages/public/forgetPwd': { as: 'guest' },
  },
})
