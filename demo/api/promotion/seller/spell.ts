/*
 * Answers the seller's requests about group buying: the activities of promotionType 102, called
 * pins here, and the teams of buyers formed inside them. Adding, updating and the state changes of
 * a pin go through the desk from deskOf, with read turning the submitted fields into a Pin. Teams
 * live in the teams array of their pin, so the team requests first flatten all the shop's pins
 * into pin and team pairs with teamsOf, then pick or format from those pairs.
 */
import type * as calls from '@/api/promotion/seller/spell'
import { memberOf } from '../../../areas/account/find'
import { goodsOf } from '../../../areas/goods/find'
import { applyOrderDeadlines } from '../../../areas/order/orders'
import { stateText } from '../../../areas/order/views'
import type { Pin, Team } from '../../../areas/promotion/records'
import { goodsListOf, readSkus, teamPriceOf } from '../../../areas/seller/promotions/goods'
import {
  deskOf,
  draftOf,
  labelNameOf,
  labelsOf,
  listOf,
  must,
  offeredLabel,
  planRow,
  plansOf,
  wholeOf,
} from '../../../areas/seller/promotions/plans'
import { paged, refuse, sameId, say, whole, type Answers, type Call } from '../../../core'

const TEAM_STATES = { 1: '拼团中', 2: '拼团成功', 3: '拼团失败' }

function read(call: Call): Pin {
  const { world, data } = call
  const skus = readSkus(call, listOf(data.goodsList))
  const prices = skus.prices('spellPrice', '拼团价')
  // An empty object means that the leader gets no special price; the detail answer derives its
  // leaderIsPromotion flag from exactly this.
  const leaderPrices = data.leaderIsPromotion === '1' ? skus.prices('leaderPrice', '团长优惠价') : {}
  // This pass only checks, and its result is dropped. Where teamPriceOf already gives a price for
  // the SKU, the submitted one must equal it: with 20 given, 18 is refused. Where it gives none,
  // the comparison falls back to the submitted price itself and holds. A missing leader price
  // counts as 0 and passes too.
  skus.each((_, product, goods) => {
    const price = prices[product.productId]
    must((teamPriceOf(goods, product) ?? price) === price, `“${goods.goodsName}”的拼团价不能修改`)
    must((leaderPrices[product.productId] ?? 0) <= price, '团长优惠价不能高于拼团价格')
  })
  const requiredNum = wholeOf(data.requiredNum, 2, '参团人数')
  must(requiredNum <= 100, '参团人数最多100人')
  const cycle = wholeOf(data.cycle, 1, '拼团有效期')
  must(cycle <= 720, '拼团有效期最多720小时')
  return {
    ...draftOf(world, data.spellName, data),
    ...skus.named,
    ...{ prices, leaderPrices, requiredNum, cycle },
    promotionType: 102,
    labelId: offeredLabel(world, 102, data.spellLabelId),
    stocks: skus.stocks('spellStock', '拼团库存'),
    buyLimit: wholeOf(data.buyLimit || 0, 0, '限购数量'),
    isSimulateGroup: data.isSimulateGroup === '1',
    teams: [],
  }
}

const desk = deskOf(102, 'spellId', read)
const rowOf = (pin: Pin) => ({ ...planRow(pin), spellId: pin.promotionId, spellName: pin.promotionName })
const onOff = (on: boolean) => (on ? '开启' : '关闭')

/** Returns the pin groups (拼团) of the shop, newest first. */
function teamsOf(call: Call) {
  // Has to run before the teams are collected, so that whatever the deadlines change is already
  // visible in the answer.
  applyOrderDeadlines(call.world)
  return plansOf(call, 102)
    .flatMap((pin) => pin.teams.map((team) => ({ pin, team })))
    .sort((a, b) => b.team.spellTeamId - a.team.spellTeamId)
}
const askedTeam = (call: Call) => teamsOf(call).find(({ team }) => sameId(team.spellTeamId, call.data.spellTeamId))

/**
 * Builds the row from paid orders alone, so a member who has not paid appears neither in
 * memberList nor in paidGoodsNum. Only the first order listed can be marked as the leader's, and
 * only if it belongs to the first id in team.memberIds; a later order by the same member is not
 * marked.
 */
function teamRow({ world }: Call, { pin, team }: { pin: Pin; team: Team }) {
  const { spellTeamId, state } = team
  const orders = world.orders.filter((order) => order.spellTeamId === spellTeamId && order.payTime)
  // The goods are taken from the first paid order, and from the pin itself while nobody has paid.
  const goods = goodsOf(world, orders[0]?.lines[0].goodsId ?? pin.goodsId)!
  return {
    spellTeamId,
    spellName: pin.promotionName,
    state,
    stateValue: TEAM_STATES[state],
    goodsName: goods.goodsName,
    goodsImage: goods.mainImage,
    paidGoodsNum: orders.reduce((sum, { lines }) => sum + lines[0].productNum, 0),
    memberList: orders.map((order, at) => ({
      memberAvatar: memberOf(world, order.memberId).memberAvatar,
      memberName: memberOf(world, order.memberId).memberNickName,
      isLeader: !at && order.memberId === team.memberIds[0],
      orderStateValue: stateText(world, order),
      spellPrice: order.lines[0].productShowPrice,
      orderAmount: order.actualPayment,
      orderSn: order.orderSn,
    })),
  }
}

export default {
  'GET v3/promotion/seller/mobile/spell/list': (call) => desk.list(call, call.data.spellName, rowOf),
  'GET v3/promotion/seller/mobile/spell/detail': (call) => {
    const pin = desk.one(call)
    const { requiredNum, cycle, buyLimit, labelId = 0 } = pin
    const hasLeaderPrice = Object.keys(pin.leaderPrices).length > 0
    return {
      ...rowOf(pin),
      ...{ requiredNum, cycle, buyLimit },
      spellLabelId: labelId,
      spellLabelName: labelNameOf(call.world, labelId),
      isSimulateGroup: Number(pin.isSimulateGroup),
      isSimulateGroupValue: onOff(pin.isSimulateGroup),
      leaderIsPromotion: Number(hasLeaderPrice),
      leaderIsPromotionValue: onOff(hasLeaderPrice),
      goodsList: goodsListOf(call.world, pin, ({ productId, productStock }) => ({
        spellStock: pin.stocks?.[productId] ?? productStock,
        spellPrice: pin.prices[productId],
        leaderPrice: pin.leaderPrices[productId] ?? 0,
      })),
    }
  },
  'GET v3/promotion/seller/mobile/spell/labelList': (call) =>
    whole(
      call,
      labelsOf(call.world, 102).map(({ labelId, labelName }) => ({ spellLabelId: labelId, spellLabelName: labelName })),
    ),
  'POST v3/promotion/seller/mobile/spell/add': desk.add,
  'POST v3/promotion/seller/mobile/spell/update': desk.update,
  'POST v3/promotion//seller/mobile/spell/publish': desk.publish,
  'POST v3/promotion//seller/mobile/spell/del': desk.del,
  'POST v3/promotion//seller/mobile/spell/invalid': desk.invalid,
  'POST v3/promotion//seller/mobile/spell/simulateGroup': (call) => {
    // Only a team in state 1 can be completed by hand, and only if its pin was saved with
    // isSimulateGroup on. For a team in state 2 the refusal reads “该团已拼团成功”.
    const { pin, team } = askedTeam(call) ?? refuse(255, '拼团不存在')
    must(team.state === 1, `该团已${TEAM_STATES[team.state]}`)
    must(pin.isSimulateGroup, '该活动未开启模拟成团')
    // teamsOf pairs up the team objects themselves rather than copies, so this assignment changes
    // the team held by the pin.
    team.state = 2
    return say('模拟成团成功')
  },
  'GET v3/promotion/seller/mobile/spell/order/listSpellTeam': (call) =>
    paged(
      call,
      teamsOf(call).map((one) => teamRow(call, one)),
    ),
  'GET v3/promotion/seller/mobile/spell/order/spellList': (call) => {
    // An unknown team id gives an empty list here, whereas simulateGroup refuses it.
    const found = askedTeam(call)
    return { list: found ? [teamRow(call, found)] : [] }
  },
} satisfies Answers<typeof calls>
