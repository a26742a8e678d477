import { get } from '@/api/call'

export const promotionShareGetSharePosterOSSurl = get('v3/promotion/front/promotion/share/getSharePosterOSSurl')<
  { responseId: string },
  { fileUrl: string }
>
