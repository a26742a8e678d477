import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface CashAccount {
  accountId: Id
  /** "ALIPAY" or "WXPAY". */
  accountCode: string
  /** For a WeChat account, its openid. */
  accountNumber: string
  accountName: string
  bankName: string
}

interface AccountFields {
  accountId?: Id
  accountCode?: string
  accountName?: string
  accountNumber: string
  /** 3: `accountNumber` is an openid from the app's WeChat login. */
  codeSource?: number
  /** The WeChat profile as JSON. */
  userInfo?: string
}

export interface CashLog {
  cashId: Id
  cashSn: string
  applyTime: string
  cashAmount: Amount
  serviceFee: Amount
  arriveAmount: Amount
  /** 1 under review, 2 approved, 3 and 4 failed. */
  state: number
  stateValue: string
  failReason?: string | null
  /** 1: the money has been received. */
  receiveState?: number | null
  receiveStateValue: string
  receiveBank: string
  receiveType: string
  receiveAccount?: string | null
  receiveName?: string | null
  finishTime?: string | null
  /** True if the member can still confirm the receipt in WeChat. */
  canConfirm?: boolean
  /** WeChat withdrawals only: requested in the "APP" or in the mini program ("MINIAPP"). */
  wxType?: string | null
  openId?: string | null
}

/** A withdrawal, with the data that WeChat needs so that the member can confirm the receipt. */
export type Transfer = Partial<CashLog> & { mchId?: string; appId?: string; packageInfo?: string }

export interface Application {
  cashAmount: string
  payPwd: string
  accountCode: string
  accountId?: Id
  accountName?: string
  accountNumber?: string
  wxType?: string
  openId?: string
}

export const memberCashList = get('v3/member/front/member/cash/list')<
  Paging & { source: string; accountCode?: string },
  { list?: CashAccount[] | null }
>

export const memberCashAdd = post('v3/member/front/member/cash/add')<AccountFields>

export const memberCashUpdate = post('v3/member/front/member/cash/update')<AccountFields>

export const memberCashDelete = post('v3/member/front/member/cash/delete')<{ accountId: Id }>

/** Never log this URL: it contains the pay password. */
export const cashLogVerifyPwd = get('v3/member/front/member/cash/log/verifyPwd')<{ payPwd: string }>

export const cashLogApplyWithdraw = post('v3/member/front/member/cash/log/applyWithdraw')<Application, Transfer | null>

export const cashLogList = get('v3/member/front/member/cash/log/list')<Paging & { state: number }, Listing<CashLog>>

export const cashLogDetail = get('v3/member/front/member/cash/log/detail')<{ cashId: Id }, CashLog>

export const cashLogConfirmWithdraw = post('v3/member/front/member/cash/log/confirmWithdraw')<
  { cashId: Id; openId?: string | null; source: string },
  Transfer | null
>
