/*
 * Registers a seller account and changes its password or mobile number. Registration answers with
 * a `SellerLogin`, while the other requests answer null.
 */
import { post } from '@/api/call'
import type { SellerLogin } from '@/api/sellerLogin/oauth'

export const vendorRegister = post('v3/seller/seller/vendor/register')<
  {
    vendorName: string
    vendorMobile: string
    smsCode: string
    verifyCode: string
    verifyKey: string
    vendorPassword: string
    confirmPassword: string
    /** 3 Android, 4 any other. */
    source: 3 | 4
  },
  SellerLogin
>

/**
 * Relies on an SMS code, where `mobileVendorUpdatePwd` asks for the old password instead.
 */
export const mobileVendorRetrievePwd = post('v3/seller/seller/mobile/vendor/retrievePwd')<
  { mobile: string; smsCode: string; newPwd: string; confirmPwd: string },
  null
>

export const mobileVendorUpdatePwd = post('v3/seller/seller/mobile/vendor/updatePwd')<
  { oldPwd: string; newPwd: string; confirmPwd: string },
  null
>

/**
 * The old and the new number each need their own code.
 */
export const mobileVendorMobileUpdate = post('v3/seller/seller/mobile/vendorMobile/update')<
  { oldMobile: string; oldMobileCode: string; newMobile: string; newMobileCode: string; storeId: string },
  null
>
