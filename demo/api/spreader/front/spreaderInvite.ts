/*
 * Lists the members a promoter has invited and, under each, those they invited in turn. On both
 * levels the sum is what the calling promoter earned from that member's orders, not what the
 * member earned.
 */
import type * as calls from '@/api/spreader/front/spreaderInvite'
import type { Member } from '../../../areas/account/records'
import { earningsOf, totalOf } from '../../../areas/promoter/commission'
import { invitedBy, ownPromoter } from '../../../areas/promoter/promoters'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/spreader/front/spreaderInvite/list': (call) => {
    const { world } = call
    const own = ownPromoter(call)
    const earnings = earningsOf(world, own.memberId)
    // The mobile number keeps its first three digits and the next four become stars, so
    // 13800000000 shows as 138****0000.
    const shown = ({ memberId, memberNickName, memberMobile }: Member, createTime: string) => ({
      memberName: memberNickName,
      memberMobile: memberMobile.replace(/(?<=^\d{3})\d{4}/, '****'),
      createTime,
      commissionSum: totalOf(earnings.filter(({ order }) => order.memberId === memberId)).toFixed(2),
    })
    const rows = invitedBy(world, own.memberId).map((member) => {
      // The time of binding is shown where there is one, otherwise the member's createTime.
      const below = invitedBy(world, member.memberId).map((one) => shown(one, one.spreaderBindTime ?? one.createTime))
      return { ...shown(member, member.createTime), inviteNum: below.length, spreaderInviteRelationVOList: below }
    })
    return paged(call, rows)
  },
} satisfies Answers<typeof calls>
