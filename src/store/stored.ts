import type { MobileType } from '@/platform/host'
import type { Query, RoutePath } from '@/platform/page'
import type { Amount, Id } from '@/utils/types'
import type { Side } from './tabBars'

/** Stored by the host app. `mobileType`: 2 Android, 3 iOS. */
export interface HostRecord {
  fromQelApp?: unknown
  mobileType?: MobileType
}

/** Response of a login, with the fields that the login pages add. */
export interface LoginRecord {
  access_token: string
  refresh_token: string
  memberId?: number
  /** Only in a seller's login. */
  vendorId?: Id
  portrait?: string
  loginTime?: number
  [field: string]: unknown
}

/** The member's record, as `memberGetInfo()` returns it. */
export interface MemberRecord {
  memberId: number
  memberName: string
  memberNickName?: string
  memberAvatar?: string
  memberMobile?: string
  memberEmail?: string
  isVirtually?: number
  /** Empty when the member has no shop. */
  vendorId?: Id
  sellerSwitch?: number
  sellerUrl?: string
  memberBalance?: Amount
  memberIntegral?: number
  couponNum?: number
  visitCouponAmount?: Amount
  /** Number of unread messages, added by the app. */
  msgNum?: number
  [field: string]: unknown
}

/** Last response about the balance (我的钱包). */
export interface BalanceRecord {
  balanceAvailable?: Amount
  /** Includes frozen amounts. */
  rechargeSum?: Amount
  isPayPassword?: number
}

/** The signed-in seller's shop. */
export interface SellerRecord {
  storeId: Id
  storeName: string
  /** 3: union shop (对口帮扶馆), 100: restaurant (餐饮网店) with QR codes for its tables. Missing until the shop opens. */
  webStoreType?: Id
  storeLogoUrl?: string
  /** The seller account; `memberId` is the member who owns it. */
  vendorId?: Id
  memberId?: Id
  contactName?: string
  contactPhone?: string
  /** 0: a person, 1: a company. */
  enterType?: Id
  companyName?: string
  businessLicenseImagePath?: string
  personCardUpPath?: string
  personCardDownPath?: string
  storeAuditRemark?: { auditState?: number } | null
}

// Types of stored values. A key of a single area may be left out: `storage.get<Draft>(KEY)`.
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
    /** The host app that opened this app. Written by the host app, or taken from the page's address. */
    PAGE_SOURCE: { platform?: string; app?: string; mobileType?: MobileType; jBrenlow?: string }
    saveAppInfo: HostRecord
    /** Pages to open after the login (`fromurl`) and once the network is back (`REDIRECT_TO`). */
    fromurl: { url: RoutePath; query?: Query; owner?: string; side?: Side }
    REDIRECT_TO: { url: RoutePath; query?: Query }
    /** Id of the promoter whose link the user has opened. */
    u: string
    LaunchQuery: Query
    /** Id of the topic (专题) whose short link the user has opened. */
    saveShort: { zhuangti_id?: string }
  }
}
