import { defineArea } from '../../area'
import { TOKEN } from './signIn'

export default defineArea({
  records: { captchas: () => new Map() },
  states: {
    'signed-in': {
      about: 'The token "demo-member" is the member’s, for tests',
      run: ({ members }) => void members[0].tokens.push(TOKEN),
    },
  },
})
