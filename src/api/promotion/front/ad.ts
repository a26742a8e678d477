import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** `fileUrl` is an address or the picture in Base64. */
export const adSharePoster = get('v3/promotion/front/ad/share/poster')<
  { shareUrl: string; source: Id },
  { fileUrl: string }
>
