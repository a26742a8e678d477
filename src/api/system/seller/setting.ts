import { get } from '@/api/call'

/** The named settings (joined by ","), in the order of their names. */
export const mobileSettingGetSettingList = get('v3/system/seller/mobile/setting/getSettingList')<
  { str: string },
  { value: string | null }[]
>

/** The delivery styles that the platform offers, by their keys. */
export const mobileSettingGetSupportLogisticsList = get('v3/system/seller/mobile/setting/getSupportLogisticsList')<
  void,
  { name: string }[]
>
