import { appSettings } from '@/config/settings'
import { service, unavailable } from './shell'

interface AlipayAuth {
  /** `result_code` is "SUCCESS" when the member has allowed it. */
  login(asked: { appId: string; scheme: string; scope: string }): Promise<{ result_code?: string; auth_code?: string }>
}

const auth = service<AlipayAuth>('alipayAuth', {
  login: async () => unavailable('请在手机 App 中绑定支付宝'),
})

/** The code by which the backend learns the member's Alipay account; nothing when the member did not allow it. */
export async function alipayAuthCode() {
  const result = await auth.login({ appId: appSettings.alipayAppId, scheme: 'selvaro', scope: 'auth_user' })
  return result?.result_code === 'SUCCESS' ? result.auth_code : undefined
}
