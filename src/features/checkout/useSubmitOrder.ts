import { shallowRef } from 'vue'
import { cartEmptyInvalid } from '@/api/business/front/cart'
import {
  orderOperateBalanceConfirm,
  orderOperateBalanceSubmit,
  orderOperateCheck,
  orderOperateSubmit,
  type CheckRefusal,
  type SubmitAnswer,
} from '@/api/business/front/orderOperate'
import { device } from '@/platform/device'
import { TransportFailure } from '@/platform/http'
import { router, type Address, type Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { ORDER, payCcb } from '@/utils/bank'
import { $ryxStatEvent } from '@/utils/stat'
import { globalData } from '@/utils/globalData'
import { type Answer, isOk, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { isAnswer } from './failure'
import { showLoading } from './indicator'
import {
  delivery,
  isBalance,
  isBooking,
  isGift,
  isTable,
  kind,
  packetKind,
  promotion,
  reserveRows,
  stageOf,
  type Order,
} from './order'
import { followPaySerial } from './paySerial'
import { checkFields, payPlace, submitFields } from './requests'
import { checkPreMsg } from './reserves'
import type { usePricing } from './usePricing'

const REFUSED = 267
const NOTICE_MS = 2000
/** Refusals that the buyer reads as a list of goods, and the one that says a promotion changed. */
const LISTED = [1, 2, 3, 4, 7]
const PROMOTION_CHANGED = 5

interface Hooks {
  /** Allowed delivery types; asked for again when they are not known. */
  deliveryTypes: () => Promise<string[]>
  /** Shows the goods that cannot be bought (0) or that a promotion changed (1). */
  explain: (popup: 0 | 1) => void
  /** Shows the regions that the goods are not sent to. */
  showRegions: () => void
}

type Leave = 'leaving' | void

/** Checks the order, submits it once, and waits until it can be paid. */
export function useSubmitOrder(
  order: Order,
  page: Page,
  { price, settled }: ReturnType<typeof usePricing>,
  hooks: Hooks,
) {
  const exception = shallowRef<CheckRefusal>()
  const forbidProvinceInfoList = shallowRef<NonNullable<SubmitAnswer['forbidProvinceInfo']>>([])
  const inBank = () => !!globalData.ccbInfo.ccbParamSJ

  /** Replaces this page, once nothing that was opened since lies above it. */
  function leaveTo(address: Address, ms = 0): Leave {
    page.later(ms, () => void router.redirect(address))
    return 'leaving'
  }
  const toOrders = (ms?: number) =>
    leaveTo({ path: '/expackage/order/list', query: { state: 0, ...(isGift(order) && { giftOrderType: 2 }) } }, ms)

  /** What the buyer still has to do; says so. */
  async function isComplete() {
    const { userDeliveryType } = order.choices
    if (!isBooking(order) && !(await hooks.deliveryTypes()).length) return toast('暂无可配送方式')
    // Became known after the tap: nobody has agreed yet to fetch the goods.
    if (!userDeliveryType && order.choices.userDeliveryType === delivery.PICKUP) return
    if (!isBalance(order) && !reserveRows(order).every(checkPreMsg)) return
    if (stageOf(order.allData) !== 'deposit' || order.choices.check_agreement) return true
    toast(Number(order.allData.promotionType) === promotion.LADDER ? '请同意阶梯团定金协议!' : '请同意预售定金协议!')
  }

  async function isAccepted() {
    const check: (data: Record<string, unknown>) => Promise<Answer> = isBalance(order)
      ? orderOperateBalanceConfirm
      : orderOperateCheck
    const answer = await check(checkFields(order))
    if (isOk(answer)) return true
    if (answer?.state !== REFUSED || !answer.data) return reportFailure(answer)
    const refusal = answer.data as CheckRefusal
    exception.value = refusal
    if (LISTED.includes(Number(refusal.state))) hooks.explain(0)
    else if (Number(refusal.state) === PROMOTION_CHANGED) hooks.explain(1)
    else reportFailure({ ...answer, msg: answer.msg || refusal.stateValue })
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
    const answer = await send(submitFields(order, origin)).catch((error: unknown) => {
      if (error instanceof TransportFailure) return undefined
      throw error
    })
    if (!isAnswer(answer)) {
      // The order may have been made all the same; a second submit could make another one.
      toast('网络不给力，请在订单列表查看是否已下单', { duration: NOTICE_MS })
      return toOrders(NOTICE_MS)
    }
    if (isOk(answer)) return follow(answer.data.paySn)
    if (answer.state !== REFUSED) return reportFailure(answer)
    forbidProvinceInfoList.value = answer.data?.forbidProvinceInfo ?? []
    hooks.showRegions()
  }

  async function follow(paySn: string): Promise<Leave> {
    const { orderSn, recommendType = '' } = order.preParam
    if (!isBalance(order)) $ryxStatEvent({ behaviorType: 'buy', recommendType })
    const outcome = await followPaySerial(page, paySn, { orderSn, inBank: inBank() })
    if (outcome.state === 'failed') return toast('提交订单失败，请稍候重试！', { duration: NOTICE_MS })
    if (outcome.state === 'over') {
      toast(`${outcome.msg},2s后自动跳转订单列表`, { duration: NOTICE_MS })
      return toOrders(NOTICE_MS)
    }
    if (!inBank() || Number(outcome.info.payChannelType) !== 2) return leaveTo(payPlace(order, paySn, inBank()))
    // Whoever comes back from the bank finds the order in the list.
    await payCcb({ paySn }, ORDER)
    return toOrders()
  }

  /** The button, or one of the answers to goods that cannot be bought as they were. */
  const run = useSubmit(async (from: 'button' | 'goNext' | 'delNext') => {
    const end = showLoading(page)
    try {
      if (!(await settled())) return
      if (from === 'button' && !((await isComplete()) && (await isAccepted()))) return
      if (from === 'delNext') {
        const answer = await cartEmptyInvalid()
        if (!isOk(answer)) return reportFailure(answer)
      }
      // What is ordered now is not what was priced before.
      if (from !== 'button' && !(await price())) return
      return page.closed ? undefined : await submit()
    } finally {
      end()
    }
  })

  return {
    testConfirmOrder: () => run('button'),
    goNext: () => run('goNext'),
    delNext: () => run('delNext'),
    isPreventClick: run.busy,
    exception,
    forbidProvinceInfoList,
  }
}
