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
  /** 1 binds the mobile, 3 also removes it from the account or WeChat login that uses it. */
  bindType: 1 | 3
  mobile: string
  smsCode: string
  /** 4 iOS, 3 any other phone. */
  resource: 3 | 4
  spreaderKey?: string
  cartInfo?: string
  bindKey?: string
}

/** Signs in by WeChat. Without a member for this WeChat user: `redirect` and a `bindKey` for binding a mobile. */
export const loginWechatLogin = post('v3/member/front/login/wechat/login')<
  WechatLogin,
  (LoginRecord & { redirect?: undefined; bindKey?: undefined }) | { redirect: 1 | true; bindKey: string }
>

/** Binds a mobile. If it belongs to another account, the request is refused with that account's name as `data`. */
export const loginWechatBindMobile = post('v3/member/front/login/wechat/bindMobile')<MobileBinding, LoginRecord>

/** Deletes the member's account permanently. */
export const loginRemove = post('v3/member/front/login/remove')<void>
