import { sellerToken, type SellerCredentials, type SellerLogin } from '@/api/sellerLogin/oauth'
import { NO_SHOP, openSettlement } from '@/features/seller/shared/side'
import { storage } from '@/platform/storage'
import { session, useStore } from '@/store'
import { dataOf, isOk, ofLastLogin, type Answer } from '@/utils/request'

/** Keeps the login that is answered, with or without a shop, or throws its refusal. The side stays as it is. */
export async function keepLogin(coming: Promise<Answer<SellerLogin>>) {
  const answer = await ofLastLogin(coming)
  const record = answer?.state === NO_SHOP && answer.data ? answer.data : await dataOf(answer)
  session.begin(record)
  if (isOk(answer)) storage.set('ryx_login_time', Date.now())
  useStore().login(isOk(answer) ? { ...record, loginTime: Math.floor(Date.now() / 1000) * 1000 } : record)
  return answer
}

/** Answers whether the account has a shop; without one the settlement has been opened. */
export async function signIn(credentials: SellerCredentials) {
  const answer = await keepLogin(sellerToken(credentials)).finally(() => {
    // A half-made goods is not for whoever comes next.
    storage.set('specGroupList', '')
    storage.set('goodsUpStoreList', '')
  })
  if (!isOk(answer)) openSettlement(answer.data.applyState !== 0)
  return isOk(answer)
}
