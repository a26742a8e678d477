import type { World } from '../../world'
import type { Member } from '../account/records'
import { isOver, isRunning, priceNow, secondsUntil } from '../goods/goods'
import type { Product } from '../goods/records'
import type { Activity, Pin } from './records'

/** "满<99>元减<10>元": the parts in angle brackets are stressed. */
export const fullDiscountText = ({ full, minus }: { full: number; minus: number }) => `满<${full}>元减<${minus}>元`

/** Price at each level of a ladder group, and the level now reached. */
export function ladderLevels(activity: Extract<Activity, { promotionType: 105 }>, product: Product) {
  const ruleList = activity.rules.map(({ joinGroupNum, off }, at) => ({
    ladderLevel: at + 1,
    joinGroupNum,
    ladderPrice: Number((product.productPrice * off).toFixed(1)),
  }))
  const reached = ruleList.filter((rule) => activity.joinedNum >= rule.joinGroupNum)
  return {
    ruleList,
    currentLadderLevel: reached.length,
    currentPrice: reached.at(-1)?.ladderPrice ?? product.productPrice,
  }
}

/** An activity as the goods page reads it, for one product. */
export function activityDetail(world: World, activity: Activity, product: Product, memberId = 0) {
  const starts = !isRunning(activity) && !isOver(activity)
  const common = {
    promotionId: activity.promotionId,
    goodsId: activity.goodsId,
    productId: product.productId,
    productPrice: product.productPrice,
    startTime: activity.startTime,
    endTime: activity.endTime,
    distanceEndTime: secondsUntil(starts ? activity.startTime : activity.endTime),
    saleNum: activity.saleNum,
    buyLimit: activity.buyLimit,
  }
  const price = activity.prices[product.productId] ?? product.productPrice
  // 1 announced, 2 running, 3 over.
  const state = starts ? 1 : isOver(activity) ? 3 : 2
  switch (activity.promotionType) {
    case 104:
      return {
        ...common,
        state,
        seckillPrice: price,
        isRemind: activity.remindMemberIds.includes(memberId),
        stageProductId: activity.stageProductId,
        upperLimit: activity.buyLimit,
        productStock: product.productStock,
        seckillStock: activity.seckillStock,
      }
    case 106:
      return { ...common, state, usualPrice: price }
    case 103: {
      const { type, firstMoney, firstExpand, remainStartTime, remainEndTime, deliverTime } = activity
      return {
        ...common,
        type,
        firstMoney,
        firstExpand,
        presellPrice: price,
        remainStartTime,
        remainEndTime,
        deliverTime,
      }
    }
    case 105: {
      const { advanceDeposit, joinedNum, buyLimit } = activity
      return { ...common, advanceDeposit, joinedNum, buyLimitNum: buyLimit, ...ladderLevels(activity, product) }
    }
    case 102:
      return {
        ...common,
        spellId: activity.promotionId,
        spellPrice: price,
        leaderPrice: activity.leaderPrices[product.productId] ?? 0,
        leaderIsPromotion: activity.leaderPrices[product.productId] ? 1 : 0,
        productPrice: priceNow(world, product),
        requiredNum: activity.requiredNum,
        state: isRunning(activity) ? 1 : 0,
      }
    case 602:
      return { ...common, finalAmount: activity.finalAmount, spreaderAmount: activity.spreaderAmount }
  }
}

/** The groups of a pin-group activity that still lack members, the one that closes first in front. */
export function openTeams(world: World, activity: Pin, own?: Member) {
  const joinedNum = activity.teams.reduce((sum, team) => sum + team.memberIds.length, 0)
  return activity.teams
    .filter((team) => team.state === 1 && secondsUntil(team.endTime) > 0)
    .map(({ spellTeamId, memberIds, endTime }) => {
      const members = memberIds.flatMap((id) => world.members.find((one) => one.memberId === id) ?? [])
      return {
        spellTeamId,
        memberList: members.map(({ memberAvatar, memberNickName }, at) => ({
          memberAvatar,
          memberName: memberNickName,
          isLeader: Number(!at),
        })),
        leaderMemberName: members[0].memberNickName,
        joinedNum,
        missingNum: activity.requiredNum - memberIds.length,
        distanceEndTime: secondsUntil(endTime),
        isSelf: memberIds.includes(own?.memberId ?? 0),
      }
    })
}
