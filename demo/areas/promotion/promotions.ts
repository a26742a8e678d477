import { cents, sameId } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { goodsOf } from '../goods/find'
import { defaultProduct, goodsIdsOf, secondsUntil, takesPart } from '../goods/goods'
import type { Product } from '../goods/records'
import type { Activity, Pin, Team } from './records'

/** Returns how many pieces of a product the activity has left; `Infinity` if it sets no stock of its own. */
export const stockIn = (activity: Activity | undefined, productId: number) => activity?.stocks?.[productId] ?? Infinity

/** Returns how many pieces each buyer may take; 0 for no limit. */
export const limitIn = (activity: Activity | undefined, productId: number) =>
  activity?.limits?.[productId] ?? activity?.buyLimit ?? 0

/** Returns an activity's goods, each with its default product or, if that takes no part, the first that does. */
export const goodsIn = (world: World, activity: Activity) =>
  goodsIdsOf(activity).flatMap((goodsId) => {
    const goods = goodsOf(world, goodsId)!
    const product = [defaultProduct(goods), ...goods.products].find((one) => takesPart(activity, one))
    return product ? { goods, product } : []
  })

/** Returns a product's price at each level of a ladder group (阶梯团), and the level reached so far. */
export function ladderLevels(activity: Extract<Activity, { promotionType: 105 }>, product: Product) {
  const priceOf = (value: number) =>
    activity.discountType === 1 ? value : Math.round((cents(product.productPrice) * value) / 10) / 100
  const ruleList = activity.rules.map(({ joinGroupNum }, at) => ({
    ladderLevel: at + 1,
    joinGroupNum,
    ladderPrice: priceOf(activity.ladders[product.productId][at]),
  }))
  const reached = ruleList.filter((rule) => activity.joinedNum >= rule.joinGroupNum)
  return {
    ruleList,
    currentLadderLevel: reached.length,
    currentPrice: reached.at(-1)?.ladderPrice ?? product.productPrice,
  }
}

/** Whether a pin group still lacks members and has time left. */
const isForming = ({ state, endTime }: Team) => state === 1 && secondsUntil(endTime) > 0

export const TEAM_CLOSED = '该拼单已结束或已满员'

/** Returns the pin group (拼团) with this id, unless it has ended or filled up. */
export const teamToJoin = (activity: Activity | undefined, spellTeamId: unknown) =>
  activity?.promotionType === 102
    ? activity.teams.find((team) => sameId(team.spellTeamId, spellTeamId) && isForming(team))
    : undefined

/** Returns the pin groups of an activity that can still be joined, the oldest first. */
export function openTeams(world: World, activity: Pin, own?: Member) {
  const teams = activity.teams.filter(isForming)
  const joinedNum = teams.reduce((sum, team) => sum + team.memberIds.length, 0)
  return teams.map(({ spellTeamId, memberIds, endTime }) => {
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
