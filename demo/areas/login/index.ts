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
  openings: {
    '/user_middle/doverivi': {},
    '/user_middle/public/bindMobile': { as: 'guest' },
    '/user_middle/public/forgetPwd': { as: 'guest' },
    '/user_middle/public/login': { as: 'guest' },
    '/user_middle/public/loginMobile': { as: 'guest' },
    '/user_middle/public/quickLogin': { as: 'guest' },
    '/user_middle/public/register': { as: 'guest' },
  },
})
