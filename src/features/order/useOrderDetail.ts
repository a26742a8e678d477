import { orderInfoDetail, type BuyerOrder } from '@/api/business/front/orderInfo'
import { noteSuccess } from '@/features/payment/useSuccess'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import type { Action } from './buttons'
import { formatRoughly, useOrderCountdown } from './countdown'
import { activity, state } from './record'

/** The loading indicator appears only after this time, because it would cover the toast about the action. */
const READ_MS = 1600
const RECEIVED_MS = 1000
const NOTICE_MS = 2000

/** Marks a seckill order as closed when its time is over. The backend does so a little later. */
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

/** Loads the order each time the page is shown, and after every change. */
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

  /** Shows the result of an action. Then reloads the order, or leaves the page if the order is deleted. */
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
