/*
 * Fills the world with red packets and coins in many conditions: fresh, nearly over, expired, used
 * up, or outside their daily hours. makePackets builds them first, and makePacketFlows then
 * derives the matching movements from the stored list. givePackets is separate: it adds more
 * packets and a coupon to a finished world.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { takeCoupon } from '../coupon/coupons'
import type { Coupon } from '../coupon/records'
import { CASH, COIN, FLOW, GOODS, grantPacket, newPacket, type Grant } from './packets'
import type { PacketFlow } from './records'

const COINS_ONLY = 1002

/**
 * Matches the start of the name and asserts a result, so renaming seeded goods makes the callers
 * fail while destructuring.
 */
const goodsNamed = (world: World, name: string) => world.goods.find((one) => one.goodsName.startsWith(name))!

export function makePackets(world: World) {
  // The packet starts hoursAgo in the past and lasts for the sum of both numbers. A negative
  // hoursLeft makes it already over: 240 and -168 give 72 hours of validity that ended 168 hours
  // ago.
  const held = (grant: Grant, hoursAgo: number, hoursLeft: number) =>
    newPacket(world, grant, hoursAgo + hoursLeft, Date.now() - hoursAgo * HOUR)
  const coin = (redPacketId: number, title: string, amount: number, more: Partial<Grant> = {}): Grant => ({
    redPacketId,
    memberId: OWNER,
    redPacketType: COIN,
    title,
    amount,
    fairName: '古市赶墟日',
    ...more,
  })
  // The amount defaults to the price of the goods' first product. Since more is spread last, a
  // caller can replace any field, as the cash packets do with their amount.
  function won(activityId: number, kind: 1 | 2, name: string, more: Partial<Grant> = {}): Grant {
    const { storeId, products } = goodsNamed(world, name)
    const [{ productId, productPrice }] = products
    const prize = kind === GOODS ? { title: `${name}红包`, productId } : { title: '探店现金红包' }
    return { memberId: OWNER, activityId, redPacketType: kind, storeId, amount: productPrice, ...prize, ...more }
  }
  // Picks a daily window on the other half of the day, so packet 732 is held but not usable at the
  // time of seeding.
  const isMorning = new Date().getHours() < 12
  const otherHours = isMorning
    ? { usageStartTime: '17:00', usageEndTime: '20:00' }
    : { usageStartTime: '06:00', usageEndTime: '09:00' }

  // Coin 714 runs out a quarter of an hour after seeding. Coin 715 and packet 736 ended with money
  // left, so flowsOf logs their expiry when it first reads them. Those with availableAmount 0
  // count as used.
  return [
    held(coin(711, '赶墟日墟币', 8.5), 48, 120),
    held(coin(712, '助农专场墟币', 20, { fairName: '助农专场' }), 72, 720),
    held(coin(713, '年货节墟币', 100, { fairName: '年货节' }), 96, 2160),
    held(coin(714, '早市墟币', 0.5), 5.75, 0.25),
    held(coin(715, '秋收节墟币', 3, { fairName: '秋收节' }), 240, -168),
    held(coin(716, '新客墟币', 6, { availableAmount: 0 }), 360, -120),
    held(coin(717, '赶墟日墟币', 12, { memberId: COINS_ONLY }), 20, 148),
    held(won(731, CASH, '洛川红富士', { amount: 6.6 }), 26, 142),
    held(won(732, CASH, '洛川红富士', { amount: 3, title: '赶集时段红包', ...otherHours }), 30, 210),
    held(won(733, GOODS, '丑苹果'), 8, 64),
    held(won(733, GOODS, '丑苹果'), 8, 64),
    held(won(734, CASH, '散养土鸡蛋', { amount: 2.8 }), 50, 46),
    held(won(735, CASH, '散养土鸡蛋', { amount: 5, availableAmount: 0 }), 200, -32),
    held(won(736, GOODS, '带壳花生'), 300, -228),
  ]
}

/** Seeds the movements of packets: each was received, and the empty ones were used later. */
export function makePacketFlows(world: World) {
  // An empty packet gets a second movement for its full amount, 19 hours after it was received.
  // Expired packets get no such row here.
  const flows = world.redPackets.flatMap(({ redPacketId, amount, availableAmount, validStartTime }) => {
    const flow = (flowType: PacketFlow['flowType'], hours: number): PacketFlow => {
      const flowTime = timeText(new Date(validStartTime).getTime() + hours * HOUR)
      return { flowId: world.newId(), redPacketId, flowType, amount, flowTime }
    }
    return [flow(FLOW.received, 0), ...(availableAmount ? [] : [flow(FLOW.used, 19)])]
  })
  // The rows were made packet by packet, while the world's list has to be newest first.
  return flows.sort((a, b) => b.flowTime.localeCompare(a.flowTime))
}

/** Gives the demonstration member red packets of every kind: cash, single products, and a coupon (`isVisit`). */
export function givePackets(world: World) {
  const { storeId, defaultProductId: productId } = goodsNamed(world, '手工桃酥')
  function give(redPacketId: number, redPacketType: 1 | 2, amount: number) {
    const title = redPacketType === CASH ? '现金红包' : '商品红包'
    // Packets of one kind share an activity: 741 for cash and 742 for goods.
    const activityId = 740 + redPacketType
    const grant = { redPacketId, memberId: OWNER, activityId, redPacketType, title, storeId, productId, amount }
    // Backdated by a day, so 72 of the 96 hours remain.
    grantPacket(world, grant, 96, Date.now() - 24 * HOUR)
  }
  give(701, CASH, 5)
  give(702, CASH, 8.8)
  give(703, GOODS, 19.9)
  give(704, GOODS, 19.9)
  // The first coupon serves as a template for the fields not set here. The copy needs its own id
  // to be told apart from it.
  const visit: Coupon = {
    ...world.coupons[0],
    couponId: world.newId(),
    storeId,
    couponName: '探店红包',
    publishValue: 6.6,
    limitQuota: 0,
    isVisit: true,
  }
  world.coupons.push(visit)
  takeCoupon(world, visit, world.members[0])
}
