import { get, post, postJson } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

type Texts<Name extends string> = Partial<Record<Name, string | null>>

/** The shop's account at the bank's depository. */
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
  /** Empty without an account; 0 in order. */
  userSts?: Id | null
  /** 1 while the approval is still to be announced. */
  popState?: Id
  /** 0 an individual's, 1 an enterprise's. */
  psCrpFlg?: Id
}

/** The small payment by which the holder proves the bank account. */
export interface Remittance extends Texts<'account' | 'accountName' | 'bankBchName' | 'bankBchNo'> {
  authAmt?: Amount
  /** 1 not verified yet. */
  authSts?: Id
}

export interface LcgCard {
  bankName: string
  account: string
  bankMbl: string
  /** 2 for a card that can be chosen. */
  isAcFlg: Id
}

/** Made by the backend and carried to the bank unread. */
export interface LcgSignedRequest {
  info: string
  body: string
  sign: string
}

export interface Signing {
  trxCode: string
  pageRetUrl: string
}

/** The bank's own fields, which differ with the kind of account and of change. */
export type BankFields = Record<string, Id | null | undefined>

type OfAccount = { mbrCode: string }

export const lcgAccountGetAccountDetail = get('v3/seller/seller/lcgAccount/getAccountDetail')<
  { storeId: Id; platRoleID?: string },
  LcgAccount
>

export const lcgAccountSavePopState = get('v3/seller/seller/lcgAccount/savePopState')<{ storeId: Id; state: 0 }, null>

/** 272 stands for none. */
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
