import { shallowRef } from 'vue'
import { cartEmptyInvalid } from '@/api/business/front/cart'
import {
  checkRefusalOf,
  orderOperateBalanceConfirm,
  orderOperateBalanceSubmit,
  orderOperateCheck,
  orderOperateSubmit,
  type CheckRefusal,
  type SubmitAnswer,
} from '@/api/business/front/orderOperate'
import { useOrderOnce } from '@/features/payment/useOrderOnce'
import { noteSuccess } from '@/features/payment/useSuccess'
import { device } from '@/platform/device'
import type { Address, Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { ORDER, payCcb } from '@/utils/bank'
import { globalData } from '@/utils/globalData'
import { toCents, toYuan } from '@/utils/money'
import { accepted, Refusal, reportAs } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import {
  amountDue,
  delivery,
  isBalance,
  isGift,
  isTable,
  kind,
  packetKind,
  promotion,
  sentReserves,
  stageOf,
  type Order,
} from './order'
import { confirmAmount, followPaySerial } from './paySerial'
import { cartTypeOf, checkFields, payPlace, submitFields, successPlace } from './requests'
import { checkPreMsg } from './reserves'
import type { usePricing } from './usePricing'

const REFUSED = 267
const NOTICE_MS = 2000
/** For a text with the backend's reason, which may be long. It stays on the screen when the next page opens. */
const REASON_MS = 4000
const PATIENCE_MS = 8000
/** States of a refused order check that open a list. 7: goods with new prices. Others: goods that cannot be bought. */
const LISTED = [1, 2, 3, 4, 7]
const PROMOTION_CHANGED = 5

interface Hooks {
  /** Opens a popup: 0 lists the goods that prevent the order, 1 says that a promotion has changed. */
  explain: (popup: 0 | 1) => void
  /** Shows the regions to which the goods are not delivered. */
  showRegions: () => void
}

interface Pricing extends Pick<ReturnType<typeof usePricing>, 'price'> {
  settled: (checkOrder: () => Promise<true | undefined>) => Promise<boolean>
}

type Leave = 'leaving' | void

/** The data that a page needs to continue with a submitted order, also after a reload. */
interface Submitted {
  paySn: string
  pay: Address
  success: Address
  /** Amount due that the buyer saw, in cents. */
  due: number
}

/** Checks the order, submits it once, and waits until it can be paid. */
export function useSubmitOrder(order: Order, page: Page, { price, settled }: Pricing, hooks: Hooks) {
  const exception = shallowRef<CheckRefusal>()
  const forbidProvinceInfoList = shallowRef<NonNullable<SubmitAnswer['forbidProvinceInfo']>>([])
  const sent = useOrderOnce<Submitted>()
  const inBank = () => !!globalData.ccbInfo.ccbParamSJ

  const toOrders = (ms = 0) =>
    page.leave({ path: '/expackage/order/list', query: { state: 0, ...(isGift(order) && { giftOrderType: 2 }) } }, ms)

  /** Returns whether the buyer has filled in everything. If not, a toast says what is missing. */
  function isComplete() {
    if (!sentReserves(order).every(checkPreMsg)) return
    if (stageOf(order.allData) !== 'deposit' || order.choices.check_agreement) return true
    toast(Number(order.allData.promotionType) === promotion.LADDER ? '请同意阶梯团定金协议!' : '请同意预售定金协议!')
  }

  async function checkOrder() {
    try {
      await accepted<unknown>((isBalance(order) ? orderOperateBalanceConfirm : orderOperateCheck)(checkFields(order)))
      return true
    } catch (failure) {
      const reason = checkRefusalOf(failure)
      if (!reason) throw failure
      exception.value = reason
      if (LISTED.includes(Number(reason.state))) hooks.explain(0)
      else if (Number(reason.state) === PROMOTION_CHANGED) hooks.explain(1)
      else reportAs({ refused: reason.stateValue })(failure)
    }
  }

  /** Opens the order list, because the order may exist. A second submit could make another one. */
  function lookInList() {
    toast(sent.lookIn(), { duration: REASON_MS })
    return toOrders(NOTICE_MS)
  }

  /** Shows `text` if the work takes long or the buyer leaves. Otherwise the buyer might order again. */
  async function saying<Result>(text: string, work: Promise<Result>) {
    const say = () => toast(text, { duration: NOTICE_MS })
    const ends = [page.timeout(say, PATIENCE_MS), page.on('unload', say)]
    try {
      return await work
    } finally {
      ends.forEach((end) => end())
    }
  }

  async function submit(): Promise<Leave> {
    const isSent = order.isVG === kind.PHYSICAL && !isGift(order) && !packetKind(order)
    const needsAddress = isSent && !isTable(order) && order.choices.userDeliveryType !== delivery.PICKUP
    if (needsAddress && !order.choices.orderAddress) return toast('请设置收货地址')

    const origin = {
      platform: device.platform,
      ccbInfo: globalData.ccbInfo,
      activityRelatedId: storage.get('saveShort')?.zhuangti_id,
    }
    const send = isBalance(order) ? orderOperateBalanceSubmit : orderOperateSubmit
    const submitting = sent.submit(
      () => send(submitFields(order, origin)),
      (paySn) => ({
        paySn,
        pay: payPlace(order, paySn, inBank()),
        success: successPlace(order, paySn),
        due: toCents(amountDue(order)),
      }),
    )
    const submitted = await saying(sent.lookIn(), submitting)
    if (!submitted) return lookInList()
    if (!isBalance(order)) ryxStatEvent({ behaviorType: 'buy', recommendType: order.preParam.recommendType ?? '' })
    return follow(submitted)
  }

  function explainRegions(failure: unknown) {
    if (!(failure instanceof Refusal) || failure.code !== REFUSED) throw failure
    forbidProvinceInfoList.value = (failure.answer?.data as SubmitAnswer | null)?.forbidProvinceInfo ?? []
    hooks.showRegions()
  }

  async function follow({ paySn, pay, success, due }: Submitted): Promise<Leave> {
    const following = followPaySerial(page, paySn, { orderSn: order.preParam.orderSn ?? '', inBank: inBank() })
    const outcome = await saying('订单已提交，可在“我的订单”付款', following)
    if (outcome.state === 'failed') {
      sent.forget()
      return toast('提交订单失败，请稍候重试！', { duration: NOTICE_MS })
    }
    if (outcome.state !== 'ready') {
      toast(`${outcome.msg},2s后自动跳转订单列表`, { duration: NOTICE_MS })
      return toOrders(NOTICE_MS)
    }
    const { needPay, payChannelType } = outcome.info
    if (!inBank() && !toCents(needPay ?? toYuan(due))) {
      noteSuccess(paySn)
      return page.leave(success, 0)
    }
    // A discount or a red packet may have expired since the price was shown.
    if (page.closed || !(await confirmAmount(outcome.info, due))) return toOrders()
    if (!inBank() || Number(payChannelType) !== 2) return page.leave(pay, 0)
    // After the bank's page the buyer returns to the order list.
    if (page.isTop) await saying('订单已提交，请在“我的订单”查看', payCcb({ paySn }, ORDER))
    return toOrders()
  }

  /** Runs after a tap on the submit button, or on the button below the list of missing goods or new prices. */
  async function checkAndSubmit(from: 'button' | 'goNext' | 'delNext') {
    // Remove the missing goods from the cart. Otherwise they would be listed again.
    if (from === 'delNext') await accepted(cartEmptyInvalid({ cartType: cartTypeOf(order) }))
    if (!(await settled(checkOrder))) return
    if (!isComplete()) return
    // A tap below the list means that goods or prices have changed. The order then needs a new price.
    if (!(await (from === 'button' ? checkOrder() : price()))) return
    return page.closed ? undefined : submit().catch(explainRegions)
  }
  // The wait indicator does not block taps, so that the buyer can always leave.
  const run = useSubmit((from: Parameters<typeof checkAndSubmit>[0]) =>
    page.wait(checkAndSubmit(from), { mask: false }),
  )

  /** Continues with an order that was submitted before a reload or a login. If there is none, calls `begin`. */
  async function resume(begin: () => unknown) {
    if (sent.unknown) return lookInList()
    if (!sent.kept || (await follow(sent.kept)) !== 'leaving') begin()
  }

  return {
    resume,
    testConfirmOrder: () => run('button'),
    goNext: () => run('goNext'),
    delNext: () => run('delNext'),
    isPreventClick: run.busy,
    exception,
    forbidProvinceInfoList,
  }
}
