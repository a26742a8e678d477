import { post } from '@/api/call'
import type { LoginRecord } from '@/store'

/** Signs the member in as a seller; state 267 with `applyState` when there is no settled shop. */
export const mobileVendorLoginMemberSwitchSeller = post('v3/seller/front/mobile/vendor/login/memberSwitchSeller')<
  void,
  LoginRecord & { applyState?: number }
>
