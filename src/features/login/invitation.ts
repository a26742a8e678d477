import { safeDecode, type Query } from '@/platform/page'

/** A promoter's link brought the guest; whoever signs in is bound to that promoter. */
export interface Invitation {
  isTuiShou: 0 | 1
  /** The inviter's key; empty without one. */
  u: string
}

const make = (u = '', isTuiShou = ''): Invitation => ({
  isTuiShou: Number(isTuiShou) === 1 ? 1 : 0,
  u: u === '0' ? '' : u,
})

export const readInvitation = ({ isTuiShou, u }: Query) => make(safeDecode(u), isTuiShou)

/** Posters carry both in one text, encoded twice: the inviter's key, and 1 for an invitation. */
export const readScene = (scene: string) => make(...(safeDecode(safeDecode(scene)).split(',') as [string, string?]))
