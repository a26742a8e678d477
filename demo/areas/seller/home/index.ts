import { defineArea } from '../../../area'
import { depositoryOf } from './depository'
import { makeBuyers, makeMessages, makeTrade, SHOP } from './seed'

export default defineArea({
  records: { depositories: () => [] },
  adds: { members: makeBuyers },
  history(world) {
    makeTrade(world)
    makeMessages(world)
  },
  knobs: { scanner: { about: 'The scanner asks for a code’s text, in place of camera and album', choices: ['typed'] } },
  openings: {
    '/seller_pages/index/index': { side: 'seller' },
    '/seller_pages/index/msg_list': { side: 'seller' },
    '/seller_pages/public/login': { as: 'guest' },
    '/seller_pages/public/loginMobile': { as: 'guest' },
    '/seller_pages/public/register': { as: 'guest' },
    '/seller_pages/public/forgetPwd': { as: 'guest' },
  },
  hooks: {
    lcg: {
      about: 'The bank decides on a shop’s depository account: userSts 6 refuses; 0 with popState 1 approves',
      fields: { storeId: String(SHOP), userSts: '0', popState: '1' },
      run: ({ world, data }) =>
        Object.assign(depositoryOf(world, Number(data.storeId ?? SHOP)), {
          userSts: Number(data.userSts),
          popState: Number(data.popState ?? 0),
        }),
    },
  },
})
