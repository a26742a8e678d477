import { get } from '@/api/call'

export const fairToday = get('v3/promotion/front/fair/today')<
  { miniAppId: string },
  { fairDay?: boolean; fairName?: string; fairLunarDateName?: string } | null
>
