import { get } from '@/api/call'
import type { Id } from '@/utils/types'

interface VoteEntry extends Record<string, unknown> {
  voteApplicationId: Id
  voteActivityId: Id
}

export const shareWechat = get('v3/school/front/share/wechat')<
  VoteEntry,
  { title: string; subtitle: string; image: string }
>

export const sharePoster = get('v3/school/front/share/poster')<
  VoteEntry & { shareUrl: string; source: string },
  { fileUrl: string }
>
