import { orderPayCheckConstructToPay, orderPayCheckRedPacketExpired } from '@/api/business/front/orderPay'
import { router } from '@/platform/page'
import { modal } from '@/platform/ui'
import { payCcb } from '@/utils/bank'
import { globalData } from '@/utils/globalData'
import { dataOf } from '@/utils/request'
import { activity, isBalanceOf, isDetail, isGift, linesOf, state, type Order } from './record'

/** Channel of the bank's own app. */
const BANK_APP = 2

/** The balance of a presale or ladder group is priced anew before it is paid. */
function isBalanceDue(order: Order) {
  if (isDetail(order)) {
    if (isBalanceOf(order, activity.LADDER)) return Number(order.ladderGroupDetailInfo?.depositRemainTime) === 0
    return isBalanceOf(order, activity.PRESALE) && Number(order.presellInfo?.remainEndTime) > 0
  }
  return (
    (isBalanceOf(order, activity.LADDER) || isBalanceOf(order, activity.PRESALE)) &&
    Number(order.depositRemainTime) === 0
  )
}

const giftQuery = (order: Order) => (isGift(order) ? { giftBuy: 1 } : {})

function openBalance(order: Order) {
  const { goodsId, productId, productNum } = linesOf(order)[0]
  const query = { goodsId, productId, numbers: productNum, ifcart: 2, orderSn: order.orderSn, ...giftQuery(order) }
  router.navigate({ path: '/expackage/order/confirmOrder', query })
}

function openCashier(order: Order) {
  const payMethodType = isDetail(order) ? 'orderDetail' : 'orderList'
  router.navigate({ path: '/expackage/order/pay', query: { paySn: order.paySn, payMethodType, ...giftQuery(order) } })
}

const askAboutPacket = () =>
  modal({
    title: '提示',
    content: '当前红包已失效/过期，请重新下单',
    cancelText: '关闭',
    confirmText: '取消订单',
    confirmColor: 'var(--brand)',
  })

/** Leads to where an order is paid; `cancel` takes over when it no longer can be. */
export async function payAgain(order: Order, cancel: (order: Order) => unknown) {
  const { orderSn, paySn } = order
  if (isBalanceDue(order)) return openBalance(order)
  if (!isDetail(order) && order.orderType === activity.RED_PACKET && order.orderState === state.TO_PAY) {
    const packet = await dataOf(orderPayCheckRedPacketExpired({ orderSn }), null)
    if (!packet?.expired) return openCashier(order)
    return (await askAboutPacket()) && cancel(order)
  }
  if (globalData.ccbInfo.ccbParamSJ) {
    const { payChannelType } = await dataOf(orderPayCheckConstructToPay({ paySn }))
    if (Number(payChannelType) === BANK_APP) return payCcb({ paySn })
  }
  openCashier(order)
}
