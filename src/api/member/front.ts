import type { LoginRecord } from '@/store'
import { get, post, postJson } from '@/utils/request'
import type { HomeAddress, InvoiceFields, MemberInvoice, OrderAddress, RegionCodes } from './types'

/** `visitType`: 1 entering, 2 leaving. */
export const productLookLogAdd = (data: { productId: number | string; visitType: 1 | 2 }) =>
  post('v3/member/front/productLookLog/add', data)

/** Collects goods, or no longer; `productIds` joined by ",". */
export const followProductEdit = (
  data: Record<string, unknown> & { productIds: number | string; isCollect: boolean },
) => post('v3/member/front/followProduct/edit', data)

interface WechatLogin {
  unionid: string
  openid: string
  /** The WeChat profile as JSON. */
  userInfo: string
  source: number
  cartInfo?: string
  spreaderKey?: string
}
/** A WeChat identity without a member gets `redirect`, and the key with which a mobile is bound to it. */
export const loginWechatLogin = (data: WechatLogin) =>
  post<LoginRecord & { redirect?: unknown; bindKey?: string }>('v3/member/front/login/wechat/login', data)

interface MobileBinding {
  /** 1 bind, 3 take the mobile over from another WeChat identity or account. */
  bindType: 1 | 3
  mobile: string
  smsCode: string
  /** 4 iOS, 3 any other phone. */
  resource: 3 | 4
  spreaderKey?: string
  cartInfo?: string
  bindKey?: string
}
export const loginWechatBindMobile = (data: MobileBinding) => post('v3/member/front/login/wechat/bindMobile', data)

export const memberPasswordResetLoginPwd = (data: { memberMobile: string; verifyCode: string; loginPwd: string }) =>
  post('v3/member/front/memberPassword/resetLoginPwd', data)

/** The member-centre record. */
export const memberGetInfo = () => get<Record<string, any>>('v3/member/front/member/getInfo')
/** The personal page's record. */
export const memberMemberInfo = () =>
  get<Record<string, any> & { address?: HomeAddress | null }>('v3/member/front/member/memberInfo')
export const memberUpdateAddress = (data: RegionCodes & { detailAddress: string; countryName: string }) =>
  postJson('v3/member/front/member/updateAddress', data)

type AddressFields = Omit<OrderAddress, 'addressId'> & { key?: string }
export const memberAddressList = () => get<{ list: OrderAddress[] }>('v3/member/front/memberAddress/list')
export const memberAddressDetail = (data: { addressId: string }) =>
  get<OrderAddress>('v3/member/front/memberAddress/detail', data)
export const memberAddressAdd = (data: AddressFields) => post('v3/member/front/memberAddress/add', data)
export const memberAddressEdit = (data: AddressFields & { addressId: string }) =>
  post('v3/member/front/memberAddress/edit', data)
export const memberAddressDel = (data: { addressIds: number | string }) =>
  post('v3/member/front/memberAddress/del', data)
/** Whether the member is to be asked for the home address. */
export const memberAddressFillPrompt = () =>
  get<{ forceFill: boolean; isAddressEmpty: boolean; needPopup: boolean }>('v3/member/front/memberAddress/fillPrompt')

/** Up to what amount the balance pays without the pay password; no `id` when the member has not opened that. */
export const memberGetFreePayInfo = () =>
  get<{ id?: number | string; amount?: number | string } | null>('v3/member/front/member/getFreePayInfo')

export const memberInvoiceList = () => get<{ list: MemberInvoice[] }>('v3/member/front/memberInvoice/list')
/** Answers the new title's id. */
export const memberInvoiceAdd = (data: InvoiceFields) =>
  post<number | string>('v3/member/front/memberInvoice/add', data)
export const memberInvoiceDel = (data: { invoiceIds: number | string }) =>
  post('v3/member/front/memberInvoice/del', data)
