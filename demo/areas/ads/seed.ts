/*
 * Builds demo data for ad lotteries: visitors, prize coupons, lotteries, their audits, visits and
 * joins, plus offers and goods for red packets. Dates are relative to the moment of running, so
 * running, upcoming and past records keep these roles whenever the data is made. The lotteries
 * must be in the world before makeAudits and tellJoins, which look them up there, and the shops'
 * goods before the builders that pick from them.
 */
import { clips } from '../../clips'
import { DAY, HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER, seededMember } from '../account/seed'
import type { Coupon } from '../coupon/records'
import { fairsOn } from '../fair/fairs'
import type { Goods } from '../goods/records'
import type { Activity } from '../promotion/records'
import { SHOP } from '../seller/home/seed'
import { addJoin, lotteryOf } from './lottery'
import type { AdAudit, AdLottery, Terms } from './records'

/**
 * Negative days lie in the past, and fractions work too: -0.1 is 2.4 hours ago.
 */
const inDays = (days: number) => timeText(Date.now() + days * DAY)

/** A regular visitor, with a record in every status. */
export const REGULAR = { memberId: 3301, mobile: '13700003301' }
const VISITORS = [
  '赶墟的阿香',
  '西屏老周',
  '茶山小叶',
  '豆腐西施',
  '骑三轮的福根',
  '春兰姐',
  '石仓阿伟',
  '爱吃蜜的朵朵',
]
export const VISITOR_IDS = VISITORS.map((_, at) => REGULAR.memberId + at)

/**
 * Ids and mobile numbers count up from those of REGULAR, who is the first visitor. The fourth and
 * the eighth visitor (3304 and 3308) follow no shop, so follower counts can differ from
 * participant counts.
 */
export const makeVisitors = () =>
  VISITORS.map((name, at) =>
    seededMember(VISITOR_IDS[at], String(Number(REGULAR.mobile) + at), name, at % 2 ? 'man-mint' : 'woman-rose', {
      followStoreIds: at % 4 === 3 ? [] : [SHOP],
    }),
  )

export const ONE_SHORT = 6811
export const OPEN_AD = 6821
export const DRAWN_AD = 6822
export const UPCOMING = 6812
const PRIZE = 6891

const ownGoods = (world: World, storeId: number) =>
  world.goods.filter((one) => one.storeId === storeId && one.state === 3 && one.isVirtualGoods === 1)

/**
 * Each entry's own fields are spread last, so the second coupon's useType 2 replaces the default
 * 1. Only that coupon gets goodsIds, namely those of the shop's goods with 蜜 in their name. The
 * ids are 6891, 6892 and 6893.
 */
export const makePrizes = (world: World): Coupon[] =>
  [
    { couponName: '看视频得10元券', publishValue: 10, limitQuota: 59, publishNum: 50 },
    { couponName: '土蜂蜜尝鲜券', publishValue: 20, limitQuota: 78, publishNum: 5, useType: 2 as const, cycle: 15 },
    { couponName: '秋收答谢券', publishValue: 15, limitQuota: 0, publishNum: 3 },
  ].map((more, at) => ({
    ...{
      couponId: PRIZE + at,
      storeId: SHOP,
      couponType: 1,
      randomMax: 0,
      receivedNum: 0,
      limitReceive: 0,
      isGiven: true,
    },
    ...{ effectiveStart: `${inDays(-40).slice(0, 10)} 00:00:00`, effectiveEnd: `${inDays(120).slice(0, 10)} 23:59:59` },
    ...{ useType: 1, cateIds: [], description: '观看视频广告中奖所得' },
    goodsIds: more.useType
      ? ownGoods(world, SHOP)
          .filter(({ goodsName }) => goodsName.includes('蜜'))
          .map(({ goodsId }) => goodsId)
      : [],
    ...more,
  }))

/** Returns the first fair's next market day, starting `days` from now. Negative `days` search backwards. */
function marketDay(world: World, days: number): string {
  // Moves one day further from today until the first fair is on: 12 tries 12, 13, 14, while -2
  // tries -2, -3, -4. Days must not be 0, because Math.sign(0) is 0 and the search would stay on
  // the same day.
  return fairsOn(world, inDays(days)).includes(world.fairs[0])
    ? inDays(days).slice(0, 10)
    : marketDay(world, days + Math.sign(days))
}

const FILMS = [clips.orchard, clips.honey, clips.field, clips.tea]
const film = (clip: typeof clips.tour) => ({ videoUrl: clip.url, coverImage: clip.cover })
type Days = [from: number, to: number]

/**
 * Makes the terms of a red packet. With goods the prize is two pieces of their first product,
 * otherwise cash. The number `at` picks the fair and the film in turn: 11 gives the third fair (11
 * % 3 = 2) and the fourth film (11 % 4 = 3).
 */
function packet(world: World, at: number, days: Days, goods?: Goods): Terms {
  const [first, last] = days.map((day) => marketDay(world, day))
  const { id: fairId, fairName } = world.fairs[at % 3]
  const product = goods?.products[0]
  // In the cash prize, 20 is split over two packets of 8 to 12, so the limits fit each other: 8 +
  // 12 = 20.
  const prize = product
    ? {
        redPacketType: 2,
        goodsId: goods.goodsId,
        productId: product.productId,
        productPrice: product.productPrice,
        productQuantity: 2,
        productTotalAmount: 2 * product.productPrice,
      }
    : {
        redPacketType: 1,
        cashAmount: 20,
        cashPacketCount: 2,
        applicableProductType: 1,
        allocationRule: 2,
        cashAmountMinimum: 8,
        cashAmountMaximum: 12,
      }
  // The prize is spread after the common rules, so the cash prize's allocationRule 2 replaces the
  // 1 set before it. Goods prizes keep the 1.
  return {
    ...{ adName: ' ', fairId, fairName, ...film(FILMS[at % FILMS.length]), lotteryRequiredPeople: 5, lotteryRule: 1 },
    ...{
      timeStr: first === last ? first : `${first},${last}`,
      startTime: `${first} 00:00:00`,
      endTime: `${last} 23:59:59`,
    },
    ...{ winnerCountType: 1, winnerCount: 2, allocationRule: 1, usageRule: 1, validitySeconds: 72, ...prize },
    ...{ usageTimeType: 1, usageStartTime: '00:00:00', usageEndTime: '23:59:59' },
    description: `墟日到店逛一逛，看完探店视频就能参与。中奖的乡亲${goods ? '凭红包到店免费领一份' : '到店买什么都能抵现金'}。`,
  }
}

const AD_NAMES = ['跟着镜头逛蜂场', '秋蜜开割，看视频抽墟券', '草莓大棚头茬果', '青梅酒开坛', '年货礼盒提前看']
const videoAd = (at: number, [from, to]: Days, couponId = PRIZE): Terms => ({
  ...{ adName: AD_NAMES[at % AD_NAMES.length], ...film(clips.tour), couponId, sortOrder: at + 1 },
  ...{ startTime: inDays(from), endTime: inDays(to), watchSecondsRequired: 10, lotteryRequiredPeople: 5 },
  description: '关注小店并观看视频即可参与，人满自动开奖，墟券直接发到您的账户。',
})

/**
 * In packets, marketDay moves the negative start back and the positive end forward, so the period
 * still contains today.
 */
const RUNNING: Days = [-2, 12]
const AHEAD: Days = [4, 14]
/**
 * Each round lies ten days before the last: round 0 covers days -15 to -8, round 1 days -25 to
 * -18. For packets, marketDay moves both ends further back, so they stay over.
 */
const pastBy = (rounds: number): Days => [-15 - 10 * rounds, -8 - 10 * rounds]

export function makeLotteries(world: World): AdLottery[] {
  const [goods] = ownGoods(world, SHOP)
  const made = (id: number, storeId: number, terms: Terms, isInvalid = false): AdLottery => {
    // Counts back from the start or from now, whichever is earlier, so that an upcoming lottery
    // was not created in the future. The id spreads the times: 6811 goes back one day and 11 more
    // hours (6811 % 50 = 11).
    const createTime = timeText(Math.min(Date.parse(terms.startTime), Date.now()) - DAY - (id % 50) * HOUR)
    return { id, storeId, createTime, terms, isInvalid, joins: [] }
  }
  // Rounds run from 1 to 8. They fill the ids 6831 to 6838 with past packets, odd rounds with
  // cash, and 6841 to 6848 with past video ads.
  const rounds = Array.from({ length: 8 }, (_, at) => at + 1)
  return [
    made(6801, 102, packet(world, 0, RUNNING)),
    made(6802, 112, packet(world, 2, RUNNING)),
    made(6803, 102, packet(world, 1, AHEAD, ownGoods(world, 102)[0])),
    made(ONE_SHORT, SHOP, packet(world, 1, RUNNING)),
    made(UPCOMING, SHOP, packet(world, 3, AHEAD, goods)),
    made(6813, SHOP, packet(world, 2, AHEAD), true),
    made(6814, SHOP, packet(world, 0, [-6, 2], goods)),
    made(6815, SHOP, packet(world, 0, AHEAD)),
    made(6816, SHOP, packet(world, 11, RUNNING, goods)),
    made(6817, SHOP, packet(world, 2, AHEAD, goods), true),
    made(OPEN_AD, SHOP, videoAd(0, RUNNING)),
    made(DRAWN_AD, SHOP, videoAd(1, [-6, 2], PRIZE + 2)),
    made(6823, SHOP, videoAd(2, AHEAD, PRIZE + 1)),
    made(6824, SHOP, videoAd(3, AHEAD), true),
    ...rounds.map((at) => made(6830 + at, SHOP, packet(world, at, pastBy(at), at % 2 ? undefined : goods))),
    ...rounds.map((at) => made(6840 + at, SHOP, videoAd(at + 3, pastBy(at)))),
    ...[103, 104, 105, 106, 107, 108].map((storeId, at) => made(6871 + at, storeId, packet(world, at, pastBy(at)))),
  ].sort((a, b) => b.createTime.localeCompare(a.createTime))
}

/**
 * Opinions are stored as JSON text, keyed by the part of the application that they concern.
 */
const OPINION = JSON.stringify({
  coverImage: '封面看不出是哪家店，请换一张带门头的',
  goodsInfo: '有效期太短，建议不少于72小时',
})

/**
 * Returns the open audits, then one passed audit for each lottery in the world. The open ones are
 * less than a day old and the passed ones more than a day, so the whole list runs from newest to
 * oldest.
 */
export function makeAudits(world: World): AdAudit[] {
  const [goods] = ownGoods(world, SHOP)
  const open = [1, 3, 4, 1, 3, 4, 1, 3].map((auditStatus, at): AdAudit => {
    // Each verdict falls 0.1 days after its application: at 2, the audit was created 0.3 days ago
    // and judged 0.2 days ago. Waiting audits (status 1) get none of these fields.
    const verdict = {
      auditTime: inDays(-0.1 * at),
      remarks: auditStatus === 3 ? '请按审核意见修改后再提交' : '请补充活动说明后重报',
      opinion: OPINION,
    }
    // The first three are cash packets, the next three goods packets if the shop has suitable
    // goods, and the last two video ads.
    const terms = at < 6 ? packet(world, at, AHEAD, at < 3 ? undefined : goods) : videoAd(at, AHEAD)
    return {
      id: 6852 + at,
      psn: `TD${6852 + at}`,
      storeId: SHOP,
      auditStatus,
      createTime: inDays(-0.1 * at - 0.1),
      terms,
      ...(auditStatus > 1 && verdict),
    }
  })
  // Audit ids are the lottery ids plus 10,000, so 6811 becomes 16811 and cannot meet the open ones
  // from 6852 on. The terms are copied, so that replacing a field in the audit does not change the
  // lottery.
  const passed = world.adLotteries.map(({ id, storeId, createTime, terms }) => ({
    ...{ id: id + 10_000, psn: `TD${id + 10_000}`, adLotteryId: id, storeId, auditStatus: 2 },
    ...{ createTime, auditTime: createTime, terms: { ...terms } },
  }))
  return [...open, ...passed]
}

/** Adds visits and participants to some activities. */
export function tellJoins(world: World) {
  const [regular, ...others] = VISITOR_IDS
  // The lotteries need five people. ONE_SHORT gets four, so a single join fills it; OPEN_AD gets
  // three; 6814 and DRAWN_AD get all five.
  const joins: [id: number, members: number[]][] = [
    [6801, others.slice(0, 2)],
    [ONE_SHORT, others.slice(0, 4)],
    [6813, [regular]],
    [6814, [...others.slice(0, 3), regular, OWNER]],
    [OPEN_AD, [regular, ...others.slice(3, 5)]],
    [DRAWN_AD, [regular, ...others.slice(0, 3), OWNER]],
    [6841, [regular, others[0]]],
  ]
  for (const [id, members] of joins) {
    const ad = lotteryOf(world, id)
    members.forEach((memberId, place) => {
      // The first join comes nine hours after the start, but at least 36 hours ago, and the others
      // follow hourly. With five members the last is still at least 32 hours ago, so no join lies
      // in the future.
      const at = Math.min(Date.parse(ad.terms.startTime) + 9 * HOUR, Date.now() - 1.5 * DAY) + place * HOUR
      // The visit begins 20, 37, 54 seconds and so on before the join, longer than the ten seconds
      // that video ads require, and ends 8 seconds after it.
      const visit = { time: timeText(at - (20 + 17 * place) * 1000), lastTime: timeText(at + 8000) }
      world.adVisits.unshift({ ...visit, sessionToken: world.newSn(), adLotteryId: id, memberId })
      addJoin(world, ad, memberId, at)
    })
  }
}

export const OFFER_SHOP = 102

/** Adds seckills, special prices and discounts: running, upcoming, sold out and over. */
export function addOffers(world: World) {
  // Leaves out goods that an activity names as its own, so the new offers do not compete with
  // existing ones. At least one must remain, or the index below finds nothing.
  const free = ownGoods(world, OFFER_SHOP).filter(
    ({ goodsId }) => !world.activities.some((one) => one.goodsId === goodsId),
  )
  // An existing seckill serves as the model for fields that are not set here, so the world must
  // already have one.
  const seckill = world.activities.find((one) => one.promotionType === 104)!
  // Start and end in days from now, then the stock. The rows are running, upcoming (in 4.8 hours),
  // sold out, and over for 2.4 hours.
  const bars = [
    [-1, 2, 40],
    [0.2, 2, 60],
    [-1, 2, 0],
    [-3, -0.1, 12],
  ]
  for (const kind of [0, 1, 2] as const) {
    bars.forEach(([from, to, stock], at) => {
      // Seckills take the goods 0 to 3, special prices 5 to 8 and discounts 6 to 9, so the last
      // two kinds share some goods. With fewer than ten free goods the index wraps around.
      const { goodsId, products } = free[(kind ? 4 + at + kind : at) % free.length]
      const each = (valueOf: (price: number) => number) =>
        Object.fromEntries(products.map((one) => [one.productId, valueOf(one.productPrice)]))
      const promotionId = world.newId()
      const common = {
        promotionId,
        goodsId,
        startTime: inDays(from),
        endTime: inDays(to),
        buyLimit: 2,
        saleNum: from < 0 ? 36 : 0,
      }
      // Prices are 70, 80 or 90 percent of the normal price, rounded to a tenth: 12.8 as a seckill
      // gives 89.6, then 90, then 9.
      const amounts = { prices: each((price) => Math.round(price * (7 + kind)) / 10), stocks: each(() => stock) }
      const own: Activity = kind
        ? {
            ...common,
            ...amounts,
            promotionType: 106,
            promotionName: kind === 1 ? '墟日特价' : '墟日优惠',
            bargainType: kind,
          }
        : { ...seckill, ...common, ...amounts, stageProductId: promotionId, remindMemberIds: [] }
      world.activities.push(own)
    })
  }
}

/** Adds goods to give away in red packets (商品红包): ordinary, by weight, without specification data, discounted. */
export function addPacketGoods(world: World) {
  // The model has two specifications, so its copies do too. Such goods must exist in the world.
  const model = world.goods.find(({ specs, isVirtualGoods }) => specs.length === 2 && isVirtualGoods === 1)!
  // Copies the model through JSON, so that changes to the products of a copy do not reach the
  // model. The returned goods are the object already in the world, which lets the calls below
  // adjust them afterwards.
  const add = (note: string) => {
    const goods: Goods = {
      ...JSON.parse(JSON.stringify(model)),
      storeId: SHOP,
      goodsId: world.newId(),
      createTime: timeText(),
    }
    goods.goodsName = `${model.goodsName.split(' ')[0]} ${note}`
    // Products need ids of their own, or a lookup by id could find the model's product instead.
    // The default product is set after this for the same reason.
    for (const product of goods.products) Object.assign(product, { productId: world.newId(), goodsId: goods.goodsId })
    goods.defaultProductId = goods.products[0].productId
    world.goods.push(goods)
    return goods
  }
  add('自提装')
  add('散称').isBulk = true
  for (const product of add('老款').products) product.entered = { specInfoList: [] }
  // The sale price is 90 percent, rounded down to a whole number: 25 becomes 22.
  for (const product of add('墟日价').products)
    product.entered = { productSaleList: [{ productPrice: Math.floor(product.productPrice * 0.9) }] }
}
