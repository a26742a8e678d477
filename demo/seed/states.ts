import { timeText } from '../core'
import { takeCoupon } from '../rules/coupons'
import type { Coupon, RedPacket, World } from '../world'
import { bought, first, makeOrders, order, OWNER } from './orders'

const HOUR = 3_600_000
const DAY = 24 * HOUR
/** Access token that the state "signed-in" knows. */
export const TOKEN = 'demo-member'

const cart = (world: World, name: string, buyNum = 1, cartType = 1) => {
  const productId = first(world, name)
  const goods = world.goods.find((one) => one.products.some((product) => product.productId === productId))!
  const { goodsId, storeId } = goods
  const ids = { cartId: world.newId(), memberId: OWNER, goodsId, productId, storeId, unionStoreId: 0 }
  world.carts.push({ ...ids, cartType, buyNum, isChecked: 1, promotionId: 0, promotionType: 0 })
}

/** What a member who has been here for a while has: orders, some coupons, a history. */
function livedIn(world: World) {
  const owner = world.members[0]
  makeOrders(world)
  const held = ['新人见面礼', '赶墟日满减', '果园老客券', '买菜券', '点心券']
  for (const coupon of world.coupons.filter((one) => held.includes(one.couponName))) takeCoupon(world, coupon, owner)
  const invoice = { memberId: OWNER, invoiceType: 1, taxCode: '', receiverEmail: owner.memberEmail, isDefault: 0 }
  world.invoices.push(
    { ...invoice, invoiceId: 401, titleType: 1, invoiceTitle: '陈秋月', isDefault: 1 },
    { ...invoice, invoiceId: 402, titleType: 2, invoiceTitle: '西坑村经济合作社', taxCode: 'N2331124MF0123456X' },
    {
      ...invoice,
      invoiceId: 403,
      titleType: 2,
      invoiceTitle: '松阳秋月民宿有限公司',
      taxCode: '91331124MA2E1A2B3C',
      invoiceType: 2,
    },
  )
  owner.lookLogs = ['糖炒板栗仁', '山野土蜂蜜', '福鼎老白茶饼', '手工桃酥'].map((name, at) => ({
    productId: first(world, name),
    createTime: timeText(Date.now() - at * 17 * HOUR),
  }))
}

/** Red packets for each way to pay with them: cash of a shop, one piece of a product, and one that works like a coupon. */
function packets(world: World) {
  const goods = world.goods.find((one) => one.goodsName.startsWith('手工桃酥'))!
  const valid = { validStartTime: timeText(Date.now() - DAY), validEndTime: timeText(Date.now() + 3 * DAY) }
  const packet = (redPacketId: number, redPacketType: 1 | 2, amount: number): RedPacket => ({
    redPacketId,
    memberId: OWNER,
    redPacketType,
    storeId: goods.storeId,
    productId: goods.defaultProductId,
    amount,
    availableAmount: amount,
    ...valid,
  })
  world.redPackets.push(packet(701, 1, 5), packet(702, 1, 8.8), packet(703, 2, 19.9), packet(704, 2, 19.9))
  const visit: Coupon = {
    ...world.coupons[0],
    couponId: world.newId(),
    storeId: goods.storeId,
    couponName: '探店红包',
    publishValue: 6.6,
    limitQuota: 0,
    isVisit: true,
  }
  world.coupons.push(visit)
  takeCoupon(world, visit, world.members[0])
}

/** States that `demo-state` names, joined by ",". */
const states: Record<string, (world: World) => void> = {
  'signed-in': ({ members }) => void members[0].tokens.push(TOKEN),
  'no-orders': (world) => void (world.orders = []),
  'two-orders-to-pay': (world) => {
    world.orders = []
    world.payments = []
    order(world, ['连城红心红薯', '手工桃酥'], 1, 10)
    order(world, ['井盐'], 3, 10)
  },
  /** Goods of four shops: one line over its stock, one sold out, one taken off sale. */
  'full-cart': (world) => {
    for (const name of ['沙瓤西红柿', '高山小白菜', '洛川红富士苹果', '手工桃酥', '老式洗衣皂']) cart(world, name, 2)
    cart(world, '井盐', 99_999)
    cart(world, '生蚝')
    cart(world, '铁皮水桶')
    cart(world, '高山云雾绿茶', 1, 2)
  },
  /** For measuring. */
  'cart-of-200': (world) => {
    const all = world.goods
      .filter((goods) => goods.state === 3 && goods.isVirtualGoods === 1)
      .flatMap((goods) => goods.products)
    for (const { productId, goodsId } of all.slice(0, 200)) {
      const { storeId } = world.goods.find((goods) => goods.goodsId === goodsId)!
      const ids = { cartId: world.newId(), memberId: OWNER, goodsId, productId, storeId, unionStoreId: 0 }
      world.carts.push({ ...ids, cartType: 1, buyNum: 1, isChecked: 0, promotionId: 0, promotionType: 0 })
    }
  },
  /** For measuring: the home tab has 60 blocks with 400 pictures. */
  'long-home': ({ settings }) => void (settings.home_topic = '99'),
  /** A presale whose deposit is paid and whose balance is due now. */
  'balance-due': (world) => {
    const { promotionId } = bought(world, '大樱桃', 1)
    const activity = world.activities.find((one) => one.promotionId === promotionId)
    if (activity?.promotionType === 103) activity.remainStartTime = timeText()
  },
  'red-packets': packets,
  'no-coupons': (world) => void (world.memberCoupons = []),
  'all-payments': ({ settings }) => void (settings.pay_methods = 'wx,alipay,balance,unionpay,paypal'),
  /** Orders are paid through the bank's custody: other methods, other cashier. */
  'bank-custody': ({ settings }) => void (settings.pay_channel_type = '1'),
  /** Small balance payments need no password. */
  'free-pay': ({ members }) => void (members[0].freePayAmount = 100),
  'no-pay-password': ({ members }) => void (members[0].payPwd = ''),
  'no-mobile': ({ members }) => void (members[0].memberMobile = ''),
  'no-addresses': (world) => void (world.addresses = []),
  'no-money': ({ members }) => void (members[0].balance = 0),
  'classic-categories': ({ settings }) => void (settings.category_switch = '1'),
}

export function applyStates(world: World, names: string) {
  livedIn(world)
  for (const name of names.split(',').filter(Boolean)) {
    if (!Object.hasOwn(states, name))
      throw new Error(`unknown starting state "${name}"; there are ${Object.keys(states).join(', ')}`)
    states[name](world)
  }
}
