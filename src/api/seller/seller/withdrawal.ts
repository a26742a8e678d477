import { get, post, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { LcgSignedRequest, Signing } from './lcgAccount'

export interface WithdrawDetail {
  isEnable?: Id | null
  /** The shop withdraws through its depository account. */
  isLcg?: Id | null
  bankNm?: string | null
  account4?: string | null
  canWithdrawAmount?: Amount | null
  /** 1 for a card at another bank. */
  isKua?: Id | null
  /** Percent. */
  feeRate?: Amount | null
  minWithdrawFee?: Amount | null
  /** Cross-bank fees above a million yuan, and up to it. */
  withdrawBankKuaUp?: Amount | null
  withdrawBankKuaInner?: Amount | null
  withdrawTip?: string | null
}

export interface VendorWithdrawFlow {
  id: Id
  /** 1 income. */
  operateType: number
  /** 1 a paid bill, 2 a recharge, 3 a withdrawal, 4 anything else. */
  businessType: number
  businessTypeValue: string
  businessAmount: Amount
  /** 2 is shown in red. */
  tagType: number
  businessTime: string
  createTime: string
  updateTime: string
  withdrawState: number
  withdrawStateValue: string
  flowType?: number
  flowTypeValue?: string
  withdrawSn?: string
  orderSn?: string
  orderSnList?: string[] | null
  billSn?: string
  serviceFee?: Amount
  arriveAmount?: Amount
  canWithdrawAmount: Amount
  vendorAllAmount: Amount
  auditRemark?: string | null
}

export type FlowFilter = Partial<
  Record<
    | 'operateType'
    | 'businessType'
    | 'flowType'
    | 'withdrawState'
    | 'orderSn'
    | 'withdrawSn'
    | `${'business' | 'audit'}Time${'Begin' | 'End'}`,
    string
  >
>

/** A file, fetched from the buyers' backend with a `FlowFilter` in its address. */
export const FLOW_EXPORT = 'v3/seller/seller/mobile/vendorWithdrawFlow/export'

export const mobileVendorGetAmount = get('v3/seller/seller/mobile/vendor/getAmount')<
  void,
  Partial<Record<'allAmount' | 'canBillAmount' | 'canWithdrawAmount', Amount | null>>
>

export const mobileVendorWithdrawDetail = get('v3/seller/seller/mobile/vendor/withdrawDetail')<void, WithdrawDetail>

export const mobileFlowList = get('v3/seller/seller/mobile/vendorWithdrawFlow/list')<
  FlowFilter & { current: number; pageSize: number },
  Listing<VendorWithdrawFlow>
>

export const mobileFlowDetail = get('v3/seller/seller/mobile/vendorWithdrawFlow/detail')<{ id: Id }, VendorWithdrawFlow>

export const mobileFlowAddLcg = post('v3/seller/seller/mobile/vendorWithdrawFlow/addLcg')<
  { businessAmount: number; flowType: '4' },
  null
>

/** 0 while no withdrawal is under audit. */
export const mobileFlowCheckEditLcgSeller = get('v3/seller/seller/mobile/vendorWithdrawFlow/checkEditLcgSeller')<
  void,
  { checkStatus: Id }
>

/** 1 authorised, 2 not applied for, 3 expired. */
export const mobileLcgWithdrawAuthStatus = get('v3/seller/seller/mobile/lcgWithdraw/withdrawAuthStatus')<
  void,
  { status: Id }
>

export const mobileLcgWithdrawAuth = postJson('v3/seller/seller/mobile/lcgWithdraw/withdrawAuth')<
  Signing,
  LcgSignedRequest
>
