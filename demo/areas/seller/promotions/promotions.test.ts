// @vitest-environment node
import { expect, test } from 'vitest'
import { Refusal, Said, type Call, type Fields } from '../../../core'
import { hooks, makeWorld } from '../../../market'
import { routes } from '../../../routes'
import { goodsOf, storeOf } from '../../goods/find'
import { payOrder } from '../../order/orders'
import { inHours, labelIdOf } from '../../promotion/platform'
import type { LadderGroup } from '../../promotion/records'
import { SHOP } from '../home/seed'
import { seededId } from './seed'

/** All calls return the `data` of the response, or the message of the refusal. */
function market() {
  // Called once in each test, so the tests do not see each other's changes.
  const world = makeWorld('no-coupons')
  const [member] = world.members
  const run = (handler: (call: Call) => unknown, data: object): Fields[string] => {
    // The same member answers as buyer and as guest, and one shop as seller, so buyers' and
    // sellers' handlers can be mixed without a login.
    const who = { member: () => member, guest: () => member, seller: () => storeOf(world, SHOP) }
    try {
      const result = handler({ world, data, ...who, knobs: {}, headers: {} } as unknown as Call)
      return result instanceof Said ? result.data : result
    } catch (error) {
      // Only refusals become return values. Any other error is thrown on and fails the test.
      if (error instanceof Refusal) return error.msg
      throw error
    }
  }
  // Callers give no method: a GET route is preferred, then POST. A path that has neither fails the
  // test, as there is no handler to call.
  const ask = (path: string, data = {}) => run(routes.get(`GET v3/${path}`) ?? routes.get(`POST v3/${path}`)!, data)
  // Takes the first two products of the goods, in their stored order.
  const [small, large] = world.goods.find(({ goodsName }) => goodsName.startsWith('青梅酒'))!.products
  const wish = (productId: number, number: number) => ({ productId, number, addressId: 201, isAutoCheckCoupon: 1 })
  return {
    ...{ world, ask, small, large },
    seller: (path: string, data = {}) => ask(`promotion/seller/mobile/${path}`, data),
    hook: (name: string, data = {}) => run(hooks.get(name)!.run, data),
    confirm: (productId: number, number = 1) => ask('business/front/orderOperate/confirm', wish(productId, number)),
    submit: (productId: number, number = 1) => ask('business/front/orderOperate/submit', wish(productId, number)),
  }
}
/**
 * The period began an hour ago, so an activity runs as soon as it is published.
 */
const now = () => ({ startTime: inHours(-1), endTime: inHours(5) })

test('buyers get a presale while it is published and valid, only for the products that take part', () => {
  const { world, seller, confirm, submit, small, large } = market()
  const add = (firstExpand: number) =>
    seller('preSell/add', {
      ...{ ...now(), presellName: '酒', presellLabelId: labelIdOf(103), type: 1, buyLimit: '' },
      ...{ remainStartTime: inHours(6), remainEndTime: inHours(9), deliverTime: inHours(10) },
      goodsList: JSON.stringify([
        { productId: large.productId, presellPrice: 90, firstMoney: 7, firstExpand, presellStock: 2 },
      ]),
    })
  // The expanded deposit of 91 exceeds the price of 90.
  expect(add(91)).toBe('定金膨胀不能大于预售价格')
  add(12)
  // The refused attempt stored nothing, and new activities go to the end, so the last one is the
  // draft just added.
  const presellId = world.activities.at(-1)!.promotionId
  expect(confirm(large.productId).presellInfo).toBeUndefined()
  seller('preSell/publish', { presellId })
  // The balance deducts what the deposit is worth, not what was paid: 90 - 12 = 78, although the
  // buyer pays 7.
  expect(confirm(large.productId).presellInfo).toMatchObject({ firstMoney: '7.00', secondMoney: '78.00' })
  expect(confirm(small.productId).presellInfo).toBeUndefined()
  // Three pieces exceed the presale's own stock of 2.
  expect(submit(large.productId, 3)).toMatch('库存不足')
  // The same goods in the same period would now have two activities.
  expect(add(12)).toMatch('重叠')
  expect(seller('preSell/del', { presellId })).toBe('进行中的活动不能删除')
  seller('preSell/invalid', { presellId })
  // A presale reports invalid as 4, where most of the shared phases would give 5.
  expect(seller('preSell/detail', { presellId })).toMatchObject({ state: 4, stateValue: '已失效' })
  expect(confirm(large.productId).presellInfo).toBeUndefined()
})

test('a new buyer in a ladder group lowers the balance of earlier buyers', () => {
  const { world, submit } = market()
  const group = world.activities.find(({ promotionId }) => promotionId === seededId('ladder', 'running')) as LadderGroup
  // Starts the count afresh, so the seeded buyers have no effect on the price.
  group.joinedNum = 0
  const [{ productId, productPrice }] = goodsOf(world, group.goodsId)!.products
  const join = () => {
    submit(productId)
    // The order just submitted is the last one, and paying it makes the buyer count.
    payOrder(world, world.orders.at(-1)!, '余额支付')
    return world.orders.at(-1)!
  }
  const first = join()
  // A function, because the second purchase changes the first order and the amount has to be read
  // again. Postage is taken off, as it is part of the payment.
  const balance = () => first.actualPayment - first.expressFee
  // A single buyer reaches no step of the ladder, so the full price applies, less the deposit.
  expect(balance()).toBe(productPrice - group.advanceDeposit)
  join()
  // With the second buyer the first step applies, also to the order made before.
  expect(balance()).toBe(group.ladders[productId][0] - group.advanceDeposit)
})

test('a seckill price applies from the approval of the goods to the end of the stage', () => {
  const { world, seller, hook, confirm, small } = market()
  const [{ seckillId, stages }] = world.seckills
  const productInfoList = [{ productId: small.productId, seckillPrice: '9.90', seckillStock: 5, upperLimit: 0 }]
  const join = () =>
    seller('seckill/joinSeckill', {
      seckillId,
      stageId: stages[0].stageId,
      labelId: labelIdOf(104),
      goodsInfoList: [{ productInfoList }],
    })
  const price = () => confirm(small.productId).storeGroupList[0].goodsAmount
  join()
  // The first entry has not been approved yet, but it already blocks a second one.
  expect(join()).toMatch('已参加本场秒杀')
  // Goods that wait for approval still sell at the normal price.
  expect(price()).toBe('58.00')
  // No goods id is sent, so all waiting entries are approved. The hook is run directly, and a
  // missing `pass` counts as approval.
  hook('seckill-audit')
  expect(price()).toBe('9.90')
  // A missing `to` means the end. The stage's id also matches the goods that joined it, so both
  // end now.
  hook('activity-time', { id: stages[0].stageId })
  expect(price()).toBe('58.00')
})

test('a discount by pieces uses the highest level reached, and adds its gift to the order', () => {
  const { world, seller, confirm, submit, small } = market()
  // Stops the other two kinds of full discount, so that only the one by pieces is left to measure.
  for (const [family, type] of [
    ['fullAsm', 201],
    ['fullAld', 203],
  ] as const)
    seller(`${family}/invalid`, { fullId: seededId(type, 'running') })
  // 20 pieces at 58.00 make 1160, so 58.00 is 5% off. The 50 pieces below make 2900, of which 348
  // is 12%.
  expect(confirm(small.productId, 20).totalDiscount).toBe('58.00')
  submit(small.productId, 50)
  // The gift is a line of its own after the goods, with nothing paid for it.
  expect(world.orders.at(-1)).toMatchObject({
    fullDiscountAmount: 348,
    lines: [{ isGift: 0 }, { isGift: 1, paidAmount: 0 }],
  })
})

test('a coupon can only be claimed in its period, respects its maximum, and is unusable once invalid', () => {
  const { ask, seller, confirm } = market()
  const claim = (couponId: number) => ask('promotion/front/coupon/receiveCoupon', { couponId })
  const couponId = seededId('coupon', 'running')
  // Asks for a new confirmation each time, so a change to the coupon shows in the next result.
  const couponsOff = () =>
    confirm(280601, 4).storeGroupList[0].availableCouponList.map(({ discount }: Fields) => discount)
  expect(claim(seededId('coupon', 'draft'))).toBe('不在领取时间内')
  expect(claim(seededId('coupon', 'waiting'))).toMatch('不能领取')
  claim(couponId)
  // Compares the whole list, so an additional coupon on offer would fail the test as well.
  expect(couponsOff()).toEqual(['20.00'])
  // The member has claimed the coupon already; making it invalid must reach that claim too.
  seller('coupon/invalid', { couponId })
  expect(couponsOff()).toEqual([])
})

// Each row holds the title, the action, and the states expected of the team and of its orders. An
// action is either a hook or a seller's route.
test.each([
  ['counts as complete when its time ends', 'activity-time', '拼团成功', '待发货'],
  ['is refunded when the seller stops its activity', 'spell/invalid', '拼团失败', '已取消'],
])('an incomplete pin group %s', (_, action, stateValue, orderStateValue) => {
  const { seller, hook } = market()
  // Read again after the action. The list's first team is the one that is still incomplete.
  const newest = () => seller('spell/order/listSpellTeam').list[0]
  // The hook ends one team by its own id, while the route stops the whole activity and thereby
  // fails its forming teams.
  if (action === 'activity-time') hook(action, { id: newest().spellTeamId })
  else seller(action, { spellId: seededId('pin', 'running') })
  // The array must match in length, so the team has exactly two members, and the orders of both
  // must have changed.
  expect(newest()).toMatchObject({ stateValue, memberList: [{ orderStateValue }, { orderStateValue }] })
})
