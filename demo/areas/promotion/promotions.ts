import type { World } from '../../world'
import type { Member } from '../account/records'
import { secondsUntil } from '../goods/goods'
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
