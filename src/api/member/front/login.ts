import { post } from '@/api/call'
import type { LoginRecord } from '@/store'

interface WechatLogin {
  unionid: string
  openid: string
  /** The WeChat profile as JSON. */
  userInfo: string
  source: number
  cartInfo?: string
  spreaderKey?: string
}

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

/** A WeChat identity without a member gets `redirect`, and the key with which a mobile is bound to it. */
export const loginWechatLogin = post('v3/member/front/login/wechat/login')<
  WechatLogin,
  (LoginRecord & { redirect?: undefined; bindKey?: undefined }) | { redirect: 1 | true; bindKey: string }
>

/** Refused because the mobile has an account, it answers that account's name in place of the record. */
export const loginWechatBindMobile = post('v3/member/front/login/wechat/bindMobile')<MobileBinding, LoginRecord>

/** Removes the member's account for good. */
export const loginRemove = post('v3/member/front/login/remove')<void>
