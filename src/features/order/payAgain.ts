import { orderInfoList } from '@/api/business/front/orderInfo'
import { orderPayCheckConstructToPay, orderPayCheckRedPacketExpired } from '@/api/business/front/orderPay'
import { router, type Page } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { payCcb } from '@/utils/bank'
import { globalData } from '@/utils/globalData'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { activity, isBalanceOf, isDetail, isGift, linesOf, stage, state, type Order } from './record'

const TOAST_MS = 3000

/** Counts this order and those of other shops that were submitted with it. All are paid and cancelled together. */
export async function countTogether({ parentSn, orderState, giftOrderType }: Order) {
  const rows = await rowsOf(orderInfoList({ current: 1, pageSize: 50, time: 0, orderState, giftOrderType }))
  return rows.filter((one) => one.parentSn === parentSn).length
}

/** Value of `payChannelType` for a payment in the bank's own app. */
const BANK_APP = 2

/** Whether the buyer can pay the balance (尾款) of a presale or ladder group. The order confirmation then prices it. */
function isBalanceDue(order: Order) {
  if (isDetail(order)) {
    if (isBalanceOf(order, activity.LADDER)) return !(Number(order.ladderGroupDetailInfo?.depositRemainTime) > 0)
    return isBalanceOf(order, activity.PRESALE) && Number(order.presellInfo?.remainEndTime) > 0
  }
  return (
    (isBalanceOf(order, activity.LADDER) || isBalanceOf(order, activity.PRESALE)) &&
    !(Number(order.depositRemainTime) > 0)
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
  const ofBalance = order.orderSubState === stage.BALANCE && { isBalance: 1 }
  const query = { paySn: order.paySn, payMethodType, ...giftQuery(order), ...ofBalance }
  const cashier = router.navigate({ path: '/expackage/order/pay', query })
  const tell = (count: number) =>
    count > 1 && cashier?.isTop && toast(`一起提交的${count}个网店订单将一起支付`, { duration: TOAST_MS })
  countTogether(order).then(tell, sayNothing)
}

const askAboutPacket = () =>
  modal({
    title: '提示',
    content: '当前红包已失效/过期，请重新下单',
    cancelText: '关闭',
    confirmText: '取消订单',
    confirmColor: 'var(--brand)',
  })

/** Opens the page where the order is paid. If its red packet has expired, offers to `cancel` the order instead. */
export async function payAgain(page: Page, order: Order, cancel: (order: Order) => unknown) {
  const { orderSn, paySn } = order
  if (isBalanceDue(order)) return openBalance(order)
  if (!isDetail(order) && order.orderType === activity.RED_PACKET && order.orderState === state.TO_PAY) {
    const packet = await page.wait(dataOf(orderPayCheckRedPacketExpired({ orderSn }), null))
    if (!page.isTop) return
    if (!packet?.expired) return openCashier(order)
    return (await askAboutPacket()) && cancel(order)
  }
  if (globalData.ccbInfo.ccbParamSJ) {
    const { payChannelType } = await page.wait(dataOf(orderPayCheckConstructToPay({ paySn })))
    if (!page.isTop) return
    if (Number(payChannelType) === BANK_APP) return page.wait(payCcb({ paySn }))
  }
  openCashier(order)
}
