import { getBytes } from '@/api/call'

/** Loads the picture of a booking's QR code as bytes. If it is refused, the bytes are JSON. */
export const hotelOrderGetHotelOrderCode = getBytes('v3/business/front/hotelOrder/getHotelOrderCode')<{
  orderSn: string
  codeText: string
}>
