import { post } from '@/api/call'
import type { LoginRecord } from '@/store'

interface GuestOffer {
  /** JSON of the selected lines in the guest's cart. */
  cartInfo?: string
  /** Key of the promoter who invited the member. */
  spreaderKey?: string
}

interface Registration extends GuestOffer {
  phone: string
  code: string
  verifyCode: string
  verifyKey: string
  /** 3 Android, 4 any other phone. */
  source: 3 | 4
}

/** `loginType`: 1 account and password, 2 mobile and SMS code. */
export const token = post('v3/frontLogin/oauth/token')<
  { username: string; password: string; loginType: 1 | 2 } & GuestOffer,
  LoginRecord
>

export const register = post('v3/frontLogin/oauth/register')<Registration, LoginRecord>

export const logout = post('v3/frontLogin/oauth/logout')<{ refresh_token: string }>
