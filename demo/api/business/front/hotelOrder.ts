import type * as calls from '@/api/business/front/hotelOrder'
import { bookingCode } from '../../../areas/order/bookingCode'
import { ownOrder } from '../../../areas/order/own'
import type { Answers } from '../../../core'

export default {
  'GET v3/business/front/hotelOrder/getHotelOrderCode': (call) =>
    bookingCode(`${ownOrder(call).orderSn}${call.data.codeText}`),
} satisfies Answers<typeof calls>
