import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** Returns a poster; `fileUrl` is a URL or a Base64 image. */
export const adSharePoster = get('v3/promotion/front/ad/share/poster')<
  { shareUrl: string; source: Id },
  { fileUrl: string }
>
