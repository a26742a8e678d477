import { getBytes } from '@/api/call'

/** The picture of a booking's code, as it is: no JSON unless it was refused. */
export const hotelOrderGetHotelOrderCode = getBytes('v3/business/front/hotelOrder/getHotelOrderCode')<{
  orderSn: string
  codeText: string
}>
