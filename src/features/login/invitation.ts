import { safeDecode, type Query } from '@/platform/page'

/** Invitation in a promoter's (推手) link or poster. A member who signs in with it is bound to the promoter. */
export interface Invitation {
  isTuiShou: 0 | 1
  /** The promoter's key, or an empty string. */
  u: string
}

const make = (u = '', isTuiShou = ''): Invitation => ({
  isTuiShou: Number(isTuiShou) === 1 ? 1 : 0,
  u: u === '0' ? '' : u,
})

export const readInvitation = ({ isTuiShou, u }: Query) => make(safeDecode(u), isTuiShou)

/** Reads an invitation from a poster's code, which contains `u` and `isTuiShou`, joined by "," and encoded twice. */
export const readScene = (scene: string) => make(...(safeDecode(safeDecode(scene)).split(',') as [string, string?]))
