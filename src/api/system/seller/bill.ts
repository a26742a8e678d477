import { get, post } from '@/api/call'
import type { BillAccount } from '@/api/seller/seller/apply'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Parts of `settleAmount`, in yuan. Some are added, others subtracted. */
export type BillTerm =
  | 'orderAmount'
  | 'dividePrice'
  | 'commission'
  | 'refundAmount'
  | 'platformVoucherAmount'
  | 'integralCashAmount'
  | 'compensationAmount'
  | 'attachCommission'
  | 'servicePrice'
  | 'orderCashbackAmount'
  | 'platformLotteryAmount'
  | 'platformCoinAmount'

export type BillAmounts = Partial<Record<BillTerm | 'settleAmount', Amount | null>>

export interface SettlementBill extends BillAmounts {
  billId: Id
  billSn: string
  storeId: Id
  storeName: string
  contactName: string
  contactPhone: string
  /** 0 in after-sale, 1 or 11 to confirm, 2 in audit, 3 being paid, 4 paid, 5 refused, 10 not yet confirmable. */
  state: number
  stateValue: string
  createTime: string
  billEndTime: string
  startTime: string
  endTime: string
  remarks?: string | null
  paymentRemark?: string | null
  paymentEvidence?: string | null
  billConfirmCountdownTime?: string | null
  billAutoConfirmTime?: string | null
  systemNowTime: string
}

export interface BillOrder extends BillAmounts {
  orderSn: string
  productPrice: Amount
  profit: Amount
  firstCommission: Amount
  secondCommission: Amount
  paymentName: string
  createTime: string
  finishTime: string
}

export type BillFilter = Partial<
  Record<'state' | 'billSn' | 'billEndTimeBegin' | 'billEndTimeEnd' | 'startTime' | 'endTime', string>
>

export interface AccountAudit {
  /** Not 0: the accounts must be completed before a bill can be confirmed. */
  popState: Id
  refuseReason?: string | null
  /** The `state` of the first account is the state of the audit: 1 waiting, 2 passed, 3 refused. */
  accountAuditVOS?: (BillAccount & { state?: number })[] | null
}

/** Payout account in the calls for a single account. Here the district is `areaCode`, not `districtCode`. */
export interface SingleAccount extends Pick<
  BillAccount,
  | 'accountId'
  | 'accountType'
  | 'isDefault'
  | 'bankAccountName'
  | 'bankAccountNumber'
  | 'bankBranch'
  | 'provinceCode'
  | 'cityCode'
  | 'addressAll'
  | 'alipayName'
  | 'alipayAccount'
> {
  areaCode?: Id
  streetCode?: Id
}

export const mobileBillList = get('v3/system/seller/mobile/bill/list')<
  BillFilter & { current: number; pageSize: number },
  Listing<SettlementBill>
>

export const mobileBillDetail = get('v3/system/seller/mobile/bill/detail')<{ billId: Id }, SettlementBill>

export const billOrderBindList = get('v3/system/seller/bill/billOrderBindList')<
  { billSn: string },
  { list?: BillOrder[] | null }
>

export const mobileBillConfirm = post('v3/system/seller/mobile/bill/confirm')<{ billId: Id }, null>

export const mobileBillAccountAuditGetLatest = get('v3/system/seller/mobile/billAccountAudit/getLatest')<
  { storeId: Id },
  AccountAudit
>

export const mobileBillAccountGetDetail = get('v3/system/seller/mobile/bill/account/getDetail')<
  { accountId: Id },
  SingleAccount
>

export const mobileBillAccountAdd = post('v3/system/seller/mobile/bill/account/add')<SingleAccount, null>

export const mobileBillAccountUpdate = post('v3/system/seller/mobile/bill/account/update')<SingleAccount, null>
