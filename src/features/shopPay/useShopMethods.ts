import { ref, shallowRef } from 'vue'
import { orderPayPayMethod, type PayInfo, type PayMethod } from '@/api/business/front/orderPay'
import { goodsShareGetGoodsPayChannel } from '@/api/goods/front/share'
import { balanceRechargeGetMemberBalance } from '@/api/member/front/balanceRecharge'
import { memberGetFreePayInfo } from '@/api/member/front/member'
import { getSetting } from '@/features/payment/paypal'
import { isPasswordFree } from '@/features/payment/rules'
import { usePayPassword } from '@/features/payment/usePayPassword'
import { usePage } from '@/platform/page'
import { quietly, useLoad } from '@/utils/load'
import { dataOf, reportFailure, rowsOf, sayNothing } from '@/utils/request'

export const WECHAT: PayMethod = { payMethod: 'wx', payMethodName: '微信支付', payType: '' }
export const WALLET: PayMethod = { payMethod: 'balance', payMethodName: '我的钱包', payType: '' }

/** How the buyer can pay in a shop, and what he has chosen. */
export function useShopMethods() {
  const { goodsId = '', payMethodType = 'create', isLong: told } = usePage().query

  const selData = shallowRef<PayMethod>()
  /** Of the last attempt: only then the balance is held against an amount. */
  const payInfo = shallowRef<PayInfo>()
  const checking = ref<string>()

  const freePay = useLoad(() => dataOf(memberGetFreePayInfo(), null), quietly)
  const channel = useLoad(() => dataOf(goodsShareGetGoodsPayChannel({ goodsId })), quietly)
  const balance = useLoad(() => dataOf(balanceRechargeGetMemberBalance()))
  const type = ['create', 'orderList', 'orderDetail'].includes(payMethodType) ? 1 : 2
  const list = useLoad(() => rowsOf(orderPayPayMethod({ source: 'app', type })), {
    ...quietly,
    onLoad: ([first]) => (selData.value ??= first),
  })
  const password = usePayPassword()
  getSetting().catch(sayNothing)

  async function selectPayMethod({ payMethod }: PayMethod) {
    if (!list.data?.length) await list.reload()
    const row = list.data?.find((one) => one.payMethod === payMethod)
    const { balanceAvailable = 0, needPay = 0 } = payInfo.value ?? {}
    const stands = row && (payMethod !== 'balance' || (await password.canUseBalance(balanceAvailable, needPay)))
    if (stands && checking.value === payMethod) selData.value = row
  }

  async function select(row: PayMethod) {
    checking.value = row.payMethod
    await selectPayMethod(row).catch(reportFailure)
    if (checking.value === row.payMethod) checking.value = undefined
  }

  return {
    list,
    selData,
    /** Tapped, but not certain yet. */
    checking,
    select,
    payInfo,
    balance,
    hasSetPassword: () => password.hasSetPassword().catch(() => true),
    isLong: () => Number(channel.data ? channel.data.payChannelType : told) === 1,
    isFree: (money: string) =>
      isPasswordFree(selData.value?.payMethod ?? '', money, freePay.data?.id ? freePay.data.amount : 0),
  }
}
