/*
 * Records which shops a member follows and which of them are marked as special. The two are stored
 * apart, on the member and in `world.specialFollows`, and `setFollow` keeps them in step.
 */
import type { World } from '../../world'
import type { Member } from '../account/records'
import type { Store } from './records'

export const isSpecial = (world: World, { memberId }: Member, storeId: number) =>
  world.specialFollows.some((row) => row.memberId === memberId && row.storeId === storeId)

/**
 * Removes the pair before adding it, so repeated calls leave a single row.
 */
export function setSpecial(world: World, { memberId }: Member, storeId: number, special: boolean) {
  world.specialFollows = world.specialFollows.filter((row) => row.memberId !== memberId || row.storeId !== storeId)
  if (special) world.specialFollows.push({ memberId, storeId })
}

/** Makes a member follow a shop or stop following it. Keeps the shop's number of followers up to date. */
export function setFollow(world: World, member: Member, store: Store, follows: boolean) {
  // Without this, following twice would count the member twice and clear the special mark.
  if (member.followStoreIds.includes(store.storeId) === follows) return
  const others = member.followStoreIds.filter((id) => id !== store.storeId)
  member.followStoreIds = follows ? [store.storeId, ...others] : others
  store.followNumber += follows ? 1 : -1
  // A new follow starts without the mark, and ending one removes it.
  setSpecial(world, member, store.storeId, false)
}
