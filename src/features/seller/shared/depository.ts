/*
 * Prepares the hand-over of a seller's account transactions to the bank's page. An entry of
 * `TRANSACTIONS` pairs a code with the backend call that signs it. `handOff` adds the code and a
 * return address to the caller's fields, and passes the signed answer on in the query of a login
 * page, which opens in a web view.
 */
import { mobileAfterSaleGetTradePassSign } from '@/api/business/seller/afterSale'
import {
  lcgAccountCloseAccount,
  lcgAccountSignEnterpriseAccount,
  lcgAccountSignForUpdateEnterpriseAccount,
  lcgAccountSignForUpdateIndividualAccount,
  lcgAccountSignSellerAccount,
  lcgAccountUpdatePassword,
  type LcgSignedRequest,
  type Signing,
} from '@/api/seller/seller/lcgAccount'
import { mobileLcgWithdrawAuth } from '@/api/seller/seller/withdrawal'
import { handOver } from '@/features/payment/handOver'
import { router, type Page } from '@/platform/page'
import { globalData } from '@/utils/globalData'
import { dataOf, type Answer } from '@/utils/request'

interface Transaction<Sent> {
  trxCode: string
  sign: (sent: Sent) => Promise<Answer<LcgSignedRequest>>
  returnPage?: string
}

/**
 * Has no type annotation, so each entry keeps the request type of its own `sign`. `handOff` infers
 * `Sent` from the entry and checks the caller's fields against it.
 */
export const TRANSACTIONS = {
  openIndividual: { trxCode: '100003', sign: lcgAccountSignSellerAccount },
  openEnterprise: { trxCode: '100004', sign: lcgAccountSignEnterpriseAccount },
  editIndividual: { trxCode: '100006', sign: lcgAccountSignForUpdateIndividualAccount },
  editEnterprise: { trxCode: '100007', sign: lcgAccountSignForUpdateEnterpriseAccount },
  resetPassword: { trxCode: '100009', sign: lcgAccountUpdatePassword },
  close: { trxCode: '109999', sign: lcgAccountCloseAccount },
  authorise: { trxCode: '300012', sign: mobileLcgWithdrawAuth },
  tradePassword: { trxCode: '200006', sign: mobileAfterSaleGetTradePassSign, returnPage: 'lcg_back_index' },
}

/** Lets the backend sign a transaction, then opens the bank's page with it. Throws if the backend refuses. */
export async function handOff<Sent extends Signing>(
  page: Page,
  { trxCode, sign, returnPage = 'lcg_back_page' }: Transaction<Sent>,
  fields: NoInfer<Omit<Sent, keyof Signing>>,
) {
  const pages = `${globalData.apiUrl}seller_account/index/`
  // `trxCode` and `pageRetUrl` come after the spread, so they win over fields of the same name.
  // For `tradePassword` the return address ends in `seller_account/index/lcg_back_index`.
  const signed = await page.wait(dataOf(sign({ ...fields, trxCode, pageRetUrl: pages + returnPage } as Sent)))
  // The JSON must be encoded, because a character such as `&` or `#` in it would otherwise cut the
  // `options` parameter short.
  const url = `${pages}lcg_login?options=${encodeURIComponent(JSON.stringify(signed))}`
  // The page may have closed while the backend was signing; the bank's page must not open then.
  if (page.closed) return
  handOver('/pages/index/webviewLcg', { url })
  // The user may leave the bank's page with the back key, so nobody reports the result: reload all open pages.
  router.pages.forEach((open) => open.invalidate())
}
