/*
 * Builds the cards that show how far a payment in two parts has come. `stageCards` chooses between
 * presale and ladder group, whose builders return the deposit first and then, if it is to be
 * shown, the balance. Progress is read by comparing `orderSubState` with 101 and 102, so the code
 * relies on later stages having higher numbers.
 */
import type { BuyerOrder, LadderInfo, PresaleInfo } from '@/api/business/front/orderInfo'
import type { Amount } from '@/utils/types'
import { activity, stage } from './record'

/** One of the two payments of an order: the deposit (定金) or the balance (尾款). */
export interface StageCard {
  key: 0 | 1
  title: string
  goods_left: string
  goods_right: Amount | undefined
  /** Label and amount if the deposit counts for more than was paid (定金膨胀). */
  goods_expand_left?: string
  goods_expand_right?: Amount
  need_pay_left: string
  need_pay_right: Amount | undefined
  /**
   * 1 on the card of the current stage. Above 102 both payments are done and no card has it.
   */
  is_cur: 0 | 1
}

const TO_PAY = '等待买家付款'
/**
 * Stands in the amount fields of a ladder group balance that has not been created yet.
 */
const NOT_MADE = '--'

const balanceRows = (goods_right: Amount | undefined, need_pay_right: Amount | undefined) => ({
  key: 1 as const,
  goods_left: '商品尾款',
  goods_right,
  need_pay_left: '尾款需付款',
  need_pay_right,
})

/**
 * Called only once the deposit is paid, so after the first check the stage is the balance, either
 * open for payment or still waiting for its start time.
 */
function presaleBalance({ orderSubState, isStartRemainPay, remainStartTime }: PresaleInfo) {
  if (orderSubState > stage.BALANCE) return '已完成'
  return isStartRemainPay ? TO_PAY : `${remainStartTime}开始付尾款`
}

function presaleCards(info: PresaleInfo): StageCard[] {
  const { orderSubState, depositAmount, firstExpand, needDepositAmount, remainAmount, needRemainAmount } = info
  const isPaid = orderSubState > stage.DEPOSIT
  const deposit: StageCard = {
    key: 0,
    title: isPaid ? '阶段1：已完成' : `阶段1：${TO_PAY}`,
    goods_left: '商品定金',
    goods_right: depositAmount,
    goods_expand_left: '定金膨胀',
    goods_expand_right: firstExpand,
    need_pay_left: '定金需付款',
    need_pay_right: needDepositAmount,
    is_cur: orderSubState === stage.DEPOSIT ? 1 : 0,
  }
  // Below 101 only the deposit is listed. From 101 on the balance follows, at first as "未开始".
  if (orderSubState < stage.DEPOSIT) return [deposit]
  const balance: StageCard = {
    ...balanceRows(remainAmount, needRemainAmount),
    title: `阶段2：${isPaid ? presaleBalance(info) : '未开始'}`,
    is_cur: orderSubState === stage.BALANCE ? 1 : 0,
  }
  return [deposit, balance]
}

function ladderCards(info: LadderInfo): StageCard[] {
  const { orderSubState, advanceDeposit, needAdvanceDeposit, remainAmount, needRemainAmount, depositRemainTime } = info
  const isPaid = orderSubState > stage.DEPOSIT
  const deposit: StageCard = {
    key: 0,
    title: isPaid ? '阶段1：已完成' : `阶段1：${TO_PAY}`,
    goods_left: '商品定金',
    goods_right: advanceDeposit,
    need_pay_left: '定金需付款',
    need_pay_right: needAdvanceDeposit,
    is_cur: orderSubState === stage.DEPOSIT ? 1 : 0,
  }
  // Unlike a presale, a ladder group shows no balance card until the deposit is paid.
  if (!isPaid) return [deposit]
  const isDue = orderSubState === stage.BALANCE
  // At stage 102 with `depositRemainTime` 30, the card reads "尾款生成中" with "--" as amounts. At 0,
  // below 0 or without a value, it shows the amounts and "等待买家付款". Past 102 the remaining time no
  // longer matters.
  const isMade = !isDue || !(Number(depositRemainTime) > 0)
  const balance: StageCard = {
    ...(isMade ? balanceRows(remainAmount, needRemainAmount) : balanceRows(NOT_MADE, NOT_MADE)),
    title: isMade ? `阶段2：${isDue ? TO_PAY : '已完成'}` : '尾款生成中',
    is_cur: isDue ? 1 : 0,
  }
  return [deposit, balance]
}

/** Returns the deposit and the balance of a presale or ladder group (阶梯团). Other orders have no stages. */
export function stageCards({ orderType, presellInfo, ladderGroupDetailInfo }: BuyerOrder): StageCard[] {
  // `isAllPay` must be exactly 0. A presale with another value or without `presellInfo` falls
  // through to the next line and gets an empty list.
  if (orderType === activity.PRESALE && presellInfo?.isAllPay === 0) return presaleCards(presellInfo)
  return orderType === activity.LADDER && ladderGroupDetailInfo ? ladderCards(ladderGroupDetailInfo) : []
}
