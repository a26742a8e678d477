import { defineArea } from '../../area'
import { givePackets, makeCoins } from './seed'

export default defineArea({
  records: { redPackets: makeCoins, balanceLogs: () => [] },
  states: {
    'red-packets': {
      about: 'The member holds red packets of every kind',
      run: givePackets,
    },
    'no-money': {
      about: 'The balance is empty',
      run: ({ members }) => void (members[0].balance = 0),
    },
  },
})
