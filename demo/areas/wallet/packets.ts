import { cents, HOUR, timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'
import type { PacketFlow, RedPacket } from './records'

export const CASH = 1
export const GOODS = 2
export const COIN = 3
export const FLOW = { received: 1, used: 2, expired: 3 } as const

const WHOLE_DAY = { usageStartTime: '00:00', usageEndTime: '23:59' }

/** What the member holds, soonest to end first. */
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

/** The member's packets and coins that can pay now. */
export const usablePackets = (world: World, memberId: number) => heldPackets(world, memberId).filter(isInWindow)

export const coinsOf = (world: World, memberId: number) =>
  usablePackets(world, memberId).filter((one) => one.redPacketType === COIN)

export const worthOf = (packets: RedPacket[]) => packets.reduce((sum, one) => sum + cents(one.availableAmount), 0) / 100

/** What the member's coins are worth together, in yuan. */
export const coinTotal = (world: World, memberId: number) => worthOf(coinsOf(world, memberId))

/** What the member has won on visits to shops. */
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

/** The one way to give a member a coin or a red packet, valid for some hours. A goods packet is one piece. */
export function grantPacket(world: World, grant: Grant, hours: number, at = Date.now()) {
  const packet = newPacket(world, grant, hours, at)
  world.redPackets.push(packet)
  addFlow(world, packet, { flowType: FLOW.received, amount: packet.amount, flowTime: timeText(at) })
  return packet
}

/** A goods packet is used up by its piece, whatever that costs. */
export function spendPacket(world: World, packet: RedPacket, amount: number) {
  packet.availableAmount = packet.redPacketType === GOODS ? 0 : (cents(packet.availableAmount) - cents(amount)) / 100
  addFlow(world, packet, { flowType: FLOW.used, amount })
}

export function returnPacket(world: World, packet: RedPacket, amount: number) {
  packet.availableAmount =
    packet.redPacketType === GOODS ? packet.amount : (cents(packet.availableAmount) + cents(amount)) / 100
  addFlow(world, packet, { flowType: FLOW.received, amount, statusText: '已退回' })
}

/** The movements of the member's packets of one kind, newest first. What has run out meanwhile is written off first. */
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
