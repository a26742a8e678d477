/*
 * Decides who is a promoter, binds members to promoters and measures how close a member is to
 * qualifying. A member has one application record, and only state 2 makes a promoter, which is why
 * other code asks `promoterOf`. Invitations form a tree without a list of its own: each member
 * holds the id of the one above, and `bind` keeps these chains free of circles.
 */
import { cents, refuse, sameId, timeText, type Call } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import type { Spreader } from './records'

/**
 * Not sorted by rank, so code that needs an order must sort, as `gradeOf` does.
 */
export const GRADES = [
  { gradeId: 3, gradeName: '黄金', subSpreaderNum: 20, gradeBenefits: 15, imageValue: '/img/icon/trophy.svg' },
  { gradeId: 1, gradeName: '青铜', subSpreaderNum: 0, gradeBenefits: 5, imageValue: '/img/icon/seedling.svg' },
  { gradeId: 5, gradeName: '钻石', subSpreaderNum: 200, gradeBenefits: 25, imageValue: '/img/icon/gem-stone.svg' },
  { gradeId: 2, gradeName: '白银', subSpreaderNum: 5, gradeBenefits: 10, imageValue: '/img/icon/sheaf-of-rice.svg' },
  { gradeId: 4, gradeName: '铂金', subSpreaderNum: 60, gradeBenefits: 20, imageValue: '/img/icon/coin.svg' },
]

/**
 * 25 invited people reach the limits 0, 5 and 20, and the highest `gradeId` among these is 3. The
 * limit 0 ensures a grade for members who invited nobody.
 */
export const gradeOf = (invited: number) =>
  GRADES.filter((grade) => grade.subSpreaderNum <= invited).sort((a, b) => b.gradeId - a.gradeId)[0]

export const applicationOf = (world: World, memberId: unknown) =>
  world.spreaders.find((one) => sameId(one.memberId, memberId))

/**
 * An application under review or refused gives undefined, the same as no application.
 */
export function promoterOf(world: World, memberId: unknown) {
  const found = applicationOf(world, memberId)
  return found?.state === 2 ? found : undefined
}

export const ownPromoter = ({ world, member }: Pick<Call, 'world' | 'member'>) =>
  promoterOf(world, member().memberId) ?? refuse(269, '您还不是推手，请先到个人中心申请')

/** Sets the state of a member's application to become a promoter (推手). Adds it if there is none. */
export function setState(world: World, memberId: number, state: Spreader['state'], failReason = '') {
  // Changes the existing record in place, so the goods in the member's shop survive a change of
  // state.
  const own = applicationOf(world, memberId)
  if (own) Object.assign(own, { state, failReason })
  else world.spreaders.push({ memberId, state, failReason, spreaderGoodsIds: [] })
}

/**
 * Counts direct invitations only, not the people whom those members invited.
 */
export const invitedBy = (world: World, memberId: number) =>
  world.members.filter((one) => one.spreaderMemberId === memberId)

/** Binds a member to a promoter, only once and never in a circle. Returns the message for the member. */
export function bind(world: World, member: Member, promoterId: unknown) {
  if (member.spreaderMemberId) return '您已绑定过推荐人'
  const promoter = promoterOf(world, promoterId)
  if (!promoter) return '推荐人不存在'
  // Walks up from the promoter until an id is 0. Meeting the member on the way means that the
  // promoter is the member or stands below, so binding would close a circle. The walk ends because
  // no circle was let in before.
  const above = (id: number) => world.members.find((one) => one.memberId === id)?.spreaderMemberId ?? 0
  for (let id = promoter.memberId; id; id = above(id)) if (id === member.memberId) return '不能绑定自己或自己的下级'
  member.spreaderMemberId = promoter.memberId
  member.spreaderBindTime = timeText()
  return '已绑定推荐人'
}

/** Returns a member's purchases and the amounts that the platform requires of a promoter. */
export function progressOf({ orders, settings }: World, memberId: number) {
  // Orders in a state below 20 count towards neither the amount nor the number.
  const paid = orders.filter((order) => order.memberId === memberId && order.orderState >= 20)
  return {
    type: Number(settings.spreader_become_type) || null,
    buyAmount: paid.reduce((sum, order) => sum + cents(order.actualPayment), 0) / 100,
    minAmount: Number(settings.spreader_min_amount),
    buyNum: paid.length,
    minNum: Number(settings.spreader_min_num),
  }
}
