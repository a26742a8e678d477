import { cents, timeText } from '../../core'
import type { World } from '../../world'

export const COIN = 3

/** The member's packets and coins that can pay now, soonest to end first. */
export function usablePackets(world: World, memberId: number) {
  const now = timeText()
  return world.redPackets
    .filter((one) => one.memberId === memberId && one.availableAmount > 0)
    .filter((one) => one.validStartTime <= now && now < one.validEndTime)
    .sort((a, b) => a.validEndTime.localeCompare(b.validEndTime))
}

export const coinsOf = (world: World, memberId: number) =>
  usablePackets(world, memberId).filter((one) => one.redPacketType === COIN)

/** What the member's coins are worth together, in yuan. */
export const coinTotal = (world: World, memberId: number) =>
  coinsOf(world, memberId).reduce((sum, coin) => sum + cents(coin.availableAmount), 0) / 100
