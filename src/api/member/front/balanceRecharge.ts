/*
 * Sets up the requests for topping up a member's balance and reading the recharges back. A
 * recharge starts with an amount and a payment method, and can be continued later by its
 * `rechargeSn`. Both answer a `PayAnswer` or null, so the caller has to handle null before it goes
 * on to pay. List rows carry the `rechargeId` with which the full record is loaded.
 */
import type { PayAnswer } from '@/api/business/front/orderPay'
import { get, post } from '@/api/call'
import type { BalanceRecord } from '@/store/stored'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface RechargeRow {
  rechargeId: Id
  payStateValue: string
  createTime: string
  payAmount: Amount
  /** 2: the money has arrived. */
  type?: number
}

export interface Recharge extends RechargeRow {
  memberName: string
  /** 2: the amount is in the member's balance. */
  rechargeState: number
  /** 1 unpaid, 2 paid. */
  payState: number
  /** Name of the payment method. */
  rechargeName: string
  rechargeSn: string
  tradeSn: string
}

interface Method {
  payType: string
  payMethod: string
}

export const balanceRechargeGetMemberBalance = get('v3/member/front/balanceRecharge/getMemberBalance')<
  void,
  BalanceRecord
>

export const balanceRechargeRecharge = post('v3/member/front/balanceRecharge/recharge')<
  Method & { amount: Amount },
  PayAnswer | null
>

/**
 * Takes no amount, only the method, which may be chosen anew. `rechargeSn` is in `Recharge` but
 * not in `RechargeRow`, so a list row alone is not enough for this call.
 */
export const balanceRechargeRechargeContinue = post('v3/member/front/balanceRecharge/rechargeContinue')<
  Method & { rechargeSn: string },
  PayAnswer | null
>

export const balanceRechargeList = get('v3/member/front/balanceRecharge/list')<
  Paging & { payState?: number },
  Listing<RechargeRow>
>

/** Never log this URL: `key` is the access token. */
export const balanceRechargeDetail = get('v3/member/front/balanceRecharge/detail')<
  { key?: string; rechargeId: Id },
  Recharge
>
