/*
 * Finds a member by id, refusing with code 255 if none matches.
 */
import { refuse } from '../../core'
import type { World } from '../../world'

export const memberOf = (world: World, memberId: number) =>
  world.members.find((member) => member.memberId === memberId) ?? refuse(255, '会员不存在')
