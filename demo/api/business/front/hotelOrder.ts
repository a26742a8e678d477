/*
 * Draws the text from the request as a QR code, once `ownOrder` has accepted the order.
 */
import type * as calls from '@/api/business/front/hotelOrder'
import { ownOrder } from '../../../areas/order/own'
import { qrCode } from '../../../codes'
import type { Answers } from '../../../core'

export default {
  'GET v3/business/front/hotelOrder/getHotelOrderCode': (call) => {
    ownOrder(call)
    return qrCode(call.data.codeText)
  },
} satisfies Answers<typeof calls>
