import type { LoginRecord } from '@/store'
import { post } from '@/utils/request'

/** `visitType`: 1 entering, 2 leaving. */
export const productLookLogAdd = (data: { productId: number | string; visitType: 1 | 2 }) =>
  post('v3/member/front/productLookLog/add', data)

interface WechatLogin {
  unionid: string
  openid: string
  /** The WeChat profile as JSON. */
  userInfo: string
  source: number
  cartInfo?: string
  spreaderKey?: string
}
/** A WeChat identity without a member gets `redirect`, and the key with which a mobile is bound to it. */
export const loginWechatLogin = (data: WechatLogin) =>
  post<LoginRecord & { redirect?: unknown; bindKey?: string }>('v3/member/front/login/wechat/login', data)

interface MobileBinding {
  /** 1 bind, 3 take the mobile over from another WeChat identity or account. */
  bindType: 1 | 3
  mobile: string
  smsCode: string
  /** 4 iOS, 3 any other phone. */
  resource: 3 | 4
  spreaderKey?: string
  cartInfo?: string
  bindKey?: string
}
export const loginWechatBindMobile = (data: MobileBinding) => post('v3/member/front/login/wechat/bindMobile', data)

export const memberPasswordResetLoginPwd = (data: { memberMobile: string; verifyCode: string; loginPwd: string }) =>
  post('v3/member/front/memberPassword/resetLoginPwd', data)
