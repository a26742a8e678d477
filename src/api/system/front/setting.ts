import { get } from '@/api/call'

/** Values of the named settings (joined by ","), in the order of their names. */
export const settingGetSettings = get('v3/system/front/setting/getSettings')<{ names: string }, (string | null)[]>

export const settingGetBlessingCoverList = get('v3/system/front/setting/getBlessingCoverList')<
  { pageSize: number },
  { list: { coverPath: string }[] }
>
