import { post } from '@/api/call'
import type { LoginRecord } from '@/store'

/** State 267 means that the account has no shop yet. `applyState` is then the step of its application, or 0. */
export type SellerLogin = LoginRecord & { applyState?: number }

/** Either account, password and captcha code, or mobile, SMS code and `grant_type` "free". */
export interface SellerCredentials {
  username?: string
  password?: string
  verifyCode?: string
  verifyKey?: string
  mobile?: string
  smsCode?: string
  grant_type?: 'free'
}

export const sellerToken = post('v3/sellerLogin/oauth/token')<SellerCredentials, SellerLogin>

export const sellerLogout = post('v3/sellerLogin/oauth/logout')<{ refresh_token?: string }, null>
