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
import { agreesTo, followPaySerial } from './paySerial'
import { cartTypeOf, checkFields, payPlace, submitFields, successPlace } from './requests'
import { checkPreMsg } from './reserves'
import type { usePricing } from './usePricing'

const REFUSED = 267
const NOTICE_MS = 2000
const PATIENCE_MS = 8000
/** Refusals that the buyer reads as a list of goods, and the one that says a promotion changed. */
const LISTED = [1, 2, 3, 4, 7]
const PROMOTION_CHANGED = 5

interface Hooks {
  /** Shows the goods that cannot be bought (0) or that a promotion changed (1). */
  explain: (popup: 0 | 1) => void
  /** Shows the regions that the goods are not sent to. */
  showRegions: () => void
}

interface Pricing extends Pick<ReturnType<typeof usePricing>, 'price'> {
  settled: (isAccepted: () => Promise<true | undefined>) => Promise<boolean>
}

type Leave = 'leaving' | void

/** What a page needs to go on with a submitted order, also one that has never priced it. */
interface Submitted {
  paySn: string
  pay: Address
  success: Address
  /** In cents, as the buyer has seen it. */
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

  /** What the buyer still has to do; says so. */
  function isComplete() {
    if (!sentReserves(order).every(checkPreMsg)) return
    if (stageOf(order.allData) !== 'deposit' || order.choices.check_agreement) return true
    toast(Number(order.allData.promotionType) === promotion.LADDER ? '请同意阶梯团定金协议!' : '请同意预售定金协议!')
  }

  async function isAccepted() {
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

  /** The order may have been made; a second submit could make another one. */
  function lookInList() {
    toast(sent.lookIn(), { duration: NOTICE_MS })
    return toOrders(NOTICE_MS)
  }

  /** Whoever waits long, or leaves meanwhile, reads how his order stands: he would make another one. */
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
    // A reduction or a red packet may have run out since the price was shown.
    if (page.closed || !(await agreesTo(outcome.info, due))) return toOrders()
    if (!inBank() || Number(payChannelType) !== 2) return page.leave(pay, 0)
    // Whoever comes back from the bank finds the order in the list.
    if (page.isTop) await saying('订单已提交，请在“我的订单”查看', payCcb({ paySn }, ORDER))
    return toOrders()
  }

  /** The button, or one of the answers to goods that cannot be bought as they were. */
  async function checkAndSubmit(from: 'button' | 'goNext' | 'delNext') {
    // Else what is missing would be priced and listed again.
    if (from === 'delNext') await accepted(cartEmptyInvalid({ cartType: cartTypeOf(order) }))
    if (!(await settled(isAccepted))) return
    if (!isComplete()) return
    // What is ordered after an answer to the list is not what was priced before.
    if (!(await (from === 'button' ? isAccepted() : price()))) return
    return page.closed ? undefined : submit().catch(explainRegions)
  }
  // Taps pass the indicator: the buyer can always leave.
  const run = useSubmit((from: Parameters<typeof checkAndSubmit>[0]) =>
    page.wait(checkAndSubmit(from), { mask: false }),
  )

  /** Goes on with the order that went out before a reload or a login; where there is none, with `begin`. */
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
