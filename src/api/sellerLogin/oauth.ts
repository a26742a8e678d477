import { post } from '@/api/call'
import type { LoginRecord } from '@/store'

/** With state 267 the account has no shop yet; `applyState` is then 0, or the step of its application. */
export type SellerLogin = LoginRecord & { applyState?: number }

/** An account with password and picture code, or a mobile with its SMS code and `grant_type` "free". */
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
