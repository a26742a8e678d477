/*
 * Sells packages to members (scope 1) and matchmakers (scope 2) and tracks what is left of them.
 * An order is stored without rights. Its payment adds them as a time span and a number of uses,
 * and having rights is what marks an order as paid here. The status is not stored but worked out
 * from the rights, the refund and the clock on each read. Packages that take turns share one
 * timeline, so a new purchase or a completed refund can move the dates of the others.
 */
import type { MemberOrder, MemberPackage, PackageRefund } from '@/api/zozorazor/packages'
import type { RightsRecord } from '@/api/zozorazor/records'
import { DAY, refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import type { PackageOrder, Scope } from './records'
import { money, notify, onceFor, ownId, pay, payBack, share } from './shared'

/** Status of a refused refund. The member may apply again. */
const REFUSED = 4

/**
 * These texts are shown to the user and also decide the behaviour. QUEUED starts after the other
 * cards, LONGER_FIRST starts at once and pushes the others back, and PARALLEL ignores them.
 */
const [QUEUED, LONGER_FIRST, PARALLEL] = ['顺延', '长卡优先', '并行']
const BASIC = ['每周优选推荐', '查看联系方式']
const HELPED = '牵线每单减 30 元'

// prettier-ignore
const CATALOGUE: (MemberPackage & { scope: Scope; salePrice: number })[] = [
  { scope: 1, packageId: 1, packageName: '相识月卡', salePrice: 39, originalPrice: 49, periodDays: 30, stackRuleDesc: QUEUED, rightsList: BASIC },
  { scope: 1, packageId: 2, packageName: '缘分季卡', salePrice: 99, originalPrice: 147, periodDays: 90, timesTotal: 3, stackRuleDesc: QUEUED, rightsList: [...BASIC, HELPED], tags: '热销', discountDesc: '每月只要 33 元' },
  { scope: 1, packageId: 3, packageName: '良缘年卡', salePrice: 299, originalPrice: 588, periodDays: 365, timesTotal: 12, stackRuleDesc: LONGER_FIRST, rightsList: [...BASIC, HELPED, '资料置顶'], tags: '超值', configVersion: 2 },
  { scope: 1, packageId: 4, packageName: '牵线次卡', salePrice: 59.9, timesTotal: 3, stackRuleDesc: PARALLEL, rightsList: [HELPED] },
  { scope: 1, packageId: 5, packageName: '七夕体验卡', salePrice: 9.9, periodDays: 7, stackRuleDesc: PARALLEL, rightsList: BASIC, shelfStatus: 0 },
  { scope: 2, packageId: 11, packageName: '接单 5 次包', packageType: 1, salePrice: 49, periodDays: 30, timesTotal: 5, stackRuleDesc: PARALLEL, rightsList: ['接单额度加 5 单'] },
  { scope: 2, packageId: 12, packageName: '接单 20 次包', packageType: 1, salePrice: 159, originalPrice: 196, periodDays: 30, timesTotal: 20, stackRuleDesc: PARALLEL, rightsList: ['接单额度加 20 单', '新需求优先提醒'], tags: '热销' },
  { scope: 2, packageId: 13, packageName: '金牌红娘展示', packageType: 2, salePrice: 88, periodDays: 30, stackRuleDesc: QUEUED, rightsList: ['报价靠前展示', '金牌标识'] },
  { scope: 2, packageId: 14, packageName: '开业体验包', packageType: 1, salePrice: 1, periodDays: 7, timesTotal: 2, stackRuleDesc: PARALLEL, shelfStatus: 0 },
]
/**
 * The entry is spread last, so its own values replace these defaults. A `periodDays` of 0 means no
 * stated period, and a `timesTotal` of 0 means that uses are not counted.
 */
const PACKAGES = CATALOGUE.map((one) => ({
  periodDays: 0,
  timesTotal: 0,
  coolDays: 7,
  shelfStatus: 1,
  autoRenew: 0,
  ...one,
}))

/**
 * Searches withdrawn packages too, because orders for them may still exist. Deleting a catalogue
 * entry would break its orders, so a package is taken off sale with `shelfStatus` 0.
 */
export const packageOf = ({ packageId }: Pick<PackageOrder, 'packageId'>) =>
  PACKAGES.find((one) => one.packageId === packageId)!
export const packagesOf = (scope: number, onSale: boolean) =>
  PACKAGES.filter((one) => one.scope === scope && (one.shelfStatus || !onSale))

type Paid = PackageOrder & Required<Pick<PackageOrder, 'rights' | 'paidAt'>>
const isPaid = (order: PackageOrder): order is Paid => !!order.rights

const ordersOf = (world: World, memberId: number, scope: Scope) =>
  world.lyPackageOrders.filter((one) => one.memberId === memberId && packageOf(one).scope === scope)
/**
 * Includes expired, used up and refunded orders, since these keep their rights object. Use
 * rightsInForce for those that count now.
 */
export const heldBy = (world: World, memberId: number, scope: Scope) => ordersOf(world, memberId, scope).filter(isPaid)

const STATES = ['', '待生效', '生效中', '已用完', '已过期', '退款中', '已退款', '已暂停']

/**
 * The order of the checks matters. A pending or completed refund overrides the dates, while a
 * refused one is ignored and the package carries on as before.
 */
export function statusOf(order: Paid) {
  const { rights, refund } = order
  if (refund && refund.refundStatus !== REFUSED) return refund.refundStatus === 3 ? 6 : 5
  if (Date.now() < rights.beginAt) return rights.paused ? 7 : 1
  if (Date.now() >= rights.endAt) return 4
  const { periodDays, packageType, timesTotal } = packageOf(order)
  // Running out of uses ends a package that has no period or has a `packageType`. The 90-day card
  // with 0 of 3 uses left stays in effect for its other rights, but the 3-use card without a
  // period counts as used up.
  return timesTotal && !rights.timesRemain && (!periodDays || packageType) ? 3 : 2
}

/**
 * Time before the start does not count: a 30-day card that begins in 10 days has 30 days left, not
 * 40. After the end the result is 0.
 */
const msLeft = ({ rights }: Paid) => Math.max(0, rights.endAt - Math.max(Date.now(), rights.beginAt))

export const rightsInForce = (world: World, memberId: number, scope: Scope) =>
  heldBy(world, memberId, scope).filter((one) => statusOf(one) === 2)
/**
 * Takes the first match in stored order. New orders are put at the front, so the latest purchase
 * is used first.
 */
export const withUseLeft = (world: World, memberId: number, scope: Scope) =>
  rightsInForce(world, memberId, scope).find(({ rights }) => rights.timesRemain)

export function rightsRecord(order: Paid) {
  const { packageId, packageName, timesTotal, scope } = packageOf(order)
  const { beginAt, endAt, timesRemain } = order.rights
  const status = statusOf(order)
  // A refunded package keeps its dates, so the 0 has to be set here. Otherwise a started day
  // counts as a whole one: one hour left shows as 1 day.
  const remainDays = status === 6 ? 0 : Math.ceil(msLeft(order) / DAY)
  // Matchmakers' packages have the first two codes swapped on purpose: 1 is "in effect", 2 is "not yet in effect".
  const rightsStatus = scope === 2 && status <= 2 ? 3 - status : status
  return {
    rightsId: order.moId,
    packageId,
    packageName,
    timesTotal,
    timesRemain,
    remainDays,
    beginTime: timeText(beginAt),
    endTime: timeText(endAt),
    expireSoon: Number(status === 2 && remainDays <= 7),
    rightsStatus,
    rightsStatusDesc: STATES[status],
  } satisfies RightsRecord
}

export function packageRow(order: PackageOrder): MemberOrder {
  const { moId, moNo, refund, paidAt } = order
  const { packageName, salePrice, scope } = packageOf(order)
  // Only a matchmaker's order changes to "refunded". A member's order stays "paid", and its refund
  // shows through the refund fields spread in below.
  const orderStatus = !paidAt ? 1 : scope === 2 && refund?.refundStatus === 3 ? 3 : 2
  const orderStatusDesc = ['', '待支付', '已支付', '已退款'][orderStatus]
  return {
    moId,
    moNo,
    packageName,
    payAmt: salePrice,
    orderStatus,
    orderStatusDesc,
    createTime: timeText(order.madeAt),
    ...refund,
  }
}

export const rightsOf = (call: Call, scope: Scope) => heldBy(call.world, ownId(call), scope).map(rightsRecord)
export const orderRows = (call: Call, scope: Scope) => ordersOf(call.world, ownId(call), scope).map(packageRow)
export const ownOrder = (call: Call, scope: Scope) =>
  ordersOf(call.world, ownId(call), scope).find(
    ({ moId, moNo }) => moNo === call.data.moNo || sameId(moId, call.data.moId),
  ) ?? refuse(255, '会员订单不存在')

/**
 * A signed change is split into direction and quantity: -1 becomes direction -1 with quantity 1.
 * The business number defaults to the package order, and moveUse passes the number of the deal
 * instead.
 */
export function ledgerEntry(
  order: PackageOrder,
  actionTypeDesc: string,
  change: number,
  bizNo = order.moNo,
  at = Date.now(),
) {
  const { packageName, timesTotal } = packageOf(order)
  const rightsCodeDesc = `${packageName}（${timesTotal ? '人次' : '天数'}）`
  return {
    memberId: order.memberId,
    rightsCodeDesc,
    actionTypeDesc,
    bizNo,
    createTime: timeText(at),
    direction: Math.sign(change),
    qty: Math.abs(change),
  }
}

function book(world: World, ...entry: Parameters<typeof ledgerEntry>) {
  // The ledger is kept for members' packages only. Changes to matchmakers' packages leave no
  // entry.
  if (packageOf(entry[0]).scope === 1) world.lyLedger.unshift({ logId: world.newId(), ...ledgerEntry(...entry) })
}

/** Spends one use of a package (-1), or returns one (1). */
export function moveUse(world: World, moId: number | undefined, change: 1 | -1, bizNo?: string) {
  const order = world.lyPackageOrders.find((one) => one.moId === moId)
  // A missing or unpaid package is skipped silently, which lets deals without a discount call this
  // too. The count is not checked, so find the package with withUseLeft before spending a use.
  if (!order?.rights) return
  order.rights.timesRemain += change
  book(world, order, change > 0 ? '退回' : '核销', change, bizNo)
}

function tell(world: World, order: PackageOrder, title: string, content: string) {
  const list = packageOf(order).scope === 1 ? '/ly/member/orders' : '/ly/mm/orders'
  notify(world, [order.memberId], 'order', title, content, list)
}

export const orderPackage = (call: Call, scope: Scope) =>
  onceFor(call, call.data.idempotentKey, () => {
    const { world, data } = call
    const { packageId, packageName } =
      packagesOf(scope, true).find((one) => sameId(one.packageId, data.packageId)) ?? refuse(255, '套餐不存在或已下架')
    const order = {
      moId: world.newId(),
      moNo: `MO${world.newSn()}`,
      memberId: ownId(call),
      packageId,
      madeAt: Date.now(),
    }
    world.lyPackageOrders.unshift(order)
    tell(world, order, '套餐订单待支付', `${packageName}已下单，支付后生效。`)
    return packageRow(order)
  })

export function payPackage(call: Call, scope: Scope) {
  const order = ownOrder(call, scope)
  const { salePrice: amount, packageName } = packageOf(order)
  // The order number doubles as the payment number. packagePaid finds the order by it, and a
  // refund is paid back against it.
  const bill = { paySn: order.moNo, amount, purpose: 'ly-package', title: `购买${packageName}` }
  return pay(call, bill, () => order.paidAt && refuse(255, '该订单已支付'))
}

export const payStatus = (call: Call, scope: Scope) => ({ paid: Number(!!ownOrder(call, scope).paidAt) })

/** Returns the holder's other cards that cannot run at the same time as this one. */
function queueOf(world: World, order: PackageOrder) {
  const takesTurns = (one: PackageOrder) => packageOf(one).stackRuleDesc !== PARALLEL
  const held = takesTurns(order) ? heldBy(world, order.memberId, packageOf(order).scope) : []
  // Waiting (1), running (2) and paused (7) cards hold a place on the timeline. Cards with a
  // pending or completed refund do not.
  return held.filter((one) => one !== order && takesTurns(one) && [1, 2, 7].includes(statusOf(one)))
}

/** Lets cards run one after another, starting at `from`. */
function lineUp(cards: Paid[], from: number) {
  // Each card starts where the one before it ends. Sorting by the present start keeps their order,
  // and it acts on a filtered copy, not on the stored orders.
  for (const card of cards.sort((a, b) => a.rights.beginAt - b.rights.beginAt)) {
    const runs = statusOf(card) === 2
    // A running card stays untouched if the line starts now. If it starts later, the card is
    // paused and keeps its remaining time: with 40 days left behind a new 365-day card, it runs
    // from day 365 to day 405. The time left is read before the new dates are written.
    if (!runs || from > Date.now())
      Object.assign(card.rights, { beginAt: from, endAt: from + msLeft(card), paused: runs || card.rights.paused })
    from = card.rights.endAt
  }
}

export function packagePaid(world: World, moNo: string) {
  const order = world.lyPackageOrders.find((one) => one.moNo === moNo)!
  const { packageName, periodDays, timesTotal, stackRuleDesc } = packageOf(order)
  const queue = queueOf(world, order)
  const now = Date.now()
  // A queued card begins when the last card in the queue ends, or now if the queue is empty.
  const beginAt = stackRuleDesc === QUEUED ? Math.max(now, ...queue.map(({ rights }) => rights.endAt)) : now
  order.paidAt = now
  // A package without a period still ends, after 365 days.
  order.rights = { beginAt, endAt: beginAt + (periodDays || 365) * DAY, timesRemain: timesTotal }
  if (stackRuleDesc === LONGER_FIRST) lineUp(queue, order.rights.endAt)
  book(world, order, '发放', timesTotal || periodDays)
  tell(world, order, '套餐已开通', `${packageName}支付成功，权益已发放。`)
}

export function applyPackageRefund(call: Call, scope: Scope): PackageRefund {
  const order = ownOrder(call, scope)
  if (!isPaid(order)) refuse(255, '订单尚未支付')
  if (order.refund && order.refund.refundStatus !== REFUSED) refuse(255, '该订单已申请过退款')
  const { salePrice, periodDays, timesTotal, coolDays, packageName } = packageOf(order)
  const { timesRemain } = order.rights
  // The full price needs both an early request and no use spent. For packages without counted uses
  // both numbers are 0, so time alone decides.
  const isFull = Date.now() - order.paidAt <= coolDays * DAY && timesRemain === timesTotal
  // Counts uses if the package has them, and whole days otherwise. The card for 99 with 2 of 3
  // uses left gives 66. The one for 39 with 10 of 30 days left gives 13.
  const [left, all, unit] = timesTotal
    ? [timesRemain, timesTotal, '人次']
    : [Math.floor(msLeft(order) / DAY), periodDays, '天']
  const refundAmt = isFull ? salePrice : share(salePrice, left / all)
  // An expired package gets nothing even if uses remain. This has to run before the refund is
  // stored, because a pending refund would hide the expired status.
  if (!refundAmt || statusOf(order) === 4) refuse(255, '权益已用完或已过期，没有可退金额')
  // From here on the status is "refunding", so the package can't be used until the refund is
  // decided.
  order.refund = { refundNo: `MR${call.world.newSn()}`, refundStatus: 1, refundAmt }
  tell(call.world, order, '退款申请已提交', `${packageName}预计退回 ${money(refundAmt)}。`)
  if (isFull) return { ...order.refund, refundTypeDesc: '冷静期全额退款，' }
  return {
    ...order.refund,
    refundTypeDesc: '按剩余权益退款，',
    calcFormula: `${money(salePrice)} × ${left} ÷ ${all} ${unit}`,
  }
}

export function judgePackageRefund(world: World, order: PackageOrder, passed: boolean, reason: string) {
  if (!isPaid(order) || !order.refund) refuse(255, '没有待审核的退款')
  const { refund, rights } = order
  const { packageName, timesTotal } = packageOf(order)
  if (!passed) {
    // With this status the refund no longer counts, and the rights apply again if they have not
    // expired.
    refund.refundStatus = REFUSED
    return tell(world, order, '退款申请未通过', reason)
  }
  refund.refundStatus = 3
  // Book what is taken back before the uses are set to 0 below, or the entry would show 0.
  book(world, order, '退款收回', -(timesTotal ? rights.timesRemain : Math.ceil(msLeft(order) / DAY)))
  rights.timesRemain = 0
  // The cards that waited behind this one move up. A card already running keeps its dates, and the
  // others follow it.
  lineUp(queueOf(world, order), Date.now())
  payBack(world, order.moNo, order.memberId, refund.refundAmt, `${packageName}退款，单号${refund.refundNo}`)
  tell(world, order, '套餐退款已到账', `${money(refund.refundAmt)} 已原路退回。`)
}
