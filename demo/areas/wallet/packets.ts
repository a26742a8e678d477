import { cents, HOUR, timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'
import type { PacketFlow, RedPacket } from './records'

export const CASH = 1
export const GOODS = 2
export const COIN = 3
export const FLOW = { received: 1, used: 2, expired: 3 } as const

const WHOLE_DAY = { usageStartTime: '00:00', usageEndTime: '23:59' }

/** Returns the member's valid red packets and coins, sorted by their end. */
export function heldPackets(world: World, memberId: number) {
  const now = timeText()
  return world.redPackets
    .filter((one) => one.memberId === memberId && one.availableAmount > 0)
    .filter((one) => one.validStartTime <= now && now < one.validEndTime)
    .sort((a, b) => a.validEndTime.localeCompare(b.validEndTime))
}

export function isInWindow({ usageStartTime, usageEndTime }: RedPacket) {
  const now = timeText().slice(11, 16)
  return usageStartTime <= now && now <= usageEndTime
}

export const windowText = ({ usageStartTime: from, usageEndTime: to }: RedPacket) =>
  from === WHOLE_DAY.usageStartTime && to === WHOLE_DAY.usageEndTime ? '全天可用' : `每天 ${from}-${to}`

/** Returns the red packets and coins that the member can use at this time of day. */
export const usablePackets = (world: World, memberId: number) => heldPackets(world, memberId).filter(isInWindow)

export const coinsOf = (world: World, memberId: number) =>
  usablePackets(world, memberId).filter((one) => one.redPacketType === COIN)

export const worthOf = (packets: RedPacket[]) => packets.reduce((sum, one) => sum + cents(one.availableAmount), 0) / 100

/** Returns the value of the member's usable coins in yuan. */
export const coinTotal = (world: World, memberId: number) => worthOf(coinsOf(world, memberId))

/** Returns the red packets that the member has won by watching shops' videos (探店红包). */
export const visitPackets = (world: World, memberId: number) =>
  heldPackets(world, memberId).filter((one) => one.redPacketType !== COIN)

export type Grant = Pick<RedPacket, 'memberId' | 'redPacketType' | 'title' | 'amount'> & Partial<RedPacket>

export const newPacket = (world: World, grant: Grant, hours: number, at = Date.now()): RedPacket => ({
  redPacketId: grant.redPacketId ?? world.newId(),
  activityId: 0,
  storeId: 0,
  productId: 0,
  fairName: '',
  availableAmount: grant.amount,
  validStartTime: timeText(at),
  validEndTime: timeText(at + hours * HOUR),
  ...WHOLE_DAY,
  ...grant,
})

function addFlow(world: World, packet: RedPacket, flow: Pick<PacketFlow, 'flowType' | 'amount'> & Partial<PacketFlow>) {
  const { redPacketId } = packet
  addByTime(world.packetFlows, 'flowTime', { flowId: world.newId(), redPacketId, flowTime: timeText(), ...flow })
}

/** Gives a member a red packet or coin, valid for `hours`. */
export function grantPacket(world: World, grant: Grant, hours: number, at = Date.now()) {
  const packet = newPacket(world, grant, hours, at)
  world.redPackets.push(packet)
  addFlow(world, packet, { flowType: FLOW.received, amount: packet.amount, flowTime: timeText(at) })
  return packet
}

/** Uses a packet. A goods packet is empty afterwards, whatever its product costs. */
export function spendPacket(world: World, packet: RedPacket, amount: number) {
  packet.availableAmount = packet.redPacketType === GOODS ? 0 : (cents(packet.availableAmount) - cents(amount)) / 100
  addFlow(world, packet, { flowType: FLOW.used, amount })
}

export function returnPacket(world: World, packet: RedPacket, amount: number) {
  packet.availableAmount =
    packet.redPacketType === GOODS ? packet.amount : (cents(packet.availableAmount) + cents(amount)) / 100
  addFlow(world, packet, { flowType: FLOW.received, amount, statusText: '已退回' })
}

/** Returns the movements of a member's packets of one kind, newest first. Logs newly expired packets first. */
export function flowsOf(world: World, memberId: number, kind: number) {
  const own = world.redPackets.filter((one) => one.memberId === memberId && one.redPacketType === kind)
  for (const packet of own.filter((one) => one.availableAmount > 0 && one.validEndTime <= timeText())) {
    addFlow(world, packet, { flowType: FLOW.expired, amount: packet.availableAmount, flowTime: packet.validEndTime })
    packet.availableAmount = 0
  }
  return world.packetFlows.flatMap((flow) => {
    const packet = own.find((one) => one.redPacketId === flow.redPacketId)
    return packet ? [{ flow, packet }] : []
  })
}
