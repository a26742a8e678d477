import { device } from './device'
import { service, unavailable } from './shell'

interface WechatIdentity {
  unionid?: string
  openid: string
  /** The WeChat profile. */
  userInfo: object
}

interface Login {
  /** Has the member allow it in the WeChat app; rejects when that fails or is refused. */
  wechatIdentity(): Promise<WechatIdentity>
  /** A login code for the backend; empty where the phone gives none. */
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

/** Opens the view in which the member takes a merchant's transfer. WeChat tells the outcome to the backend alone. */
export async function requestMerchantTransfer({ mchId = '', appId = '', packageInfo = '' }) {
  const packageStr = encodeURIComponent(packageInfo)
  if (device.isIos) await business.WXOpenBusinessView(JSON.stringify({ mchId, appId, packageStr }))
  else await business.WXOpenBusinessView(mchId, appId, packageStr)
}
