import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** Returns reasons for cancelling (104) or for a refund: 105 goods not received, 106 received, 107 with a return. */
export const reasonList = get('v3/system/front/reason/list')<
  { type?: 104 | 105 | 106 | 107 },
  { reasonId: Id; content: string }[] | null
>
