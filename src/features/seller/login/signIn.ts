import { sellerToken, type SellerCredentials, type SellerLogin } from '@/api/sellerLogin/oauth'
import { NO_SHOP, openSettlement } from '@/features/seller/shared/side'
import { storage } from '@/platform/storage'
import { session, useStore } from '@/store'
import { dataOf, isOk, ofLastLogin, type Answer } from '@/utils/request'

/** Stores the login of an account with or without a shop, but does not open the seller side. Throws on a refusal. */
export async function keepLogin(coming: Promise<Answer<SellerLogin>>) {
  const answer = await ofLastLogin(coming)
  const record = answer?.state === NO_SHOP && answer.data ? answer.data : await dataOf(answer)
  session.begin(record)
  if (isOk(answer)) storage.set('ryx_login_time', Date.now())
  useStore().login(isOk(answer) ? { ...record, loginTime: Math.floor(Date.now() / 1000) * 1000 } : record)
  return answer
}

/** Signs in and returns whether the account has a shop. If not, opens the shop application (入驻). */
export async function signIn(credentials: SellerCredentials) {
  const answer = await keepLogin(sellerToken(credentials)).finally(() => {
    // Deletes half-finished goods of the previous user.
    storage.set('specGroupList', '')
    storage.set('goodsUpStoreList', '')
  })
  if (!isOk(answer)) openSettlement(answer.data.applyState !== 0)
  return isOk(answer)
}
