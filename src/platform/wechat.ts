import { device } from './device'
import { service, unavailable } from './shell'

interface WechatIdentity {
  unionid?: string
  openid: string
  /** The member's WeChat profile. */
  userInfo: object
}

interface Login {
  /** Asks for the member's permission in the WeChat app. Rejects if that fails or is refused. */
  wechatIdentity(): Promise<WechatIdentity>
  /** Returns a login code for the backend, or '' if the phone has none. */
  weixinCode(): Promise<string>
}

export const { wechatIdentity, weixinCode } = service<Login>('login', {
  wechatIdentity: async () => unavailable('请在手机 App 中使用微信登录'),
  weixinCode: async () => '',
})

interface BusinessView {
  WXOpenBusinessView(...given: [mchId: string, appId: string, packageStr: string] | [json: string]): unknown
}

const business = service<BusinessView>('wechatBusiness', {
  WXOpenBusinessView: async () => unavailable('请在手机 App 中确认收款'),
})

/** Opens WeChat's page where the member accepts a merchant's transfer. Only the backend learns the result. */
export async function requestMerchantTransfer({ mchId = '', appId = '', packageInfo = '' }) {
  const packageStr = encodeURIComponent(packageInfo)
  if (device.isIos) await business.WXOpenBusinessView(JSON.stringify({ mchId, appId, packageStr }))
  else await business.WXOpenBusinessView(mchId, appId, packageStr)
}
