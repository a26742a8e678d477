import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** Why an order is cancelled (104) or money asked back (105 before delivery, 106 after it, 107 with a return). */
export const reasonList = get('v3/system/front/reason/list')<
  { type?: 104 | 105 | 106 | 107 },
  { reasonId: Id; content: string }[] | null
>
