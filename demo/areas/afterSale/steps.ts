/*
 * Moves after-sale cases through their states, and keeps the order, stock, balance and cashback
 * queue in step. Every step checks the current state and then goes through move, which sets time
 * limits, writes the log, updates the order and announces the change. No timer runs: overdue steps
 * are taken when applyAfterSaleDeadlines is called, so readers should get their cases through
 * currentCases. Cases must already be in the world when move runs.
 */
import { cents, DAY, MINUTE, refuse, sameId, timeOf, timeText } from '../../core'
import type { World } from '../../world'
import { leaveQueue } from '../cashback/queue'
import { productOf, storeOf } from '../goods/find'
import { addLog } from '../order/newOrder'
import type { Order, OrderLine } from '../order/records'
import { METHODS } from '../payment/payment'
import { BALANCE, changeBalance } from '../wallet/balance'
import { casesOf, isOpen, piecesLeft, refundable, type Wish } from './money'
import type { AfterSale, ReturnAddress } from './records'

/*
 * Steps of buyer, shop and platform in an after-sale case. Each step refuses a case that is in the wrong state.
 * States of a refund: 100 → 200 → 300; of a return: 101 → 201 → 102 → 203 → 300; of an exchange: the same without 203.
 */
const PLATFORM_MS = 8000

/**
 * States 305 and 306 share a text but not an outcome: after the password, 305 ends in a refund and
 * 306 in a rejection.
 */
export const STATES: Record<number, string> = {
  100: '待商家审核',
  101: '待商家审核',
  102: '待商家收货',
  200: '待平台处理',
  201: '待买家发货',
  202: '商家审核不通过',
  203: '待平台处理',
  300: '退款成功',
  302: '平台审核不通过',
  305: '待商户输入交易密码',
  306: '待商户输入交易密码',
  400: '用户已撤销',
}
/**
 * How long a case may stay in a state before passDeadline moves it on. States without an entry
 * have no deadline.
 */
const WAITS: Record<number, number> = { 100: 2 * DAY, 101: 2 * DAY, 102: 7 * DAY, 201: 5 * DAY }
const KINDS: Record<number, string> = { 1: '退货退款', 2: '换货', 3: '仅退款' }

export const orderOfCase = ({ orders }: World, one: AfterSale) => orders.find(({ orderSn }) => orderSn === one.orderSn)!
export const lineOfCase = (world: World, one: AfterSale) =>
  orderOfCase(world, one).lines.find((line) => line.orderProductId === one.orderProductId)!

export const inCustody = ({ settings }: World) => settings.pay_channel_type === '1'

/** Puts the order into state 60 while a case is open, and closes it (50) once everything is refunded. */
function followCases(world: World, order: Order) {
  // While a case is open the order is in 60, so its earlier state comes from stateBefore.
  // Otherwise a second case would save 60 as the state to return to.
  const before = order.stateBefore ?? order.orderState
  const isRunning = order.lines.some((line) => casesOf(world, line).some(isOpen))
  order.stateBefore = isRunning ? before : undefined
  // For an order in 30 with two pieces, the first refund leads back to 30 and the second to 50.
  // Refused or withdrawn cases do not count as refunded.
  order.orderState = isRunning ? 60 : order.lines.some((line) => piecesLeft(world, line)) ? before : 50
}

/**
 * The state is set first because followCases reads it, and the announcement comes last, so that
 * listeners find case and order already updated.
 */
function move(world: World, one: AfterSale, state: number, content: string, at: number, remark = '') {
  one.state = state
  // Rounded up to a full minute: a return accepted at 10:00:20 may be sent back until 10:01:00
  // five days later.
  one.deadline = WAITS[state] ? timeText(Math.ceil((at + WAITS[state]) / MINUTE) * MINUTE) : ''
  one.rulesAt = state === 200 || state === 203 ? at + PLATFORM_MS : 0
  one.logs.push({ state, content, remark, createTime: timeText(at) })
  followCases(world, orderOfCase(world, one))
  world.announce('after-sale-moved', one, at)
}

function mustBeIn({ state }: AfterSale, ...states: number[]) {
  if (!states.includes(state)) refuse(255, '售后状态已变化，请刷新后再试')
}

export function mustBeOpenTo(world: World, order: Order, line: OrderLine) {
  // State 60 is allowed because another line of the same order may have the open case.
  if (![20, 30, 40, 60].includes(order.orderState)) refuse(255, '当前订单不支持申请售后')
  if (casesOf(world, line).some(isOpen)) refuse(255, '该商品已有售后正在处理中')
  if (!piecesLeft(world, line)) refuse(255, '该商品已全部退款')
}

export interface Asked extends Pick<AfterSale, 'afsType' | 'applyReasonContent'> {
  afsDescription?: string
  applyImageList?: string[]
  /** Refund for all lines together; by default the highest possible. */
  amount?: number | string
}

/**
 * Checks everything before it adds the first case, so a refused application leaves nothing behind.
 */
export function openCases(world: World, order: Order, wishes: Wish[], asked: Asked, at = Date.now()) {
  const { amount, ...told } = asked
  // A line may appear once, since refundable looks up the pieces of a line by its first wish.
  if (!wishes.length || new Set(wishes.map(({ line }) => line)).size < wishes.length) refuse(255, '请选择售后商品')
  if (!KINDS[told.afsType] || !told.applyReasonContent) refuse(255, '请选择售后类型和原因')
  if (told.afsType !== 3 && !order.deliverTime) refuse(255, '订单还未发货，请申请仅退款')
  for (const { line } of wishes) mustBeOpenTo(world, order, line)
  const parts = refundable(world, order, wishes)
  const most = parts.reduce((sum, part) => sum + part.most, 0)
  let rest = amount === undefined ? most : cents(amount)
  // The negated comparison also refuses NaN. At least one cent is required, unless nothing can be
  // refunded, when 0 is accepted.
  if (!(rest >= Math.min(1, most))) refuse(255, '退款金额不正确')
  if (rest > most) refuse(255, '退款金额超过了可退金额')

  return parts.map((part) => {
    // Fills the lines in order: with limits of 500 and 300 cents, an amount of 600 gives 500 and
    // 100.
    const own = Math.min(rest, part.most)
    rest -= own
    const one: AfterSale = {
      afsSn: world.newSn(),
      orderSn: order.orderSn,
      orderProductId: part.line.orderProductId,
      state: 0,
      returnNum: part.pieces,
      returnMoneyAmount: told.afsType === 2 ? 0 : own / 100,
      returnExpressFee: part.freight / 100,
      orderCashbackAmount: part.cashback / 100,
      afsDescription: '',
      applyImageList: [],
      applyTime: timeText(at),
      deadline: '',
      rulesAt: 0,
      completeTime: '',
      storeRemark: '',
      platformRemark: '',
      intervened: false,
      logs: [],
      ...told,
    }
    // The case must be in the list before move, because followCases looks there for open cases to
    // put the order into 60.
    world.afterSales.push(one)
    move(world, one, one.afsType === 3 ? 100 : 101, `买家申请${KINDS[one.afsType]}`, at)
    return one
  })
}

export function withdraw(world: World, one: AfterSale, at = Date.now()) {
  mustBeIn(one, 100, 101)
  move(world, one, 400, '买家撤销售后', at)
}

function askForGoods(world: World, one: AfterSale, content: string, at: number, address?: ReturnAddress) {
  const store = storeOf(world, orderOfCase(world, one).storeId)!
  one.returnAddress = address ?? {
    contactName: store.storeName,
    telphone: store.servicePhone,
    areaInfo: store.areaInfo,
    address: store.address,
  }
  move(world, one, 201, content, at)
}

/** Without an `address`, a return goes to the shop's own address. */
export function shopAgrees(world: World, one: AfterSale, address?: ReturnAddress, at = Date.now()) {
  mustBeIn(one, 100, 101)
  // State 100 belongs to refund-only cases, which go straight to the platform. Returns and
  // exchanges first need the goods back.
  if (one.state === 100) move(world, one, 200, '商家同意退款，等待平台审核', at)
  else askForGoods(world, one, '商家同意申请，请寄回商品', at, address)
}

export function shopRefuses(world: World, one: AfterSale, remark: string, at = Date.now()) {
  // The shop can also refuse after the parcel was sent (102). The parcel stays on the case and
  // matters if the buyer then calls in the platform.
  mustBeIn(one, 100, 101, 102)
  one.storeRemark = remark
  move(world, one, 202, '商家拒绝了售后申请', at, remark)
}

export function sendBack(world: World, one: AfterSale, expressName: string, expressNumber: string, at = Date.now()) {
  mustBeIn(one, 201)
  one.parcel = { expressName, expressNumber, sentAt: at }
  move(world, one, 102, `买家已寄回商品，${expressName} ${expressNumber}`, at)
}

export function shopReceives(world: World, one: AfterSale, at = Date.now()) {
  mustBeIn(one, 102)
  // An exchange ends here without the platform, and neither balance nor stock changes. Its pieces
  // do not count as refunded, so they can get another case later.
  if (one.afsType !== 2) return move(world, one, 203, '商家已收到退货，等待平台审核', at)
  one.completeTime = timeText(at)
  move(world, one, 300, '商家已收到退货，并寄出新的商品', at)
}

/** Whether the buyer can ask the platform to decide: only once, and only for the line's newest case. */
export const mayIntervene = (world: World, one: AfterSale) =>
  one.state === 202 && !one.intervened && casesOf(world, lineOfCase(world, one)).at(-1) === one

export function intervene(world: World, one: AfterSale, at = Date.now()) {
  if (!mayIntervene(world, one)) refuse(255, '当前不能申请平台介入')
  one.intervened = true
  // With a parcel on its way or delivered, only the refund is left to decide (203). Without one
  // the case goes to 200, where platformRules can still ask for the goods.
  move(world, one, one.parcel ? 203 : 200, '买家申请平台介入', at)
}

/**
 * Carries out the final decision. A rejection only moves the case, while approval also returns
 * money and stock.
 */
function conclude(world: World, one: AfterSale, agrees: boolean, at: number) {
  if (!agrees) return move(world, one, 302, '平台驳回了售后申请', at, one.platformRemark)
  const order = orderOfCase(world, one)
  const isToBalance = order.paymentName === METHODS.balance.payMethodName
  const reason = { type: BALANCE.refund, description: `售后退款，退款编号${one.afsSn}` }
  // Money paid in another way is only reported in the log as sent back by the original route; the
  // balance stays as it is.
  if (isToBalance) changeBalance(world, order.memberId, one.returnMoneyAmount, reason, at)
  const found = productOf(world, lineOfCase(world, one).productId)
  // Stock grows if the order was never sent or the goods were returned. In a refund without return
  // after dispatch the buyer keeps them. Products that no longer exist are skipped.
  if (found && (!order.deliverTime || one.afsType === 1)) found.product.productStock += one.returnNum
  one.completeTime = timeText(at)
  move(world, one, 300, `平台审核通过，退款已${isToBalance ? '退回账户余额' : '原路退回'}`, at)
  // Must follow move, which sets the order to 50 once no pieces are left. Before that the order
  // still has other pieces and stays in the cashback queue.
  if (order.orderState !== 50) return
  addLog(order, 50, '已全部退款，交易关闭', one.completeTime)
  leaveQueue(world, order)
}

function platformRules(world: World, one: AfterSale, agrees: boolean, remark = '', at = Date.now()) {
  mustBeIn(one, 200, 203)
  one.platformRemark = remark
  // Happens when the shop refused a return before any parcel was sent and the buyer called in the
  // platform. Agreement then leads to 201, not to a refund.
  if (agrees && one.afsType !== 3 && !one.parcel) return askForGoods(world, one, '平台支持申请，请寄回商品', at)
  if (!inCustody(world)) return conclude(world, one, agrees, at)
  move(world, one, agrees ? 305 : 306, `平台审核${agrees ? '' : '不'}通过，等待商户输入交易密码`, at, remark)
}

/** Ends a case after the shop has entered its trade password (交易密码) at the bank. */
export function passTradePassword(world: World, one: AfterSale, at = Date.now()) {
  mustBeIn(one, 305, 306)
  conclude(world, one, one.state === 305, at)
}

/**
 * Silence counts as consent for the shop, and as withdrawal for a buyer who does not send the
 * goods back.
 */
function passDeadline(world: World, one: AfterSale, at = Date.now()) {
  mustBeIn(one, 100, 101, 102, 201)
  if (one.state === 201) move(world, one, 400, '买家逾期未寄回商品，申请已自动撤销', at)
  else if (one.state === 102) shopReceives(world, one, at)
  else shopAgrees(world, one, undefined, at)
}

/** Takes the steps that are due by now, such as closing a return that was never sent. */
export function applyAfterSaleDeadlines(world: World) {
  for (const one of world.afterSales) {
    // Each step is dated at the deadline it missed, not at now, so the next limit counts from
    // there. A return that both sides ignore thus passes 201 after 48 hours and 400 after 120
    // more. The loop ends when a deadline is empty or still ahead.
    while (one.deadline && one.deadline <= timeText()) passDeadline(world, one, timeOf(one.deadline))
    // Comes after the loop, because a refund whose shop limit has just expired is now in 200 and
    // may be due for the platform as well.
    if (one.rulesAt && one.rulesAt <= Date.now()) platformRules(world, one, true, '', one.rulesAt)
  }
}

/** Returns all cases, after taking the steps that are due. */
export function currentCases(world: World) {
  applyAfterSaleDeadlines(world)
  return world.afterSales
}

export const caseAmong = (cases: AfterSale[], afsSn: unknown) =>
  cases.find((one) => sameId(one.afsSn, afsSn)) ?? refuse(255, '售后单不存在')

/** Steps by name, for the hook and the seeds. After such a step, the platform no longer agrees automatically. */
export const plays = {
  agree: (world, one, at) => shopAgrees(world, one, undefined, at),
  refuse: (world, one, at) => shopRefuses(world, one, '发货前已逐件检查，商品完好', at),
  send: (world, one, at) => sendBack(world, one, '邮政快递', `YZ${one.afsSn.slice(-10)}`, at),
  receive: shopReceives,
  withdraw,
  intervene,
  refund: (world, one, at) => platformRules(world, one, true, '', at),
  reject: (world, one, at) => platformRules(world, one, false, '凭证不足以说明商品有问题', at),
  password: passTradePassword,
  deadline: passDeadline,
} satisfies Record<string, (world: World, one: AfterSale, at: number) => void>
export type Play = keyof typeof plays

export function play(world: World, one: AfterSale, step: Play, at = Date.now()) {
  plays[step](world, one, at)
  // Must follow the step, since move sets rulesAt again on entering 200 or 203. With 0 the case
  // stays there until another step is played.
  one.rulesAt = 0
}
