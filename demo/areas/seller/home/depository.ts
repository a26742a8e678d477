import type { World } from '../../../world'

/** A shop's account at the bank; in order unless a hook has said otherwise. */
export function depositoryOf({ depositories }: World, storeId: number) {
  if (!depositories.some((one) => one.storeId === storeId)) depositories.push({ storeId, userSts: 0, popState: 0 })
  return depositories.find((one) => one.storeId === storeId)!
}
