import {
  orderGiftCancelGift,
  orderGiftCancelOrder,
  orderGiftGetExpressFee,
  orderGiftGiveAgain,
  type GiftFee,
} from '@/api/business/front/orderGift'
import {
  orderOperateCancel,
  orderOperateDelayRecieve,
  orderOperateDelete,
  orderOperateGetMobileCodeSign,
  orderOperateReceive,
} from '@/api/business/front/orderOperate'
import { explainGiving } from '@/features/payment/giving'
import { handOver } from '@/features/payment/handOver'
import { router, usePage, type RoutePath } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { modal, toast, type ModalOptions } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { accepted, dataOf, isOutcomeUnknown, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import type { Action } from './buttons'
import { countTogether, payAgain } from './payAgain'
import { activity, isBalanceOf, isDetail, linesOf, nameOf, type Order } from './record'

/** Stores cover and blessing of an earlier gift for the form that sends it again. */
const EARLIER_GIFT = memberStorage('orderGiftLog')
const CLOSING_MS = 300
const NOTICE_MS = 2000

const FORFEIT = '取消该订单定金不予退还,确定取消?'
const GIVING =
  '您的“赠送”订单在“被赠人”已填写收货地址且订单已发货（包邮商品）或您已支付运费情况下，您不可取消赠送或申请售后，具体请在订单详情查看“礼品规则”'

interface Popups {
  /** Returns the chosen reason, or undefined if the buyer keeps the order. */
  askReason: () => Promise<Id | undefined>
  showCode: (orderSn: string) => void
  showFreight: (info: GiftFee, order: Order) => void
  share: (order: Order) => void
}

/** Whether the buyer loses the deposit by cancelling. The list and the order page have different fields for this. */
function losesDeposit(order: Order) {
  if (isDetail(order)) {
    if (order.orderType === activity.LADDER) return !order.ladderGroupDetailInfo?.isRefundDeposit
    return order.orderType === activity.PRESALE && order.presellInfo?.isAllPay === 0
  }
  return (isBalanceOf(order, activity.LADDER) || isBalanceOf(order, activity.PRESALE)) && !order.isRefundDeposit
}

const ask = (order: Order, content: string, texts: ModalOptions = {}) =>
  modal({ title: '提示', about: nameOf(order), content, ...texts })

/** Button texts for a dialog about cancelling, where the usual "取消" would be ambiguous. */
const CANCELLING = { cancelText: '暂不取消', confirmText: '确定取消' }

interface Hooks {
  /** Runs after an action has changed the order. `msg` is the message for the buyer. */
  done: (action: Action, msg: string) => void
  /** Whether this is a gift page. It has its own texts, and confirms a receipt without the bank's custody page. */
  onGiftPage?: boolean
}

/** Returns a function that runs an action of an order. An order runs only one action at a time. */
export function useOrderActions(popups: Popups, { done, onGiftPage }: Hooks) {
  const page = usePage()

  /** Sends a change of the order, if the buyer has confirmed it. */
  async function change(action: Action, isSure: boolean, send: () => Promise<Answer<unknown>>, text?: string) {
    if (!isSure || page.closed) return
    const { msg } = await page.wait(accepted(send()), { text })
    done(action, action === 'cancelGift' && !onGiftPage ? '取消成功' : (msg ?? ''))
  }

  async function cancelQuestion(order: Order) {
    const count = await page.wait(countTogether(order))
    return count > 1 ? `一起提交的${count}个网店订单将全部取消，确定取消?` : '确定取消该订单?'
  }

  async function cancelPopup(order: Order) {
    if (losesDeposit(order) && !(await ask(order, FORFEIT, { confirmText: '确定取消' }))) return
    const { parentSn } = order
    const reasonId = await popups.askReason()
    if (reasonId === undefined) return
    await new Promise((resolve) => setTimeout(resolve, CLOSING_MS))
    const question = await cancelQuestion(order)
    if (!page.isTop) return
    const isSure = await ask(order, question, CANCELLING)
    await change('cancelPopup', isSure, () => orderOperateCancel({ parentSn, reasonId }))
  }

  /** Opens the bank's custody page (银行存管), where the buyer confirms the receipt. It leads back to the order. */
  async function receiveInCustody(orderSn: string) {
    const { apiUrl } = globalData
    const pageRetUrl = `${apiUrl}expackage/order/lcg_back_shou?orderSn=${orderSn}&fromLcg=1`
    const { info, body, sign } = await page.wait(
      dataOf(orderOperateGetMobileCodeSign({ orderSn, pageRetUrl, port: 'H5' })),
    )
    if (!page.isTop) return
    const options = encodeURIComponent(JSON.stringify({ info, body, sign }))
    handOver('/pages/index/webviewLcg', { url: `${apiUrl}expackage/order/lcg_shou?options=${options}` })
  }

  async function repeatPurchase(order: Order) {
    const { orderSn, orderGiftVO } = order
    const [line, ...others] = linesOf(order)
    if (line && !others.length && (!isDetail(order) || order.childOrdersVOS.length === 1)) {
      const { goodsId, productId, productNum: numbers } = line
      storage.set(EARLIER_GIFT, {
        coverPath: orderGiftVO?.coverPath ?? '',
        blessingNotes: orderGiftVO?.blessingNotes ?? '',
      })
      const query = { orderType: 1, orderSn, goodsId, productId, numbers, ifcart: 2, isVirtualGoods: 1 }
      return void router.navigate({ path: '/standard/product/gift', query })
    }
    // If the outcome is unknown, open the gift basket instead of failing: a retry could add the goods twice.
    const answer = await page.wait(accepted(orderGiftGiveAgain({ orderSn }))).catch((failure) => {
      if (!isOutcomeUnknown(failure)) throw failure
    })
    if (!answer) toast('网络不给力，可能已加入礼品篮，请先查看礼品篮')
    else if (!onGiftPage) toast(answer.msg)
    const to = !answer || Number(answer.data?.insertCartNum) ? '/pages/cart/cart?cartType=2' : '/pages/index/index'
    return page.leave(() => router.relaunch(to), NOTICE_MS)
  }

  const open = (path: RoutePath, query: Record<string, unknown>) => void router.navigate({ path, query })

  const operations: Record<Action, (order: Order) => unknown> = {
    goPay: (order) => payAgain(page, order, cancelPopup),
    cancelPopup,
    delOrder: async (order) =>
      change('delOrder', await ask(order, '确定删除该订单?'), () => orderOperateDelete({ orderSn: order.orderSn })),
    confirmReceipt: async (order) => {
      const { orderSn, isLcgDeliver } = order
      if (Number(isLcgDeliver) && !onGiftPage) return receiveInCustody(orderSn)
      await change('confirmReceipt', await ask(order, isDetail(order) ? '确认收货？' : '确认收货?'), () =>
        orderOperateReceive({ orderSn }),
      )
    },
    delayedReceipt: async (order) => {
      const isSure = await ask(order, '每笔订单只能延长一次哦', { title: '是否确认延长3天收货时间？' })
      await change('delayedReceipt', isSure, () => orderOperateDelayRecieve({ orderSn: order.orderSn }))
    },
    cancelGift2: async (order) => {
      const isSure = await ask(order, '您当前操作是“退款”，请您再次确认是否退款？', { title: '温馨提示' })
      await change('cancelGift2', isSure, () => orderGiftCancelOrder({ orderSn: order.orderSn }))
    },
    cancelGift: async (order) => {
      const content = '您当前操作是“取消赠送”，请您再次确认是否取消？'
      const isSure = await ask(order, content, { title: '温馨提示', ...CANCELLING })
      await change('cancelGift', isSure, () => orderGiftCancelGift({ orderGiftId: order.orderGiftId }), '取消中')
    },
    goShare: async (order) => (await explainGiving(onGiftPage ? GIVING : undefined)) && popups.share(order),
    exchangeGift: ({ orderGiftId }) => open('/gift/giftDetail', { orderGiftId }),
    payExpressFee: async (order) => {
      const fee = await page.wait(dataOf(orderGiftGetExpressFee({ orderSn: order.orderSn })), { text: '加载中' })
      popups.showFreight(fee, order)
    },
    repeatPurchase,
    getHotelOrderCode: ({ orderSn }) => popups.showCode(orderSn),
    goEvaluate: ({ orderSn }) => open('/expackage/order/publishEvaluation', { orderSn }),
    editAddress: (order) =>
      open('/expackage/address/list', { source: isDetail(order) ? 3 : 2, orderSn: order.orderSn }),
    lookLogistics: (order) => {
      const { orderSn, orderState } = order
      open('/expackage/order/lookLogistics', isDetail(order) ? { orderSn } : { orderSn, orderState })
    },
  }

  return useSubmit((action: Action, order: Order) => Promise.resolve(operations[action](order)), {
    each: (_, { orderSn }) => orderSn,
  })
}
