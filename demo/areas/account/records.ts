import type { RegionCodes } from '../address/records'

export interface Member {
  memberId: number
  memberName: string
  memberNickName: string
  memberAvatar: string
  memberMobile: string
  memberEmail: string
  /** 0 unknown, 1 man, 2 woman. */
  gender: number
  memberBirthday: string
  /** Other texts of the personal page by field name, such as the real name and the workplace. */
  profile: Record<string, string>
  home?: RegionCodes & { detailAddress: string }
  password: string
  /** Empty until the member has set one. */
  payPwd: string
  /** In yuan. Change it with `changeBalance`. */
  balance: number
  /** Points. Change them with `changePoints`. */
  integral: number
  /** Largest balance payment without a password, in yuan; 0 always requires it. */
  freePayAmount: number
  /** The current mobile or email that the member has just verified, before changing it. */
  proven?: 'memberMobile' | 'memberEmail'
  /** Access tokens, one for each signed-in phone. */
  tokens: string[]
  locked: boolean
  /** WeChat identity bound to the member. */
  openid: string
  /** 1: a virtual member, who can order more than the stock but cannot withdraw money. */
  isVirtually: number
  /** The member's own shop and seller account; 0 for none. */
  storeId: number
  vendorId: number
  /** The promoter (推手) that the member is bound to; 0 for none. */
  spreaderMemberId: number
  spreaderBindTime?: string
  followGoodsIds: number[]
  /** By goods id: each favourite's product, and the topic (专题) where it was added. Default product if missing. */
  followedAs: Record<number, { productId: number; decoId?: string; navigationId?: string } | undefined>
  followStoreIds: number[]
  lookLogs: { logId: number; productId: number; createTime: string }[]
  createTime: string
}

declare module '../../world' {
  interface World {
    members: Member[]
  }
}
