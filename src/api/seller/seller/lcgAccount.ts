import { get, post, postJson } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

type Texts<Name extends string> = Partial<Record<Name, string | null>>

/** Depository account (存管账户) of a shop at the bank. */
export interface LcgAccount extends Texts<
  | 'mbrCode'
  | 'payAgrNo'
  | 'account'
  | 'realNm'
  | 'idNo'
  | 'legalPerNm'
  | 'legalPerIdNo'
  | 'busRegCapital'
  | 'busScope'
  | 'bankNm'
  | 'bankMbl'
  | `agent${'' | 'IdNo' | 'Mbl'}`
  | `authorizer${1 | 2}${'Nm' | 'IdNum' | 'Mbl'}`
  | 'electrBackUrl'
  | 'rstMess'
> {
  /** Empty if there is no account, 0 if it is normal. Other codes: features/seller/shared/userSts.ts. */
  userSts?: Id | null
  /** 1 until the seller has seen the notice that the account is approved. */
  popState?: Id
  /** 0 individual account, 1 enterprise account. */
  psCrpFlg?: Id
}

/** Small transfer that verifies the holder's bank account. */
export interface Remittance extends Texts<'account' | 'accountName' | 'bankBchName' | 'bankBchNo'> {
  authAmt?: Amount
  /** 1: not yet verified. */
  authSts?: Id
}

export interface LcgCard {
  bankName: string
  account: string
  bankMbl: string
  /** 2: the card can be selected. */
  isAcFlg: Id
}

/** Request signed by the backend. The app passes it to the bank unchanged. */
export interface LcgSignedRequest {
  info: string
  body: string
  sign: string
}

export interface Signing {
  trxCode: string
  pageRetUrl: string
}

/** Fields that the bank defines. They differ by type of account and by action. */
export type BankFields = Record<string, Id | null | undefined>

type OfAccount = { mbrCode: string }

export const lcgAccountGetAccountDetail = get('v3/seller/seller/lcgAccount/getAccountDetail')<
  { storeId: Id; platRoleID?: string },
  LcgAccount
>

export const lcgAccountSavePopState = get('v3/seller/seller/lcgAccount/savePopState')<{ storeId: Id; state: 0 }, null>

/** Returns the transfer that verifies the account, or 272 if there is none. */
export const lcgAccountQueryRemittance = get('v3/seller/seller/lcgAccount/queryRemittance')<OfAccount, Remittance | 272>

export const lcgAccountQueryBank = get('v3/seller/seller/lcgAccount/queryBank')<
  OfAccount,
  { idNo?: string | null; list?: LcgCard[] | null }
>

export const lcgAccountQueryBalance = post('v3/seller/seller/lcgAccount/queryBalance')<
  OfAccount,
  { lists?: { amtType: string; amt: Amount }[] | null }
>

export const lcgAccountSignSellerAccount = postJson('v3/seller/seller/lcgAccount/signSellerAccount')<
  Signing & BankFields,
  LcgSignedRequest
>

export const lcgAccountSignEnterpriseAccount = postJson('v3/seller/seller/lcgAccount/signEnterpriseAccount')<
  Signing & BankFields,
  LcgSignedRequest
>

export const lcgAccountSignForUpdateIndividualAccount = postJson(
  'v3/seller/seller/lcgAccount/signForUpdateIndividualAccount',
)<Signing & BankFields, LcgSignedRequest>

export const lcgAccountSignForUpdateEnterpriseAccount = postJson(
  'v3/seller/seller/lcgAccount/signForUpdateEnterpriseAccount',
)<Signing & BankFields, LcgSignedRequest>

export const lcgAccountUpdatePassword = post('v3/seller/seller/lcgAccount/updatePassword')<
  Signing & OfAccount & { operType: number },
  LcgSignedRequest
>

export const lcgAccountCloseAccount = post('v3/seller/seller/lcgAccount/closeAccount')<
  Signing & OfAccount & { operType: string },
  LcgSignedRequest
>
