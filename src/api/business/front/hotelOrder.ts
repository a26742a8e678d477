import { getBytes } from '@/api/call'

/** Loads the picture of a booking's QR code as bytes. If the backend refuses, the bytes are its JSON response. */
export const hotelOrderGetHotelOrderCode = getBytes('v3/business/front/hotelOrder/getHotelOrderCode')<{
  orderSn: string
  codeText: string
}>
