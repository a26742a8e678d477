/*
 * Registers the login area with an empty captcha map, a state for tests and the openings of its
 * pages, most of which are opened as a guest.
 */
import { defineArea } from '../../area'
import { TOKEN } from './signIn'

export default defineArea({
  records: { captchas: () => new Map() },
  states: {
    'signed-in': {
      about: 'The access token "demo-member" is valid, for tests',
      // The token is added to the first member's list, so tokens already in it stay valid.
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
