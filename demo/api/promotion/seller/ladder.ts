/*
 * Lets a seller manage ladder group deals, type 105, whose price falls as more people join. read
 * turns the form into a LadderGroup and checks it, and deskOf uses it for the shared handlers. The
 * detail works the other way, from the stored group to the form's fields. The team list is built
 * from orders, not from the group itself.
 */
import type * as calls from '@/api/promotion/seller/ladder'
import { memberOf } from '../../../areas/account/find'
import { goodsOf } from '../../../areas/goods/find'
import { applyOrderDeadlines } from '../../../areas/order/orders'
import { stage } from '../../../areas/order/records'
import { ladderLevels } from '../../../areas/promotion/promotions'
import type { LadderGroup } from '../../../areas/promotion/records'
import { goodsListOf, readSkus } from '../../../areas/seller/promotions/goods'
import {
  amountOf,
  deskOf,
  draftOf,
  labelNameOf,
  labelsOf,
  must,
  offeredLabel,
  planRow,
  wholeOf,
} from '../../../areas/seller/promotions/plans'
import { HOUR, paged, sameId, timeText, whole, type Answers, type Call, type Fields } from '../../../core'

/**
 * True if each value is greater than the one before, so equal neighbours fail. An empty list
 * passes, which is why read also checks the length.
 */
const isRising = (values: number[]) => values.every((value, at) => !at || value > values[at - 1])

/**
 * Builds the whole group first and checks the prices afterwards, because ladderLevels needs a
 * finished group to work them out.
 */
function read(call: Call): LadderGroup {
  const { world, data } = call
  const draft = draftOf(world, data.groupName, data)
  const skus = readSkus(call, data.productList)
  const people: number[] = data.ruleList.map((rule: Fields) => wholeOf(rule.joinGroupNum, 1, '参团人数'))
  must(people.length && isRising(people), '参团人数须逐级增加')
  // The balance period starts when the group ends. With 24 hours, remainEndTime is 24 hours after
  // endTime, and the detail gets the 24 back from the difference.
  const hours = wholeOf(data.balanceTime, 1, '尾款时间')
  must(hours <= 720, '尾款时间最多720小时')
  // Anything other than 2 is stored as 1, the ladder price.
  const discountType = Number(data.discountType) === 2 ? 2 : 1
  const group: LadderGroup = {
    ...draft,
    ...skus.named,
    promotionType: 105,
    labelId: offeredLabel(world, 105, data.labelId),
    prices: skus.each((_, { productPrice }) => productPrice),
    ladders: skus.each((entry) => people.map((_, at) => amountOf(entry[`ladderPrice${at + 1}`], '阶梯价格或折扣'))),
    discountType,
    rules: people.map((joinGroupNum) => ({ joinGroupNum })),
    advanceDeposit: amountOf(data.productList[0].advanceDeposit, '预付定金'),
    isRefundDeposit: Number(data.isRefundDeposit) ? 1 : 0,
    buyLimit: wholeOf(data.buyLimitNum, 0, '限购数量'),
    joinedNum: 0,
    remainStartTime: draft.endTime,
    remainEndTime: timeText(Date.parse(draft.endTime) + hours * HOUR),
  }
  // The checks run for each product on the prices ladderLevels gives, not on the sent values,
  // since those may be discounts.
  skus.each((_, product) => {
    const prices = ladderLevels(group, product).ruleList.map(({ ladderPrice }) => ladderPrice)
    // Testing the first level is enough, because the next check makes every later one lower.
    must(prices[0] <= product.productPrice, '阶梯价格不能大于原价')
    // Read backwards, falling prices must rise: 90, 80, 70 becomes 70, 80, 90 and passes, while
    // 90, 80, 80 fails. The copy keeps prices in order for the next line.
    must(isRising([...prices].reverse()), '阶梯价格须逐级降低')
    // Once the prices are known to fall, the last is the lowest, so the deposit is at most the
    // price at any level.
    must(group.advanceDeposit <= prices.at(-1)!, '预付定金不能大于最低阶梯价格')
  })
  return group
}

const desk = deskOf(105, 'groupId', read)

/**
 * Adds the names this form uses for the id and title, and the goods name. The goods must still
 * exist in the world.
 */
const rowOf = ({ world }: Call, group: LadderGroup) => ({
  ...planRow(group),
  groupId: group.promotionId,
  groupName: group.promotionName,
  goodsName: goodsOf(world, group.goodsId)!.goodsName,
})

export default {
  'GET v3/promotion/seller/mobile/ladder/group/list': (call) =>
    desk.list(call, call.data.fullName, (group) => rowOf(call, group)),
  'GET v3/promotion/seller/mobile/ladder/group/detail': (call) => {
    const group = desk.one(call)
    const { labelId, buyLimit, isRefundDeposit, discountType, advanceDeposit } = group
    const [goods] = goodsListOf(call.world, group, ({ productId }) => {
      // The form has three fixed price columns, so with two levels the third is undefined.
      const [ladderPrice1, ladderPrice2, ladderPrice3] = group.ladders[productId]
      return { ladderPrice1, ladderPrice2, ladderPrice3 }
    })
    return {
      ...rowOf(call, group),
      labelId: labelId ?? null,
      labelName: labelNameOf(call.world, labelId),
      balanceTime: Math.round((Date.parse(group.remainEndTime) - Date.parse(group.remainStartTime)) / HOUR),
      buyLimitNum: buyLimit,
      buyLimitNumValue: buyLimit ? `${buyLimit}件` : '不限购',
      isRefundDeposit,
      isRefundDepositValue: isRefundDeposit ? '是' : '否',
      discountType,
      discountTypeValue: discountType === 1 ? '阶梯价格' : '阶梯折扣',
      ruleList: group.rules.map(({ joinGroupNum }, at) => ({ joinGroupNum, ladderLevel: at + 1 })),
      goodsInfo: { ...goods, advanceDeposit },
    }
  },
  'GET v3/promotion/seller/mobile/ladder/group/labelList': (call) => whole(call, labelsOf(call.world, 105)),
  'GET v3/promotion/seller/mobile/ladder/group/teamList': (call) => {
    const { world, data } = call
    const { promotionId } = desk.one(call)
    // Must run before the filters, so that they read order states with the deadlines already
    // applied.
    applyOrderDeadlines(world)
    // Orders below BALANCE_DUE are left out even if the request asks for their state. Exactly
    // BALANCE_DUE reads as deposit paid and anything above as balance paid, but the success time
    // is filled in for PAID alone. The goods shown come from the order's first line.
    const members = world.orders
      .filter((order) => order.promotionId === promotionId && order.orderSubState >= stage.BALANCE_DUE)
      .filter((order) => !data.state || sameId(order.orderSubState, data.state))
      .map(({ lines: [line], memberId, orderSubState, createTime, payTime }) => ({
        goodsName: line.goodsName,
        goodsImage: line.productImage,
        memberName: memberOf(world, memberId).memberNickName,
        orderSubState,
        orderSubStateValue: orderSubState === stage.BALANCE_DUE ? '已付定金' : '已付尾款',
        participateTime: createTime,
        successTime: orderSubState === stage.PAID ? payTime : '--',
      }))
    // Puts the last orders first. map has made a new array, so world.orders keeps its order.
    return paged(call, members.reverse())
  },
  'POST v3/promotion/seller/mobile/ladder/group/add': desk.add,
  'POST v3/promotion/seller/mobile/ladder/group/update': desk.update,
  'POST v3/promotion/seller/mobile/ladder/group/publish': desk.publish,
  'POST v3/promotion/seller/mobile/ladder/group/del': desk.del,
  'POST v3/promotion/seller/mobile/ladder/group/invalid': desk.invalid,
} satisfies Answers<typeof calls>
