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
  /** Texts that only the personal page shows: true name, workplace and the like, by field name. */
  profile: Record<string, string>
  home?: RegionCodes & { detailAddress: string }
  password: string
  /** Empty: none set yet. */
  payPwd: string
  /** Changed by `changeBalance` alone. */
  balance: number
  /** Points; changed by `changePoints` alone. */
  integral: number
  /** Balance payments up to this need no password; 0 for none. */
  freePayAmount: number
  /** The bound address that the member has just proven, in order to change it. */
  proven?: 'memberMobile' | 'memberEmail'
  /** One per signed-in phone. */
  tokens: string[]
  locked: boolean
  /** WeChat identity bound to the member. */
  openid: string
  isVirtually: number
  /** The member's own shop and seller account; 0 for none. */
  storeId: number
  vendorId: number
  /** The promoter whom the member is bound to; 0 for none. */
  spreaderMemberId: number
  spreaderBindTime?: string
  followGoodsIds: number[]
  /** By goods: the product that was collected, and in which topic. Else it is the goods' default product. */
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
