import { get } from '@/api/call'

/** Returns the values of the settings in `names` (joined by ","), in the same order. */
export const settingGetSettings = get('v3/system/front/setting/getSettings')<{ names: string }, (string | null)[]>

export const settingGetBlessingCoverList = get('v3/system/front/setting/getBlessingCoverList')<
  { pageSize: number },
  { list: { coverPath: string }[] }
>
