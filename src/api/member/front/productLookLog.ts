import { post } from '@/api/call'
import type { Id } from '@/utils/types'

/** `visitType`: 1 entering, 2 leaving. */
export const productLookLogAdd = post('v3/member/front/productLookLog/add')<{ productId: Id; visitType: 1 | 2 }>
