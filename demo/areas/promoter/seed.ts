/*
 * Seeds a promoter, the people invited, the goods on offer and a few orders. Members have
 * consecutive ids, so `invitedId` turns a position in `INVITED` into a member wherever one is
 * needed. The goods must exist before the promoters' shops, which list them, and everything else
 * before the orders. These run through the ordinary order functions with past times.
 */
import { DAY, MINUTE, timeText } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import { seededMember } from '../account/seed'
import { activityOf, goodsIdsOf, isRunning } from '../goods/goods'
import { newOrder } from '../order/newOrder'
import { payOrder, receiveOrder, refundOrder, shipOrder } from '../order/orders'
import { first } from '../order/seed'
import { promote } from './goods'
import type { Spreader, SpreaderLabel } from './records'

export const PROMOTER = { memberId: 3200, mobile: '13800132000' }
export const LABELS = { fresh: 1, handmade: 2, newYear: 3, hidden: 4 }

export const makeLabels = (): SpreaderLabel[] => [
  { labelId: LABELS.fresh, labelName: '地头好货', isShow: 1 },
  { labelId: LABELS.handmade, labelName: '手作日用', isShow: 1 },
  { labelId: LABELS.newYear, labelName: '年货礼盒', isShow: 1 },
  { labelId: LABELS.hidden, labelName: '往季清仓', isShow: 0 },
]

/** The promoter invited the first 25 people. Person 1 invited people 26 to 28, person 2 invited the last one. */
const INVITED =
  `何大嫂 周木匠 田小满 吴老师 春妮 赵师傅 李二叔 杏花 孙会计 冬梅 郑阿公 小卖部老钱 桂香 冯司机 石头 蒋裁缝 玉兰
沈医生 韩铁匠 秀英 杨家豆腐 朱大哥 巧云 秦阿姨 许村长 何家表妹 山后老潘 彩凤 周家徒弟`.split(/\s+/)
const AVATARS = ['woman-rose', 'man-sand', 'girl-mint', 'old-man-sky', 'woman-cream', 'farmer-peach']
/**
 * Positions start at 0, so position 0 is member 3201, called person 1 above.
 */
const invitedId = (at: number) => PROMOTER.memberId + 1 + at

export const makeMembers = () => [
  seededMember(PROMOTER.memberId, PROMOTER.mobile, '林巧珍', 'woman-mint'),
  ...INVITED.map((name, at) => {
    // Positions 22 to 24 joined 2, 1 and 0 days ago. The others start at 200 days and come 4 days
    // later per position, so position 10 joined 160 days ago.
    const since = timeText(Date.now() - (at > 21 && at < 25 ? 24 - at : 200 - at * 4) * DAY)
    return seededMember(invitedId(at), String(Number(PROMOTER.mobile) + 1 + at), name, AVATARS[at % AVATARS.length], {
      spreaderMemberId: at < 25 ? PROMOTER.memberId : invitedId(at < 28 ? 0 : 1),
      spreaderBindTime: since,
      createTime: since,
    })
  }),
]

/** Goods to promote, one for each kind of activity. */
const IN_ACTIVITIES = ['砂糖橘', '连城红心红薯', '大樱桃', '舟山梭子蟹', '五常稻花香新米', '黄心土豆', '古法压榨菜籽油']
const FOOD_SHOPS = [102, 103, 104, 105, 107, 108, 114]
const CRAFT_SHOPS = [109, 110]

export function makePromotedGoods(world: World) {
  // Each name must match the start of a goods name in the world, or the code below fails on
  // undefined.
  const named = (name: string) => world.goods.find((one) => one.goodsName.startsWith(name))!
  const front = [...['洛川红富士', '山野土蜂蜜'].map(named), ...IN_ACTIVITIES.map(named)]
  // Leaves out the goods in `front`, which would otherwise be offered twice, and goods that are in
  // an activity or not for sale.
  const ofShops = (shops: number[]) =>
    world.goods.filter(
      (one) =>
        shops.includes(one.storeId) && one.state === 3 && !front.includes(one) && !activityOf(world, one.goodsId),
    )
  const food = [...front, ...ofShops(FOOD_SHOPS)].map((goods, at) => {
    // Accepts only a running activity that has this goods in first place and no `usualId`. Without
    // one, both promotion fields become 0.
    const own = world.activities.find(
      (one) => goodsIdsOf(one)[0] === goods.goodsId && isRunning(one) && !('usualId' in one),
    )
    const { promotionId = 0, promotionType = 0 } = own ?? {}
    // The rate cycles through 10, 12, 14 and 16 percent by position.
    return promote(world, goods, { labelId: LABELS.fresh, promotionId, promotionType }, 0.1 + (at % 4) * 0.02)
  })
  return [
    ...food,
    ...ofShops(CRAFT_SHOPS).map((goods) => promote(world, goods, { labelId: LABELS.handmade }, 0.15)),
    promote(world, named('话费充值卡'), { labelId: LABELS.handmade }, 0.01),
  ]
}

/**
 * Takes goods at even places only, so that the zone also shows goods that are not yet in the shop.
 * The main promoter gets up to 13, the other two up to 2.
 */
export const makeSpreaders = ({ spreaderGoods }: World): Spreader[] =>
  [PROMOTER.memberId, invitedId(0), invitedId(1)].map((memberId, at) => ({
    memberId,
    state: 2,
    failReason: '',
    spreaderGoodsIds: spreaderGoods
      .filter((_, place) => place % 2 === 0)
      .slice(0, at ? 2 : 13)
      .map((one) => one.spreaderGoodsId),
  }))

export function makeOrders(world: World) {
  const now = new Date()
  // In January the month is -1, which `Date` turns into December of the year before. The days used
  // below exist in every month.
  const lastMonth = (day: number) => new Date(now.getFullYear(), now.getMonth() - 1, day, 10).getTime()
  const ago = (days: number) => Date.now() - days * DAY
  // `buyer` is a position in `INVITED`. Buyers 25 and 28 were invited by 3201 and 3202, so the
  // main promoter stands at the second level for their orders. 0.002 days are about 173 seconds,
  // which keeps the payment one minute later in the past.
  const orders: [buyer: number, goods: string, made: number, state: 0 | 20 | 30 | 40][] = [
    [2, '酥梨', lastMonth(6), 40],
    [25, '苗家柴火腊肉', lastMonth(14), 40],
    [0, '东海小黄鱼', lastMonth(21), 40],
    [1, '高山散养羊排', ago(5), 40],
    [3, '秋月梨', ago(1), 0],
    [28, '农家黑猪五花肉', ago(1), 30],
    [4, '手织羊毛围巾', ago(0.002), 20],
  ]
  for (const [buyer, name, made, state] of orders) {
    const { memberId, memberNickName: memberName, memberMobile: telMobile } = memberOf(world, invitedId(buyer))
    // Copies the first seeded address under the buyer's name and mobile, leaving the stored
    // address unchanged.
    const address = { ...world.addresses[0], memberId, memberName, telMobile }
    const order = newOrder(world, memberId, [[first(world, name), 2]], { createTime: timeText(made), address })
    world.orders.push(order)
    // Each order is paid first, even one with state 0, which is then refunded. The later steps add
    // up: 30 ships, 40 ships and receives.
    payOrder(world, order, '微信支付', made + MINUTE)
    if (!state) refundOrder(world, order, '买家申请退款')
    if (state >= 30) shipOrder(world, order, made + DAY / 2)
    if (state >= 40) receiveOrder(world, order, made + 3 * DAY)
  }
}
