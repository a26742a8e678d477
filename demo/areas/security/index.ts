/*
 * Registers an account that has an e-mail address and the openings of the account pages, two of
 * which use a different account from the default.
 */
import { defineArea } from '../../area'

export default defineArea({
  accounts: [{ mobile: '13800138003', about: 'Has the e-mail address afu@example.com' }],
  openings: {
    '/expackage/account/account': {},
    '/expackage/account/bindEmail': { as: '13800138005' },
    '/expackage/account/changeEmail': {},
    '/expackage/account/changeMobile': {},
    '/expackage/account/changePwd': { query: 'source=change_login' },
    '/expackage/account/freePay': {},
    '/expackage/account/managePwd': { as: '13800138005', query: 'source=set_pay' },
  },
})
