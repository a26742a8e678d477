/*
 * Simulates the Alipay authorisation and the WeChat transfer that a withdrawal needs.
 */
import { ask, elsewhere } from './parts/screen'
import { callHook, offer } from './parts/shell'

offer('alipayAuth', {
  async login() {
    const choice = await elsewhere(() => ask('支付宝', '演示授权，使用演示的支付宝账号', '允许'))
    // A refusal resolves with a code here instead of throwing.
    if (choice !== '允许') return { result_code: choice === '拒绝' ? 'DENIED' : 'CANCELLED' }
    return { result_code: 'SUCCESS', auth_code: `demo${Date.now()}` }
  },
})

offer('wechatBusiness', {
  WXOpenBusinessView: (...given: string[]) =>
    elsewhere(async () => {
      // With several arguments the package string is the third; a single argument is JSON that
      // contains it.
      const packageStr = given.length > 1 ? given[2] : JSON.parse(given[0]).packageStr
      if ((await ask('微信', '商家向你转账，确认后存入零钱', '确认收款')) === '确认收款')
        await callHook('transfer-notice', { packageInfo: decodeURIComponent(packageStr) })
    }),
})
