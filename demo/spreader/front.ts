/*
 * Ties the member to a spreader; the first one stays, and nobody can be their own.
 */
import { sameId, type Routes } from '../core'

export default {
  'POST spreaderShare/editRelation': ({ world, data, member }) => {
    const own = member()
    const spreader = world.members.find((one) => sameId(one.memberId, data.spreaderMemberId))
    if (spreader && spreader !== own) own.spreaderMemberId ||= spreader.memberId
  },
} satisfies Routes
