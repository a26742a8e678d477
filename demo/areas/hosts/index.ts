/*
 * Registers the host login hook and the knobs that choose how the app is shared and hosted.
 */
import { defineArea } from '../../area'
import { refuse } from '../../core'
import { memberByMobile, signIn } from '../login/signIn'

export default defineArea({
  hooks: {
    'host-login': {
      about: "Returns the login that the maker's host app passes to the app",
      fields: { mobile: '13800138000' },
      // The default number applies only when `mobile` is absent; an empty text is looked up as it
      // is and refused if no member has it.
      run: (call) =>
        signIn(call, memberByMobile(call.world, call.data.mobile ?? '13800138000') ?? refuse(255, '没有这个会员')),
    },
  },
  knobs: {
    share: { about: 'Shares through the browser instead of the simulated WeChat', choices: ['browser'] },
    host: { about: "Runs the app inside the maker's host app", choices: ['android', 'ios'] },
    container: { about: "Runs the app inside the partner's container", choices: ['on'] },
  },
})
