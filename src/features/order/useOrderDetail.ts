import { orderInfoDetail, type BuyerOrder } from '@/api/business/front/orderInfo'
import { bus, router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import type { Action } from './buttons'
import { formatRoughly, useOrderCountdown } from './countdown'
import { activity, state } from './record'

/** A quick answer needs no indicator; after an action its outcome is read first. */
const SLOW_MS = 300
const READ_MS = 1600
const PUT_OFF_MS = 1500
const RECEIVED_MS = 1000
const NOTICE_MS = 2000

/** The backend closes a seckill order some moments after its time is over. */
function withTimeOver(order: BuyerOrder): BuyerOrder {
  const isOver = order.orderType === activity.SECKILL && order.orderState === state.TO_PAY && !(order.remainTime > 0)
  if (!isOver || order.refuseReason) return order
  return {
    ...order,
    orderState: state.CANCELLED,
    orderStateValue: '交易关闭',
    giftStateValue: '交易关闭',
    refuseReason: '支付超时系统自动取消秒杀订单',
  }
}

function withPlainBlessing(order: BuyerOrder): BuyerOrder {
  const { orderGiftVO } = order
  if (!orderGiftVO?.blessingNotes) return order
  const blessingNotes = orderGiftVO.blessingNotes.replace(/<br\s*\/?>/gi, '\n').replace(/&nbsp;/g, ' ')
  return { ...order, orderGiftVO: { ...orderGiftVO, blessingNotes } }
}

/** The order that the page shows, loaded anew on every show and after every change. */
export function useOrderDetail(orderSn: string, { onGiftPage = false } = {}) {
  const page = usePage()
  const { stateTime, isPayOver, start } = useOrderCountdown(
    () => void getOrderDetail(),
    onGiftPage ? formatRoughly : undefined,
  )
  const ask = async () => withPlainBlessing(withTimeOver(await dataOf(orderInfoDetail({ orderSn }))))
  const record = useLoad(ask, { immediate: false, onLoad: start })

  /** Before the first answer the page itself shows that it waits. */
  const load = (after: number) =>
    record.data ? page.wait(record.reload(), { text: '加载中', mask: false, after }) : record.reload()
  const getOrderDetail = () => load(SLOW_MS)
  const refreshBelow = () => void router.below?.exposed.loadData?.()

  /** After a change: this order, and the list from which it was opened. */
  function goRefresh() {
    void load(READ_MS)
    refreshBelow()
  }

  /** What follows each action that has changed the order. */
  function changed(action: Action, msg: string) {
    switch (action) {
      case 'delOrder':
        toast(msg)
        refreshBelow()
        return page.later(
          0,
          () => void (router.back() || router.redirect(onGiftPage ? '/gift/lists' : '/expackage/order/list')),
        )
      case 'confirmReceipt':
        toast(msg)
        goRefresh()
        return page.later(
          RECEIVED_MS,
          () =>
            void router.navigate({
              path: '/expackage/order/tradeSuccess',
              query: { orderSn, sourceType: 'orderDetail' },
            }),
        )
      case 'delayedReceipt':
        toast(msg)
        return void page.timeout(goRefresh, PUT_OFF_MS)
      case 'cancelGift':
      case 'cancelGift2':
      case 'goShare':
        toast(msg, { duration: NOTICE_MS })
        return void load(READ_MS)
      default:
        toast(msg)
        goRefresh()
    }
  }

  page.on('show', () => void getOrderDetail())
  bus.on('latePayment', () => void getOrderDetail())

  return { record, stateTime, isPayOver, getOrderDetail, goRefresh, changed }
}
