import { orderInfoDetail, type BuyerOrder } from '@/api/business/front/orderInfo'
import { noteSuccess } from '@/features/payment/useSuccess'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import type { Action } from './buttons'
import { formatRoughly, useOrderCountdown } from './countdown'
import { activity, state } from './record'

/** The outcome of an action is read before an indicator may cover it. */
const READ_MS = 1600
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
    () => void record.reload(),
    onGiftPage ? formatRoughly : undefined,
  )
  const record = useLoad(async () => withPlainBlessing(withTimeOver(await dataOf(orderInfoDetail({ orderSn })))), {
    onShow: true,
    onLoad: start,
    onGone: leave,
  })

  function leave(ms?: number) {
    page.leave(() => router.back() || router.redirect(onGiftPage ? '/gift/lists' : '/expackage/order/list'), ms)
  }

  /** What follows each action that has changed the order. */
  function changed(action: Action, msg: string) {
    toast(msg, action.startsWith('cancelGift') ? { duration: NOTICE_MS } : {})
    if (action === 'delOrder') return leave(0)
    void page.wait(record.reload(), { text: '加载中', mask: false, after: READ_MS })
    if (action !== 'confirmReceipt') return
    const query = { orderSn, sourceType: 'orderDetail' }
    page.later(RECEIVED_MS, () => {
      noteSuccess(orderSn)
      router.navigate({ path: '/expackage/order/tradeSuccess', query })
    })
  }

  return { record, stateTime, isPayOver, changed }
}
