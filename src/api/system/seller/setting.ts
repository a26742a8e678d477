import { get } from '@/api/call'

/** Returns the settings named in `str` (joined by ","), in the same order. */
export const mobileSettingGetSettingList = get('v3/system/seller/mobile/setting/getSettingList')<
  { str: string },
  { value: string | null }[]
>

/** Returns the delivery styles that the platform offers, such as "logistics_type_no_logistics". */
export const mobileSettingGetSupportLogisticsList = get('v3/system/seller/mobile/setting/getSupportLogisticsList')<
  void,
  { name: string }[]
>
