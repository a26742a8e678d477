/*
 * Serves the member's red packets by shop, the packets of one shop, the check of their usage time
 * and the flow of amounts. The first three start from `held`, which needs a login, and split
 * packets by `CASH` and `GOODS`. Cash packets stay single rows, while goods packets are combined
 * by activity and product. Shop fields come from `shopOf`, which refuses if the shop does not
 * exist.
 */
import type * as calls from '@/api/promotion/front/adRedPacket'
import { productOf, storeOf } from '../../../areas/goods/find'
import { secondsUntil } from '../../../areas/goods/goods'
import { CASH, flowsOf, GOODS, isInWindow, visitPackets, windowText, worthOf } from '../../../areas/wallet/packets'
import type { RedPacket } from '../../../areas/wallet/records'
import { paged, refuse, sameId, type Answers, type Call } from '../../../core'
import type { World } from '../../../world'

const held = ({ world, member }: Call) => visitPackets(world, member().memberId)
const ofKind = (packets: RedPacket[], kind: number) => packets.filter((one) => one.redPacketType === kind)

/**
 * Groups packets in the order in which each key first appears: keys A, B, A give [[A, A], [B]].
 * Keys are compared by `===`, so a key of two parts must be joined into a string; a new object for
 * each packet would never match.
 */
function grouped(packets: RedPacket[], keyOf: (packet: RedPacket) => unknown) {
  return [...new Set(packets.map(keyOf))].map((key) => packets.filter((one) => keyOf(one) === key))
}

function shopOf(world: World, id: unknown) {
  const { storeId, storeName, storeLogo } = storeOf(world, id) ?? refuse(255, '网店不存在')
  return { storeId, storeName, storeLogo }
}

/**
 * The fields after the spread replace those of the packet: `amount` becomes the available amount
 * and the dates lose their time. `remainSeconds` still uses the full end time of the packet.
 */
const packetRow = (packet: RedPacket) => ({
  ...packet,
  amount: packet.availableAmount,
  usageTimeText: windowText(packet),
  validStartTime: packet.validStartTime.slice(0, 10),
  validEndTime: packet.validEndTime.slice(0, 10),
  remainSeconds: secondsUntil(packet.validEndTime),
})

/** Combines the packets for one product from one activity into one row. */
function goodsRow(world: World, pieces: RedPacket[]) {
  // `pieces` must hold at least one packet, since the first one supplies the product, the dates
  // and `unitAmount`. The later `amount` replaces the one from `packetRow` with the worth of all
  // pieces. Three pieces give one row with `productQuantity` 3.
  const { goods, product } = productOf(world, pieces[0].productId) ?? refuse(255, '商品不存在')
  return {
    ...packetRow(pieces[0]),
    ...shopOf(world, goods.storeId),
    amount: worthOf(pieces),
    unitAmount: pieces[0].amount,
    currentSpecNum: pieces.length,
    productQuantity: pieces.length,
    goodsId: goods.goodsId,
    goodsName: goods.goodsName,
    productImage: product.productImage,
    specValues: product.specValues,
  }
}

export default {
  'GET v3/promotion/front/adRedPacket/storeSummary': (call) => {
    const rows = grouped(held(call), (one) => one.storeId).map((packets) => ({
      ...shopOf(call.world, packets[0].storeId),
      cashAmount: worthOf(ofKind(packets, CASH)),
      productAmount: worthOf(ofKind(packets, GOODS)),
    }))
    return paged(call, rows)
  },
  'GET v3/promotion/front/adRedPacket/list': (call) => {
    const { world, data } = call
    const own = held(call).filter((one) => sameId(one.storeId, data.storeId))
    const cash = ofKind(own, CASH).map((one) => ({ ...packetRow(one), applicableProductDesc: '本店全部商品' }))
    const goods = grouped(ofKind(own, GOODS), (one) => `${one.activityId} ${one.productId}`).map((pieces) =>
      goodsRow(world, pieces),
    )
    // Both counts cover all packets of the shop, whichever kind is asked for. Only the list of the
    // asked kind is paged and returned, with cash as the default.
    return {
      ...shopOf(world, data.storeId),
      cashCount: cash.length,
      productCount: goods.length,
      ...(sameId(data.redPacketType, GOODS)
        ? { productList: paged(call, goods).list }
        : { cashDetails: paged(call, cash).list }),
    }
  },
  'GET v3/promotion/front/adRedPacket/checkUsageTime': (call) => {
    const packets = held(call).filter((one) => sameId(one.activityId, call.data.activityId))
    if (!packets.length) refuse(255, '红包已使用或已过期')
    // Separates two cases: no packet from the activity is refused, while packets outside their
    // time window return `canUse` false. One packet inside its window is enough for true.
    return { canUse: packets.some(isInWindow) }
  },
  'GET v3/promotion/front/adRedPacket/flow': (call) => {
    const { world, data } = call
    const rows = flowsOf(world, call.member().memberId, sameId(data.redPacketType, GOODS) ? GOODS : CASH)
      .filter(({ packet }) => !data.storeId || sameId(packet.storeId, data.storeId))
      .map(({ flow, packet }) => ({
        ...flow,
        ...shopOf(world, packet.storeId),
        redPacketName: packet.title,
        quantity: 1,
      }))
    return paged(call, rows)
  },
} satisfies Answers<typeof calls>
