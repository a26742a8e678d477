/*
 * Lists the shop's QR code posters by page and filter, and creates new ones; creation answers
 * null, so a new poster has to be read back through the list.
 */
import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface QrCodePoster {
  codeName: string
  createTime: string
  imgPath: string
}

export interface PosterFilter {
  codeName?: string
  createTimeStart?: string
  createTimeEnd?: string
}

export const mobileStoreQrCodeList = get('v3/seller/seller/mobile/storeQrCode/qrCodeList')<
  PosterFilter & { current: number; storeId?: Id },
  Listing<QrCodePoster>
>

/** Creates a poster, although it is a GET request. */
export const mobileStoreQrCodeSharePosters = get('v3/seller/seller/mobile/storeQrCode/sharePosters')<
  { qrCodeName: string; source: 4 },
  null
>
