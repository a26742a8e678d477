import { post } from '@/api/call'
import type { Id } from '@/utils/types'

/** Collects goods, or no longer; `productIds` joined by ",". */
export const followProductEdit = post('v3/member/front/followProduct/edit')<
  Record<string, unknown> & { productIds: Id; isCollect: boolean }
>
