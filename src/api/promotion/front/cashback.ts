import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

export const cashbackProductCashInfo = get('v3/promotion/front/cashback/productCashInfo')<
  { promotionId?: string; productId?: Id },
  { finalAmount: Amount; spreaderAmount: Amount }
>
