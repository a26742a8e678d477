import { timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { takeCoupon } from '../coupon/coupons'
import type { Coupon } from '../coupon/records'
import { COIN } from './packets'
import type { RedPacket } from './records'

const DAY = 86_400_000

export function makeCoins(): RedPacket[] {
  const coin = (redPacketId: number, title: string, amount: number, daysLeft: number): RedPacket => ({
    redPacketId,
    memberId: OWNER,
    redPacketType: COIN,
    title,
    storeId: 0,
    productId: 0,
    amount,
    availableAmount: amount,
    validStartTime: timeText(Date.now() - 2 * DAY),
    validEndTime: timeText(Date.now() + daysLeft * DAY),
  })
  return [coin(711, '赶墟日墟币', 8.5, 5), coin(712, '助农专场墟币', 20, 30), coin(713, '年货节墟币', 100, 90)]
}

/** Red packets for each way to pay with them: cash of a shop, one piece of a product, and one that works like a coupon. */
export function givePackets(world: World) {
  const goods = world.goods.find((one) => one.goodsName.startsWith('手工桃酥'))!
  const valid = { validStartTime: timeText(Date.now() - DAY), validEndTime: timeText(Date.now() + 3 * DAY) }
  const packet = (redPacketId: number, redPacketType: 1 | 2, amount: number): RedPacket => ({
    redPacketId,
    memberId: OWNER,
    redPacketType,
    title: redPacketType === 1 ? '现金红包' : '商品红包',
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
