import type { MobileType } from '@/platform/host'
import type { Query, RoutePath } from '@/platform/page'
import type { Amount, Id } from '@/utils/types'
import type { Side } from './tabBars'

/** What pages know of the host that opened them. */
export interface HostRecord {
  fromQelApp?: unknown
  mobileType?: MobileType
}

/** The token answer, and what the login pages add to it. */
export interface LoginRecord {
  access_token: string
  refresh_token: string
  memberId?: number
  /** Of a seller's login. */
  vendorId?: Id
  portrait?: string
  loginTime?: number
  [field: string]: unknown
}

/** The record of the member centre. */
export interface MemberRecord {
  memberId: number
  memberName: string
  memberNickName?: string
  memberAvatar?: string
  memberMobile?: string
  memberEmail?: string
  isVirtually?: number
  /** Empty without a shop. */
  vendorId?: Id
  sellerSwitch?: number
  sellerUrl?: string
  memberBalance?: Amount
  memberIntegral?: number
  couponNum?: number
  visitCouponAmount?: Amount
  /** Unread messages; the app adds it. */
  msgNum?: number
  [field: string]: unknown
}

/** The wallet's last answer. */
export interface BalanceRecord {
  balanceAvailable?: Amount
  /** With what is frozen. */
  rechargeSum?: Amount
  isPayPassword?: number
}

/** The signed-in seller's shop. */
export interface SellerRecord {
  storeId: Id
  storeName: string
  /** 3: a paired-assistance union shop; 100: with QR codes of its own. None before the shop is settled. */
  webStoreType?: Id
  storeLogoUrl?: string
  /** The seller account, and the member who owns it. */
  vendorId?: Id
  memberId?: Id
  contactName?: string
  contactPhone?: string
  /** 0 a person, 1 a company. */
  enterType?: Id
  companyName?: string
  businessLicenseImagePath?: string
  personCardUpPath?: string
  personCardDownPath?: string
  storeAuditRemark?: { auditState?: number } | null
}

// A key that one area keeps for itself needs no line here: `storage.get<Draft>(KEY)`.
declare module '@/platform/storage' {
  interface Stored {
    USER_ACCESS_TOKEN: string
    USER_REFRESH_TOKEN: string
    userInfo: LoginRecord
    USER_INFO: Partial<MemberRecord>
    MEMBER_BALANCE: BalanceRecord
    /** The member's openid in the mini program. */
    OPEN_ID: string
    SELLER_INFO: SellerRecord
    isMemberType: Side
    /** The host that opened a topic. */
    PAGE_SOURCE: { platform?: string; app?: string; mobileType?: MobileType; jBrenlow?: string }
    saveAppInfo: HostRecord
    /** Where to go on after the login, and after the network is back. */
    fromurl: { url: RoutePath; query?: Query; owner?: string; side?: Side }
    REDIRECT_TO: { url: RoutePath; query?: Query }
    /** The promoter whose link was followed. */
    u: string
    LaunchQuery: Query
    /** The topic whose short link was followed. */
    saveShort: { zhuangti_id?: string }
  }
}
