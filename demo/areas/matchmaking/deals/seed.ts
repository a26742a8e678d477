/*
 * Builds the starting data for matchmaking: people, matches, quotes, orders, packages and
 * matchmakers, dated relative to the moment each maker runs. Most ids are a base number plus a
 * list position, so one index into `ORDERS` leads to an order, its match, its round and the other
 * member. Quotes are derived from the rounds and the ledger from the package orders, which keeps
 * them in agreement. Inserting a row in the middle of a list shifts the ids of the rows after it.
 */
import { DAY, HOUR, timeText } from '../../../core'
import { seededMember } from '../../account/seed'
import { newAccount } from '../accounts'
import type { LyAccount } from '../records'
import { APPROVED, MATCHMAKER, SUITOR, WITHOUT_QUOTA } from '../seed'
import { NOT_STARTED } from './aftermath'
import { DISCOUNT, payableOf } from './orders'
import { ledgerEntry, packageOf } from './packages'
import { newPair } from './picks'
import { letterOf } from './qualification'
import type { Deal, Matchmaker, PackageOrder, Pair, Quote, Round } from './records'
import { share } from './shared'

/**
 * A negative number gives a time ahead: `ago(-2)` is two days from now.
 */
const ago = (days: number) => Date.now() - days * DAY
const { memberId } = APPROVED
const mmId = MATCHMAKER.memberId

// Nickname, name, job and avatar. Men and women alternate.
// prettier-ignore
const NEIGHBOURS = [
  '林间清风 林志强 电商运营 office', '山茶花 何雨婷 幼儿园老师 teacher', '小周师傅 周文斌 木作手艺人 mechanic', '晴天 郑丽君 药店店员 doctor',
  '老街阿伟 刘伟 面馆老板 cook', '溪边小鹿 陆佳慧 会计 office', '小毛 毛建平 香榧种植 farmer', '阿紫 钟紫薇 茶艺师',
  '大山 阙大勇 水电工 mechanic', '小禾 程嘉禾 社区工作者', '追风 杨帆 快递站长', '糯米 徐小敏 糕点师 cook',
  '阿坤 蔡明坤 汽修技师 mechanic', '云朵 丁晓云 银行柜员 office', '稻香 包永康 粮食种植 farmer', '青青 宋青 景区讲解员',
  '石头 石磊 消防员 fireman', '半夏 夏雨 中药师 doctor', '远山 黄致远 中学教师 teacher', '小雅 温雅 服装店主',
  '阿森 罗森 护林员 farmer', '暖阳 江丽阳 护士 doctor', '竹海 洪海波 竹制品加工 mechanic', '小荷 孟荷 直播带货 singer',
  '阿诚 项诚 乡镇兽医 doctor',
].map((row) => row.split(' '))
const TOWNS = ['西屏街道', '古市镇', '象溪镇', '玉岩镇', '大东坝镇', '新兴镇', '樟溪乡']
const HOBBIES = ['爬山、钓鱼', '做饭、养花', '打篮球', '看书、散步', '摄影']
/**
 * The id follows from the position in `NEIGHBOURS`, so `neighbour(4)` is 52105.
 */
const neighbour = (at: number) => 52101 + at

/** Approved people whom nobody logs in as. The hook `/demo/ly-peer` acts for them. */
export const makeNeighbours = () =>
  NEIGHBOURS.map(([nickname, realNameMask, job, work], at): LyAccount => {
    // Relies on the list alternating: even positions are men, odd ones women.
    const isMan = at % 2 === 0
    // A row without a fourth word leaves the job out of the avatar name: position 0 gives
    // `man-office-sky`, position 7 gives `woman-sand`.
    const face = `${isMan ? 'man' : 'woman'}${work ? `-${work}` : ''}-${['sky', 'mint', 'sand', 'peach', 'cream'][at % 5]}`
    const member = seededMember(neighbour(at), String(13752000101 + at), nickname, face)
    // The remainders spread the values without chance, so each run gives the same people. Men are
    // 168 to 178 tall and 29 to 36 old, women 156 to 166 and 26 to 33. Position 1 gets 156 + 5 =
    // 161 and 26 + 3 = 29.
    const body = { height: (isMan ? 168 : 156) + ((at * 5) % 11), age: (isMan ? 29 : 26) + ((at * 3) % 8) }
    const life = { education: 3 + (at % 4), maritalStatus: 1, incomeRange: 2 + (at % 3), hobby: HOBBIES[at % 5] }
    return {
      ...newAccount(member),
      nickname,
      regionName: `松阳县${TOWNS[at % 7]}`,
      verified: true,
      profileStatus: 2,
      profile: { realNameMask, job, avatar: member.memberAvatar, gender: isMan ? 1 : 2, ...body, ...life },
    }
  })

/**
 * Nobody has decided on this match yet. The area's openings put this id and the next two in page
 * addresses, so rows with these ids must exist.
 */
export const OPEN_ITEM = 61001
/**
 * An agreed match with a finished negotiation but no order, which leaves it free for the pages
 * that choose a matchmaker, bargain and order.
 */
export const AGREED_ITEM = 61003
/**
 * The second round of that negotiation, accepted at 580. Its version, 2, is repeated in the
 * opening of the order page.
 */
export const ACCEPTED_ROUND = 63002
const FIRST_DEMAND = 62001
const SEASON_CARD = 81003

/** Status and age in days of the seeded orders, newest first. */
// prettier-ignore
const ORDERS = [[2, 0.1], [3, 2], [4, 3], [5, 5], [6, 8], [7, 9], [8, 20], [1, 25], [0, 28]]
/**
 * Finds the id by status: 6 stands at position 4, so the order is 71005. A status missing from the
 * list would give 71000, an id that no order has.
 */
export const orderIn = (state: number) => 71001 + ORDERS.findIndex(([one]) => one === state)
const itemOf = (at: number) => 60901 + at
const feeOf = (at: number) => [520, 600, 480, 560][at % 4]
const peerOf = (at: number) => neighbour(4 + 2 * at)

const agreed = (itemId: number, a: number, b: number, madeAt: number): Pair => ({
  ...newPair(itemId, a, b, madeAt),
  decisions: { [a]: 1, [b]: 1 },
  agreedAt: madeAt + HOUR,
  askerId: a,
})

/**
 * A match behind an order is made eight days before it and agreed an hour later, so its round,
 * half a day before the order, falls in between. The 22 demands pair each position with the one
 * three further on, which is always of the other sex. The last uses positions 21 and 24, the end
 * of the list, so more demands need more neighbours.
 */
export const makePairs = () => [
  newPair(OPEN_ITEM, memberId, SUITOR.memberId, ago(1)),
  newPair(61002, memberId, neighbour(0), ago(1)),
  agreed(AGREED_ITEM, memberId, neighbour(2), ago(1)),
  ...ORDERS.map(([, days], at) => agreed(itemOf(at), peerOf(at), memberId, ago(days + 8))),
  ...Array.from({ length: 22 }, (_, at) =>
    agreed(FIRST_DEMAND + at, neighbour(at), neighbour(at + 3), ago(0.2 + at / 4)),
  ),
]

const REMARK = '含资料核实、牵线和一次见面安排'

// prettier-ignore
export const makeRounds = (): Round[] => [
  { roundId: 63001, itemId: AGREED_ITEM, mmId, proposerRole: 2, quoteAmt: 680, reason: REMARK, roundStatus: 3, version: 1, madeAt: ago(0.8) },
  { roundId: ACCEPTED_ROUND, itemId: AGREED_ITEM, mmId, proposerRole: 1, quoteAmt: 580, reason: '只需安排一次见面', roundStatus: 2, version: 2, madeAt: ago(0.6) },
  ...ORDERS.map(([, days], at): Round => (
    { roundId: 63101 + at, itemId: itemOf(at), mmId, proposerRole: 2, quoteAmt: feeOf(at), reason: REMARK, roundStatus: 2, version: 1, madeAt: ago(days + 0.5) }
  )),
]

export function makeQuotes(): Quote[] {
  // `free` marks these as quotes taken from the monthly allowance.
  const offer = { serviceDays: 30, serviceItems: ['资料核实', '牵线撮合', '安排见面'], remark: REMARK, free: true }
  // Only offers proposed by the matchmaker become quotes. The member's counter-offer of 580 stays
  // a round and has no quote of its own.
  const quoted = makeRounds().filter(({ proposerRole }) => proposerRole === 2)
  return [
    ...quoted.map((round): Quote => ({ ...round, ...offer, mmId, audit: 'passed' })),
    { ...offer, itemId: FIRST_DEMAND, mmId: WITHOUT_QUOTA.memberId, quoteAmt: 450, madeAt: Date.now(), audit: 'open' },
  ]
}

// prettier-ignore
export const makeDeals = () =>
  ORDERS.map(([orderStatus, days], at) => {
    // All three come from the same position, so the peer here is the one `makePairs` matched for
    // this item.
    const [orderId, madeAt, peerId] = [71001 + at, ago(days), peerOf(at)]
    const deal: Deal = {
      orderId, orderNo: `LY202600${orderId}`, itemId: itemOf(at), memberId, peerId, mmId, orderStatus, madeAt, serviceFee: feeOf(at),
      discount: 0, payUntil: madeAt + DAY, paySn: `202699000000${orderId}`, disputes: [], refunds: [], reviews: [],
    }
    // Orders 0 and 2 were not paid. The others count as paid ten minutes after they were made.
    if (orderStatus !== 0 && orderStatus !== 2) deal.payTime = timeText(madeAt + HOUR / 6)
    // Must come before the refund below, because `payableOf` is given the deal with its discount.
    // `makeLedger` dates the matching use of the package.
    if (orderStatus === 3) Object.assign(deal, { discount: DISCOUNT, moId: SEASON_CARD })
    const refund = { refundId: orderId, refundNo: `RF202600${orderId}`, refundSceneDesc: NOT_STARTED, actualAmt: payableOf(deal), createTime: timeText(madeAt + DAY) }
    if (orderStatus === 1) deal.refunds = [{ ...refund, refundStatus: 3, refundStatusDesc: '已退款', finishTime: timeText(madeAt + 2 * DAY) }]
    if (orderStatus === 3) deal.refunds = [{ ...refund, refundStatus: 4, refundStatusDesc: '退款失败', failReason: '退款通道繁忙，请重新申请' }]
    // Below 4 there is no meeting yet, so the remaining steps apply to statuses 4 to 8.
    if (orderStatus < 4) return deal

    // Status 4 meets in two days and statuses 5 to 7 met a day ago. Status 8 is 20 days old and
    // met 16 days ago, which leaves time for it to be settled.
    const met = ago(orderStatus === 4 ? -2 : orderStatus === 8 ? days - 4 : 1)
    // Keeps the date part of the text, its first ten characters, and puts a fixed clock time
    // behind it.
    const metAt = (clock: string) => `${timeText(met).slice(0, 10)} ${clock}:00`
    // At status 5 only the peer has confirmed the arrival; from 6 on both have. That leaves the
    // paying member's confirmation open in status 5.
    deal.meeting = {
      appointId: 72001 + at, checkinCode: '520131', rescheduleCnt: 0,
      arrangement: { meetTime: metAt('15:00'), placeType: 1, placeName: '老街茶馆', placeAddr: '人民广场东侧 1 号', accompanyFlag: 0, accompanyName: null, accompanyMobile: null },
      attended: { ...(orderStatus >= 5 && { [peerId]: metAt('14:52') }), ...(orderStatus >= 6 && { [memberId]: metAt('15:03') }) },
    }
    // For statuses 6 and 7 this lies two days ahead, so a dispute can still be raised. For status
    // 8 it passed 13 days ago.
    if (orderStatus >= 6) deal.disputeUntil = met + 3 * DAY
    if (orderStatus === 7)
      deal.disputes = [{ disputeId: 73001, disputeType: 2, description: '红娘介绍的情况与见面时了解到的出入很大。', evidence: [], disputeStatusDesc: '处理中', createTime: timeText(ago(0.5)), open: true }]
    if (orderStatus === 8) {
      // Settlement takes place at the dispute deadline set just above, and the whole fee is kept
      // because nothing was refunded.
      deal.settled = { settleTime: timeText(deal.disputeUntil), settleNo: `ST202600${orderId}`, fee: deal.serviceFee }
      deal.reviews = [
        { reviewId: 74001, memberId, targetType: 1, targetId: mmId, score: 5, tags: ['沟通及时', '安排周到'], content: '王姨很上心，见面前把两家的情况都说清楚了。', anonymous: 0 },
        { reviewId: 74002, memberId, targetType: 2, targetId: peerId, score: 4, tags: ['守时', '有礼貌'], content: '', anonymous: 1 },
        { reviewId: 74003, memberId: peerId, targetType: 1, targetId: mmId, score: 4, tags: [], content: '安排得不错。', anonymous: 1 },
      ]
    }
    return deal
  })

/** `mark` is "paused", or the status of the refund. */
type Bought = [
  holder: number,
  packageId: number,
  daysAgo: number,
  beginsInDays?: number,
  used?: number,
  mark?: 'paused' | 1 | 3,
]

// prettier-ignore
const BOUGHT: Bought[] = [
  [memberId, 4, 0.2], [memberId, 1, 2, 88], [memberId, 2, 32, -32, 1], [memberId, 4, 33, -33, 1, 1], [memberId, 1, 34, 58, 0, 'paused'],
  [memberId, 1, 50, -50, 0, 3], [memberId, 4, 60, -60, 3], [memberId, 5, 68, -68],
  [mmId, 13, 0.1], [mmId, 11, 4, -4],
]

export const makePackageOrders = () =>
  BOUGHT.map(([memberId, packageId, days, begins, used = 0, mark], at): PackageOrder => {
    const order = { moId: 81001 + at, moNo: `MO202600${81001 + at}`, memberId, packageId, madeAt: ago(days) }
    // No begin means the package was not paid. The test is against undefined, so a begin of 0,
    // today, would still count as paid.
    if (begins === undefined) return order
    // `packageOf` looks the package up from the order, so periods, uses and prices are not
    // repeated in this list.
    const { periodDays, timesTotal, salePrice } = packageOf(order)
    // `begins` counts days from now: -32 began 32 days ago, 88 starts in 88 days. A package with a
    // period of 0 runs for 365 days.
    const rights = {
      beginAt: ago(-begins),
      endAt: ago(-begins - (periodDays || 365)),
      timesRemain: timesTotal - used,
      paused: mark === 'paused',
    }
    // An untouched package returns its full price, a used one the part for the uses left. With a
    // price of 90 and 2 of 3 uses left that would be 60. Testing `used` first also avoids dividing
    // by a total of 0.
    const refundAmt = share(salePrice, used ? rights.timesRemain / timesTotal : 1)
    // 'paused' is a string, so only a numeric mark creates a refund.
    const refund =
      typeof mark === 'number' ? { refundNo: `MR202600${order.moId}`, refundStatus: mark, refundAmt } : undefined
    return { ...order, paidAt: order.madeAt, rights, refund }
  })

/**
 * Entries are sorted newest first by their time text and numbered afterwards, so the newest gets
 * 82001. Numbering before the sort would scatter the ids.
 */
export const makeLedger = () =>
  makePackageOrders()
    .flatMap((order) => {
      const { timesTotal, periodDays, scope } = packageOf(order)
      // Unpaid orders have granted nothing yet, and packages of matchmakers are left out.
      if (!order.rights || scope !== 1) return []
      const used = timesTotal - order.rights.timesRemain
      // The season card was spent on the order with status 3, which is two days old. Other later
      // entries are placed three days after the purchase.
      const later = order.moId === SEASON_CARD ? ago(2) : order.madeAt + 3 * DAY
      return [
        ledgerEntry(order, '发放', timesTotal || periodDays, order.moNo, order.madeAt),
        ...(used ? [ledgerEntry(order, '核销', -used, '', later)] : []),
        ...(order.refund?.refundStatus === 3 ? [ledgerEntry(order, '退款收回', -periodDays, order.moNo, later)] : []),
      ]
    })
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
    .map((entry, at) => ({ ...entry, logId: 82001 + at }))

/**
 * Position 0 is the usual matchmaker with 15 free quotes, position 1 the one with a single free
 * quote. The letter and both promises are present, as an approved record needs. The profile is a
 * plain list here: entry 0 is the name, entry 3 the town.
 */
export const makeMatchmakers = () =>
  [MATCHMAKER, WITHOUT_QUOTA].map(({ memberId, profile }, at): Matchmaker => ({
    mmId: memberId,
    qualStatus: 2,
    reason: '',
    signed: [1, 2],
    depositPaid: true,
    quota: at ? 1 : 15,
    letter: { ...letterOf(83001 + at, '/img/banner/memo-sky.svg'), auditStatus: 1, auditStatusDesc: '已通过' },
    practice: {
      realName: profile![0],
      serviceYears: at ? 3 : 12,
      serviceTownCode: profile![3],
      feeMin: 300,
      feeMax: 800,
      serviceVillageJson: JSON.stringify(at ? ['靖居村', '南州村'] : ['红旗村', '上河村', '山下阳村']),
      serviceScopeDesc: `覆盖${profile![3]}及周边 5 公里`,
      goodAtCrowd: '25-40 岁返乡青年',
    },
  }))
