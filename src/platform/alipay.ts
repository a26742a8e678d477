import { appSettings } from '@/config/settings'
import { service, unavailable } from './shell'

interface AlipayAuth {
  /** `result_code` is "SUCCESS" if the member has agreed. */
  login(asked: { appId: string; scheme: string; scope: string }): Promise<{ result_code?: string; auth_code?: string }>
}

const auth = service<AlipayAuth>('alipayAuth', {
  login: async () => unavailable('请在手机 App 中绑定支付宝'),
})

/** Returns a code that identifies the member's Alipay account to the backend; undefined if the member refused. */
export async function alipayAuthCode() {
  const result = await auth.login({ appId: appSettings.alipayAppId, scheme: 'selvaro', scope: 'auth_user' })
  return result?.result_code === 'SUCCESS' ? result.auth_code : undefined
}
