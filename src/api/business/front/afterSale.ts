import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** Whether after-sale can be applied for. */
export const afterSaleApplyApplyInfo = get('v3/business/front/after/sale/apply/applyInfo')<{
  orderSn: string
  orderProductId: Id
}>
