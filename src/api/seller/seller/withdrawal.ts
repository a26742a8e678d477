import { get, post, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { LcgSignedRequest, Signing } from './lcgAccount'

export interface WithdrawDetail {
  isEnable?: Id | null
  /** 0: the shop cannot withdraw through a depository account (存管账户), so "提现" is hidden. */
  isLcg?: Id | null
  bankNm?: string | null
  account4?: string | null
  canWithdrawAmount?: Amount | null
  /** 1: the card is from another bank, which costs an extra fee. */
  isKua?: Id | null
  /** Fee in percent. */
  feeRate?: Amount | null
  minWithdrawFee?: Amount | null
  /** Fees for a card from another bank: for more than a million yuan, and for up to a million. */
  withdrawBankKuaUp?: Amount | null
  withdrawBankKuaInner?: Amount | null
  withdrawTip?: string | null
}

export interface VendorWithdrawFlow {
  id: Id
  /** 1 income, otherwise an expense. */
  operateType: number
  /** 1 paid bill (结算单), 2 recharge, 3 withdrawal, 4 other. */
  businessType: number
  businessTypeValue: string
  businessAmount: Amount
  /** 2: the amount is shown in red. */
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

/** Path on the buyers' backend that returns the account's entries as a spreadsheet. The query is a `FlowFilter`. */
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

/** Returns `checkStatus` 0 if no withdrawal is under audit. */
export const mobileFlowCheckEditLcgSeller = get('v3/seller/seller/mobile/vendorWithdrawFlow/checkEditLcgSeller')<
  void,
  { checkStatus: Id }
>

/** Returns whether the shop may withdraw: 1 authorised, 2 not applied for, 3 expired. */
export const mobileLcgWithdrawAuthStatus = get('v3/seller/seller/mobile/lcgWithdraw/withdrawAuthStatus')<
  void,
  { status: Id }
>

export const mobileLcgWithdrawAuth = postJson('v3/seller/seller/mobile/lcgWithdraw/withdrawAuth')<
  Signing,
  LcgSignedRequest
>
