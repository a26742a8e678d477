/*
 * Seeds the promotions of the demo shop: extra goods, group, ladder, presale and seckill plans,
 * full discounts, coupons, and orders that put some of the plans to use. Most plans are made once
 * per state in PHASES, and their ids are a first id plus the position of the state, so the order
 * of PHASES, SEASONS and the coupon terms must agree. makePromotions adds the goods first, then
 * the plans that read their prices, and last the trade that buys through these plans. The trade
 * also needs the buyers of makePeople in the world, and it moves from older to newer events within
 * each plan.
 */
import { cents, HOUR, MINUTE, timeText } from '../../../core'
import type { World } from '../../../world'
import { memberOf } from '../../account/find'
import { seededMember } from '../../account/seed'
import { priceOrder } from '../../checkout/pricing'
import type { Coupon } from '../../coupon/records'
import { item, type Row } from '../../goods/catalogue/row'
import { goodsOf, storeOf } from '../../goods/find'
import type { Goods } from '../../goods/records'
import { makeGoodsIn } from '../../goods/seed'
import { makeOrder } from '../../order/newOrder'
import { failTeam, payOrder, receiveOrder, refundOrder, shipOrder } from '../../order/orders'
import { openPayment, settle } from '../../payment/payment'
import { promote } from '../../promoter/goods'
import { LABELS } from '../../promoter/seed'
import { inHours, labelIdOf, onTheHour } from '../../promotion/platform'
import type { Activity, FullDiscount, LadderGroup, Level, Pin, Presale, Seckill } from '../../promotion/records'
import { isStaged, stagePrices } from '../../promotion/stages'
import { SHOP } from '../home/seed'

/**
 * The position in this list fixes the id of a goods, so new rows belong at the end. Each price is
 * the base price that the plans below reduce.
 */
const GOODS: [
  category: string,
  name: string,
  brief: string,
  picture: string,
  price: number,
  specs?: Row['specs'],
  more?: Row['more'],
][] = [
  ['菌菇干货', '炭焙笋干 泡发就能炖', '春笋煮透，炭火焙三天', 'bamboo', 48, { 净重: '250克 500克+42' }],
  ['食用油', '小院山茶油 冷榨', '自家茶籽，霜降后榨', 'olive', 55, { 容量: '250毫升 500毫升+50' }],
  ['猕猴桃', '后山野生猕猴桃', '藤上熟了才摘', 'kiwi-fruit', 42, { 净重: '3斤 5斤+24' }],
  ['大米', '手打年糕 腊月现做', '晚稻米舂的，软糯不粘牙', 'dango', 36],
  ['薯类', '梯田小香薯', '一口一个，粉糯香甜', 'roasted-sweet-potato', 26, { 净重: '3斤 5斤+14' }],
  ['菌菇干货', '椴木香菇 日晒', '椴木上长足两年', 'mushroom', 52],
  ['坚果炒货', '盐炒南瓜子', '铁锅慢炒，只放盐', 'peanuts', 16],
  ['面条粉丝', '日晒手工索面', '细如发丝，三分钟就熟', 'steaming-bowl', 22],
  ['杂粮豆类', '田埂黑豆', '绿心老品种', 'beans', 18, {}, { stock: 0 }],
]
/**
 * Ids run from 2801 in the order of GOODS, so SHOOTS is 2801 and NOODLES is 2808. The ninth goods,
 * 2809, has no constant because no plan uses it.
 */
const [SHOOTS, OIL, KIWI, CAKE, POTATO, MUSHROOM, SEEDS, NOODLES] = GOODS.map((_, at) => 2801 + at)

/** A promoter, a second promoter invited by the first, and four buyers invited by the second. */
const PEOPLE = ['村口叶站长', '叶家小妹', '松阳陈姐', '爱炖汤的老林', '丽水小雷', '阿芳']
const FIRST_PERSON = 2850
/**
 * Position 0 has no inviter and gets 0. Position 1 gets 2850, and positions 2 to 5 get 2851,
 * because Math.min stops the offset at 1.
 */
export const makePeople = () =>
  PEOPLE.map((name, at) =>
    seededMember(FIRST_PERSON + at, `1370000${FIRST_PERSON + at}`, name, at % 2 ? 'woman-cream' : 'man-sky', {
      spreaderMemberId: at && FIRST_PERSON + Math.min(at - 1, 1),
    }),
  )

/** Start and end of the seeded plans in hours from now, by their state. Oldest first. */
const PHASES = {
  ended: [-400, -30],
  invalid: [-300, 100],
  running: [-28, 120],
  waiting: [240, 360],
  draft: [480, 600],
}
type Phase = keyof typeof PHASES

/** First id of the seeded plans and coupons of each kind. `seededId` returns the id for a state. */
export const FIRST_ID = {
  pin: 2810,
  ladder: 2820,
  deposit: 2830,
  whole: 2840,
  201: 2850,
  203: 2860,
  204: 2870,
  coupon: 2880,
}
/**
 * The running pin plan is 2810 + 2 = 2812. First ids lie 10 apart, which leaves room for the five
 * states.
 */
export const seededId = (kind: keyof typeof FIRST_ID, phase: Phase) =>
  FIRST_ID[kind] + Object.keys(PHASES).indexOf(phase)

/**
 * One name for each entry of PHASES, matched by position.
 */
const SEASONS = ['秋收', '立冬', '腊月', '小年', '开春']

/**
 * Makes one plan for each state, with the same ids that seededId computes. Only draft and invalid
 * plans carry a mark; the other three are told apart by their start and end times.
 */
const inEveryState = (kind: keyof typeof FIRST_ID, name: string) =>
  Object.entries(PHASES).map(([phase, [from, to]], at) => ({
    promotionId: FIRST_ID[kind] + at,
    promotionName: SEASONS[at] + name,
    startTime: onTheHour(from),
    endTime: onTheHour(to),
    mark: phase === 'draft' || phase === 'invalid' ? (phase as 'draft' | 'invalid') : undefined,
  }))

const hoursAfter = (time: string, hours: number) => timeText(Date.parse(time) + hours * HOUR)

/**
 * Builds the terms that the goods plans share. The goods must already be in the world, since its
 * products are read at once.
 */
function termsOf(world: World, goodsId: number, type: number, part: number) {
  // Maps each product id of the goods to a value computed from that product's own price, so every
  // spec gets its own entry.
  const each = <Value>(valueOf: (price: number) => Value) =>
    Object.fromEntries(goodsOf(world, goodsId)!.products.map((one) => [one.productId, valueOf(one.productPrice)]))
  // Rounds to one decimal, so a price of 48 at 0.8 becomes 38.4.
  const share = (of: number) => each((price) => Number((price * of).toFixed(1)))
  return {
    each,
    share,
    terms: { goodsId, labelId: labelIdOf(type), prices: share(part), stocks: each(() => 50), buyLimit: 5, saleNum: 36 },
  }
}

function makeActivities(world: World): Activity[] {
  // A product at 48 costs 38.4 in a team and 36 for the member who opens it. The teams start empty
  // and are filled by the orders in makeTrade.
  const pins = inEveryState('pin', '笋干三人团').map((plan): Pin => {
    const { terms, share } = termsOf(world, SHOOTS, 102, 0.8)
    return {
      ...plan,
      ...terms,
      promotionType: 102,
      leaderPrices: share(0.75),
      requiredNum: 3,
      cycle: 48,
      isSimulateGroup: true,
      teams: [],
    }
  })
  // Odd positions (invalid and waiting) use discount rates, the others fixed prices: 55 falls to
  // 50, 46 and 42 at 2, 10 and 30 people. The undefined stocks must follow the terms to replace
  // their 50 pieces. The balance can be paid for 72 hours from the end of the plan.
  const ladders = inEveryState('ladder', '山茶油阶梯团').map((plan, at): LadderGroup => {
    const { terms, each } = termsOf(world, OIL, 105, 1)
    return {
      ...plan,
      ...terms,
      promotionType: 105,
      stocks: undefined,
      advanceDeposit: 10,
      isRefundDeposit: 1,
      joinedNum: 0,
      rules: [2, 10, 30].map((joinGroupNum) => ({ joinGroupNum })),
      discountType: at % 2 ? 2 : 1,
      ladders: each((price) => (at % 2 ? [9, 8.5, 8] : [price - 5, price - 9, price - 13])),
      remainStartTime: plan.endTime,
      remainEndTime: hoursAfter(plan.endTime, 72),
    }
  })
  // Type 1 takes a deposit, type 2 leaves the deposits empty. A product at 42 takes 5 that count
  // as 8; one above 50 takes 10 that count as 15. Delivery is set 24 hours after the time for the
  // balance ends.
  const presales = (type: 1 | 2, goodsId: number, name: string) =>
    inEveryState(type === 1 ? 'deposit' : 'whole', name).map((plan): Presale => {
      const { terms, each } = termsOf(world, goodsId, 103, 0.85)
      return {
        ...plan,
        ...terms,
        promotionType: 103,
        type,
        deposits:
          type === 1 ? each((price) => ({ firstMoney: price > 50 ? 10 : 5, firstExpand: price > 50 ? 15 : 8 })) : {},
        remainStartTime: plan.endTime,
        remainEndTime: hoursAfter(plan.endTime, 72),
        deliverTime: hoursAfter(plan.endTime, 96),
      }
    })
  // The second seckill of the world, with at least one stage, must exist before this runs.
  const { seckillId, seckillName, stages } = world.seckills[1]
  const { stageId, startTime, endTime } = stages[0]
  // The entry without a mark is the approved one, as auditOf reads it. It gets id 2890, which
  // makeTrade looks up to place an order.
  const signed = ([[POTATO], [MUSHROOM, 'waiting'], [SEEDS, 'refused']] as const).map(
    ([goodsId, mark], at): Seckill => ({
      ...termsOf(world, goodsId, 104, 0.7).terms,
      ...{ seckillId, stageId, startTime, endTime, mark },
      promotionId: 2890 + at,
      promotionType: 104,
      promotionName: seckillName,
      stageProductId: 9890 + at,
      remindMemberIds: [],
    }),
  )
  // Borrows the times of the seckill stage, but is still a draft.
  const usual: Activity = {
    ...termsOf(world, SEEDS, 106, 0.9).terms,
    promotionId: 77,
    promotionType: 106,
    promotionName: '天天特价',
    startTime,
    endTime,
    mark: 'draft',
  }
  return [usual, ...pins, ...ladders, ...presales(1, KIWI, '猕猴桃预订'), ...presales(2, CAKE, '年糕预售'), ...signed]
}

function makeFullDiscounts(): FullDiscount[] {
  const kinds: [201 | 203 | 204, string, Level[]][] = [
    [
      201,
      '满减',
      [
        { fullValue: 600, minusValue: 40 },
        { fullValue: 1000, minusValue: 80, giftGoodsId: SEEDS },
      ],
    ],
    [203, '整箱折扣', [{ fullValue: 1500, minusValue: 90 }]],
    [
      204,
      '多件多折',
      [
        { fullValue: 20, minusValue: 95 },
        { fullValue: 50, minusValue: 88, giftGoodsId: NOODLES },
      ],
    ],
  ]
  // Three kinds in five states give 15 plans. Each level of a draft plan also gives the waiting
  // coupon, 2883.
  return kinds.flatMap(([promotionType, name, levels]) =>
    inEveryState(promotionType, name).map((plan) => ({
      ...plan,
      promotionType,
      storeId: SHOP,
      levels: levels.map((level) => ({
        ...level,
        couponId: plan.mark === 'draft' ? seededId('coupon', 'waiting') : undefined,
      })),
    })),
  )
}

function makeCoupons(): Coupon[] {
  // Matched by position to the states, so the third entry, with the cycle, belongs to the running
  // coupon.
  const terms: Partial<Coupon>[] = [
    { publishValue: 10, receivedNum: 186 },
    { couponType: 3, publishValue: 1, randomMax: 8, publishAmount: 800, receivedNum: 42 },
    { couponType: 2, publishValue: 8.5, discountLimitAmount: 20, cycle: 7, receivedNum: 73 },
    { publishValue: 15, isGiven: true, claimPeriod: undefined, limitReceive: 0, receivedNum: 12 },
    { publishValue: 12 },
  ]
  // The terms are spread last, so they replace the defaults; for the waiting coupon this clears
  // even the claim period. A coupon with a cycle stays usable for 168 hours after the plan ends,
  // so that one claimed late is not cut short.
  return inEveryState('coupon', '山货券').map(({ promotionId, promotionName, startTime, endTime, mark }, at) => ({
    couponId: promotionId,
    storeId: SHOP,
    couponName: promotionName,
    couponType: 1,
    publishValue: 0,
    randomMax: 0,
    limitQuota: 99,
    publishNum: 200,
    receivedNum: 0,
    limitReceive: 1,
    claimPeriod: [startTime, endTime],
    effectiveStart: startTime,
    effectiveEnd: terms[at].cycle ? hoursAfter(endTime, 7 * 24) : endTime,
    isInvalid: mark === 'invalid',
    useType: 2,
    goodsIds: [SHOOTS, MUSHROOM, SEEDS],
    cateIds: [],
    description: '每笔订单限用一张，不与其他网店券同时使用。',
    ...terms[at],
  }))
}

/** Adds one buyer's order for one piece, paid some hours ago. With two stages, only the deposit is paid. */
function buy(world: World, buyer: number, hoursAgo: number, goods: Goods, activity?: Activity, spellTeamId = 0) {
  // Skips the two promoters: buyer 0 is member 2852, and buyer 3 is the last one.
  const member = memberOf(world, FIRST_PERSON + 2 + buyer)
  const [product] = goods.products
  const stages = isStaged(activity) && stagePrices(activity, product)
  // Only the member who opens a team gets the leader price; with a team id the normal team price
  // applies.
  const leaderPrice = activity?.promotionType === 102 && !spellTeamId && activity.leaderPrices[product.productId]
  // A staged order is priced at its deposit and keeps the full price as shownPrice. Otherwise the
  // first price found counts: leader, plan, then the product itself.
  const line = {
    ...{ goods, product, number: 1 },
    ...(stages
      ? { price: stages.deposit, shownPrice: stages.price }
      : { price: cents(leaderPrice || activity?.prices[product.productId] || product.productPrice) }),
    promotionType: activity?.promotionType ?? 0,
    promotionId: activity?.promotionId ?? 0,
  }
  const { memberId, memberNickName: memberName, memberMobile: telMobile } = member
  const address = { ...world.addresses[0], memberId, memberName, telMobile }
  const [price] = priceOrder(world, [line], [], { noFreight: !!stages }).stores
  const order = makeOrder(world, member, price, { createTime: inHours(-hoursAgo), address, spellTeamId })
  world.orders.push(order)
  // The payment settles one minute after the order was created.
  settle(world, openPayment(world, [order]), 'wx', Date.now() - hoursAgo * HOUR + MINUTE)
  return order
}

function makeTrade(world: World) {
  const planOf = (id: number) => world.activities.find(({ promotionId }) => promotionId === id)!
  const join = (buyer: number, hoursAgo: number, activity: Activity, team?: number) =>
    buy(world, buyer, hoursAgo, goodsOf(world, activity.goodsId)!, activity, team)
  const [pin, ladder, deposit, whole] = (['pin', 'ladder', 'deposit', 'whole'] as const).map((kind) =>
    planOf(seededId(kind, 'running')),
  )
  const seckill = planOf(2890)
  // This activity is not made here, so it has to be in the world already.
  const queue = world.activities.find(({ promotionType }) => promotionType === 602)!
  const comb = world.goods.find(({ goodsName }) => goodsName.startsWith('巢蜜'))!

  // Promoted 27.5 hours ago: after the running plans began and before their first order, 27 hours
  // ago.
  for (const activity of [pin, ladder, deposit, whole, seckill, queue]) {
    const { promotionId, promotionType, goodsId } = activity
    const goods = activity === queue ? comb : goodsOf(world, goodsId)!
    world.spreaderGoods.push(
      promote(world, goods, { labelId: LABELS.fresh, promotionId, promotionType, createTime: inHours(-27.5) }),
    )
  }
  world.spreaders.push(
    ...[0, 1].map((at) => ({ memberId: FIRST_PERSON + at, state: 2 as const, failReason: '', spreaderGoodsIds: [] })),
  )

  // The order has to come first, because the team list is empty until someone joins. The team of
  // one person then fails.
  const former = planOf(seededId('pin', 'ended')) as Pin
  join(3, 200, former)
  failTeam(world, former.teams[0])
  // Buyer 0 opens a team, and buyers 1 and 2 join it 26.5 and 26 hours ago, which makes the three
  // people it requires.
  const { spellTeamId } = join(0, 27, pin)
  for (const buyer of [1, 2]) join(buyer, 27 - buyer / 2, pin, spellTeamId)
  // The inner call runs first: buyer 3 opens a second team, then buyer 1 joins it. It stays one
  // person short.
  join(1, 25, pin, join(3, 25.5, pin).spellTeamId)

  // Two buyers reach the first step of the ended ladder. Only the first pays the balance, 29 hours
  // ago, one hour after the time for it began.
  const closed = planOf(seededId('ladder', 'ended'))
  const [first] = [join(0, 90, closed), join(1, 80, closed)]
  payOrder(world, first, '微信支付', Date.now() - 29 * HOUR)
  for (const buyer of [2, 3]) join(buyer, 28 - buyer / 2, ladder)

  join(2, 26, whole)
  join(3, 0.5, seckill)
  refundOrder(world, buy(world, 1, 50, comb, queue), '买家申请退款')
  const received = buy(
    world,
    0,
    150,
    world.goods.find(({ goodsName }) => goodsName.startsWith('山野土蜂蜜'))!,
  )
  shipOrder(world, received, Date.now() - 140 * HOUR)
  receiveOrder(world, received, Date.now() - 100 * HOUR)
}

/** Runs after the shop's ordinary orders are seeded, so that these do not contain the goods added here. */
export function makePromotions(world: World) {
  // The goods must be in the world before the plans, which look up their products by id. Each row
  // is dated one hour earlier than the row before it.
  GOODS.forEach(([category, name, brief, picture, price, specs, more], at) => {
    const row = item(SHOP, name, brief, picture, price, 30 + at * 7, specs, more)
    world.goods.push({
      ...makeGoodsIn(row, SHOOTS + at, category, world.categories, storeOf(world, SHOP)!),
      createTime: inHours(-10_000 - at),
    })
  })
  goodsOf(world, NOODLES)!.products[0].teamProductPrice = 18.8
  world.activities.push(...makeActivities(world))
  world.coupons.push(...makeCoupons())
  world.fullDiscounts.push(...makeFullDiscounts())
  // Runs last, because it finds the plans by their ids in world.activities.
  makeTrade(world)
}
