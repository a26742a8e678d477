import { get } from '@/api/call'

/** How many points orders the member has. */
export const integralOrderOrderCount = get('v3/integral/front/integral/order/orderCount')<void, number>
