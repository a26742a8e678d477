/*
 * Answers the routes for a shop's depository account: its details, cards and balance, and the
 * signing steps. The account data and the popState change use the record from ownDepository, while
 * the balance is worked out from the shop's ledger and stays an empty list as long as there is no
 * account. The signing routes differ only in the code they give to signing, which returns the
 * handler.
 */
import type * as calls from '@/api/seller/seller/lcgAccount'
import { balanceCents } from '../../../areas/seller/money/amounts'
import { ownLedger } from '../../../areas/seller/money/bills'
import { hasNoAccount, ownDepository, signing } from '../../../areas/seller/money/depository'
import { yuan, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/lcgAccount/getAccountDetail': (call) => ownDepository(call).account,
  'GET v3/seller/seller/lcgAccount/savePopState': (call) =>
    void (ownDepository(call).account.popState = Number(call.data.state)),
  'GET v3/seller/seller/lcgAccount/queryRemittance': (call) => ownDepository(call).remittance ?? 272,
  'GET v3/seller/seller/lcgAccount/queryBank': (call) => {
    // The account's own idNo wins, and legalPerIdNo stands in only when idNo is null or undefined.
    const { account, cards } = ownDepository(call)
    return { idNo: account.idNo ?? account.legalPerIdNo, list: cards }
  },
  'POST v3/seller/seller/lcgAccount/queryBalance': (call) => ({
    lists: hasNoAccount(ownDepository(call)) ? [] : [{ amtType: '01', amt: yuan(balanceCents(ownLedger(call))) }],
  }),
  'POST v3/seller/seller/lcgAccount/signSellerAccount': signing('100003'),
  'POST v3/seller/seller/lcgAccount/signEnterpriseAccount': signing('100004'),
  'POST v3/seller/seller/lcgAccount/signForUpdateIndividualAccount': signing('100006'),
  'POST v3/seller/seller/lcgAccount/signForUpdateEnterpriseAccount': signing('100007'),
  'POST v3/seller/seller/lcgAccount/updatePassword': signing('100009'),
  'POST v3/seller/seller/lcgAccount/closeAccount': signing('109999'),
} satisfies Answers<typeof calls>
