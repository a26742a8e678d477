import type { LoginRecord } from '@/store'
import { post } from '@/utils/request'

interface GuestOffer {
  /** JSON of the lines that the guest had chosen in the cart. */
  cartInfo?: string
  /** Who invited the member. */
  spreaderKey?: string
}

/** `loginType`: 1 account and password, 2 mobile and SMS code. */
export const token = (data: { username: string; password: string; loginType: 1 | 2 } & GuestOffer) =>
  post<LoginRecord>('v3/frontLogin/oauth/token', data)

interface Registration extends GuestOffer {
  phone: string
  code: string
  verifyCode: string
  verifyKey: string
  /** 3 Android, 4 any other phone. */
  source: 3 | 4
}
export const register = (data: Registration) => post<LoginRecord>('v3/frontLogin/oauth/register', data)
