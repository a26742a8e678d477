/*
 * Loads what a buyer needs to choose a payment method in a shop: the methods, the wallet balance,
 * the payment channel and the terms for paying without a password. The first method of the list is
 * selected unless there is a selection already. A later choice is checked against the loaded list
 * and, for the wallet, against balance and password. `payInfo` is only read here; whoever uses the
 * result has to fill it after an attempt.
 */
import { shallowRef } from 'vue'
import { orderPayPayMethod, type PayInfo, type PayMethod } from '@/api/business/front/orderPay'
import { goodsShareGetGoodsPayChannel } from '@/api/goods/front/share'
import { balanceRechargeGetMemberBalance } from '@/api/member/front/balanceRecharge'
import { memberGetFreePayInfo } from '@/api/member/front/member'
import { useMethodChoice } from '@/features/payment/methodChoice'
import { getSetting } from '@/features/payment/paypal'
import { isPasswordFree } from '@/features/payment/rules'
import { usePayPassword } from '@/features/payment/usePayPassword'
import { usePage } from '@/platform/page'
import { quietly, useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'

export const WECHAT: PayMethod = { payMethod: 'wx', payMethodName: '微信支付', payType: '' }
export const WALLET: PayMethod = { payMethod: 'balance', payMethodName: '我的钱包', payType: '' }

/** Payment methods in a shop, and the one that the buyer has chosen. */
export function useShopMethods() {
  const { goodsId = '', payMethodType = 'create', isLong: told } = usePage().query

  const selData = shallowRef<PayMethod>()
  /** Payment information of the last attempt. Before the first attempt, any balance is enough. */
  const payInfo = shallowRef<PayInfo>()

  const freePay = useLoad(() => dataOf(memberGetFreePayInfo(), null), quietly)
  const channel = useLoad(() => dataOf(goodsShareGetGoodsPayChannel({ goodsId })), quietly)
  const balance = useLoad(() => dataOf(balanceRechargeGetMemberBalance()))
  // A query without `payMethodType` counts as 'create' and so gives 1.
  const type = ['create', 'orderList', 'orderDetail'].includes(payMethodType) ? 1 : 2
  const list = useLoad(() => rowsOf(orderPayPayMethod({ source: 'app', type })), {
    ...quietly,
    // `??=` keeps an existing selection when the list loads again. An empty list selects nothing.
    onLoad: ([first]) => (selData.value ??= first),
  })
  const password = usePayPassword()
  // The result is not used here, and a failure is swallowed so that it does not become an
  // unhandled rejection.
  getSetting().catch(sayNothing)

  const choice = useMethodChoice(selData, async ({ payMethod }) => {
    // The list may be empty or may have failed to load, so it is requested once more before the
    // method is looked up.
    if (!list.data?.length) await list.reload()
    const row = list.data?.find((one) => one.payMethod === payMethod)
    const { balanceAvailable = 0, needPay = 0 } = payInfo.value ?? {}
    // The wallet check runs only for a wallet that the list contains. Other methods need nothing
    // but their row.
    const stands = row && (payMethod !== 'balance' || (await password.canUseBalance(balanceAvailable, needPay)))
    return stands ? row : undefined
  })

  return {
    list,
    selData,
    choice,
    payInfo,
    balance,
    // If the check fails, the buyer counts as having a password.
    hasSetPassword: () => password.hasSetPassword().catch(() => true),
    // The loaded channel takes precedence over the `isLong` of the query. If both are missing,
    // `Number` gives NaN and the result is false.
    isLong: () => Number(channel.data ? channel.data.payChannelType : told) === 1,
    skipsPassword: (money: string) =>
      isPasswordFree(selData.value?.payMethod ?? '', money, freePay.data?.id ? freePay.data.amount : 0),
  }
}
