/*
 * Builds typed callers for sharing a vote campaign or one of its entries. Each `get(path)` yields
 * a function, and the type arguments after it fix its request and answer without sending anything.
 */
import { get } from '@/api/call'
import type { Id } from '@/utils/types'

interface VoteEntry extends Record<string, unknown> {
  /** Empty if the whole campaign is shared. */
  voteApplicationId: Id
  voteActivityId: Id
}

export interface ShareTexts {
  title: string
  subtitle: string
  image: string
}

export const shareWechat = get('v3/school/front/share/wechat')<VoteEntry, ShareTexts>

export const sharePoster = get('v3/school/front/share/poster')<
  VoteEntry & { shareUrl: string; source: string },
  { fileUrl: string; imageBase64: string }
>
