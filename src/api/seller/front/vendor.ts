import { post } from '@/api/call'
import type { LoginRecord } from '@/store'

/** Signs the member in as a seller. State 267 with `applyState` means that the member has no shop yet. */
export const mobileVendorLoginMemberSwitchSeller = post('v3/seller/front/mobile/vendor/login/memberSwitchSeller')<
  void,
  LoginRecord & { applyState?: number }
>
