/*
 * Reads video settings as pairs, to be looked up by `name`.
 */
import { get } from '@/api/call'

export const videoSettingGetSettingList = get('v3/video/front/video/setting/getSettingList')<
  { str: string },
  { name: string; value: string }[]
>
