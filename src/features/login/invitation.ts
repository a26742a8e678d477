import { safeDecode, type Query } from '@/platform/page'

/** A promoter's link brought the guest; whoever signs in is bound to that promoter. */
export interface Invitation {
  isTuiShou: 0 | 1
  /** The inviter's key; empty without one. */
  u: string
}

export const readInvitation = ({ isTuiShou, u }: Query): Invitation => ({ isTuiShou: Number(isTuiShou) === 1 ? 1 : 0, u: safeDecode(u) })

/** Posters carry both in one text, encoded twice: the inviter's key, and 1 for an invitation. */
export function readScene(scene: string): Invitation {
  const [u, isTuiShou] = safeDecode(safeDecode(scene)).split(',')
  return { isTuiShou: Number(isTuiShou) === 1 ? 1 : 0, u }
}
