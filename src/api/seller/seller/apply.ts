import { get, postJson } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

/** Applicant for a shop. Pictures are storage paths. Validity types: 1 until a date, 2 unlimited. */
export interface Entity {
  /** 0 a person, 1 a company, 2 an applicant without business categories. */
  enterType: Id
  companyName: string
  areaInfo: string
  companyProvinceCode: string
  companyCityCode: string
  companyAreaCode: string
  companyTownCode: string
  communityCode: string
  villageCode: string
  companyAddress: string
  contactName: string
  contactPhone: string
  uniformSocialCreditCode: string
  licenseValidityType: number
  businessLicenseValidityStartTime: string
  businessLicenseValidityEndTime: string
  personCardNumber: string
  personCardValidityType: number
  personCardValidityStartTime: string
  personCardValidityEndTime: string
  legalRepresentativeName: string
  legalRepresentativePhone: string
  personCardUp: string
  personCardDown: string
  businessLicenseImage: string
  moreQualification1: string
  moreQualification2: string
  moreQualification3: string
}

export type EntityPicture = `personCard${'Up' | 'Down'}` | 'businessLicenseImage' | `moreQualification${1 | 2 | 3}`

export interface Business {
  applyId?: Id
  storeName: string
  webStoreType: Id
  webStoreTypeName: string
  storeGradeId: Id
  storeGradeName: string
  applyYear: Id
  applyYearName: string
  assetSize: string
  businessStatement: Id
}

/** Region that a shop supports (对口帮扶地). Without `children`, the shop supports the whole region. */
export interface RegionEntry {
  /** Code of the region. If the entry is a single village shop: id of that shop. */
  regionCode: string
  children: RegionEntry[]
}

export interface HelpRange {
  /** 1 nationwide, 2 selected regions. */
  helpRangeType?: number
  regionData?: RegionEntry[]
}

export interface BindInfo {
  aptitudeId: Id
  typeName: string
  aptitudeNameId: Id
  aptitudeName: string
  picturePath: string
  validityDateStart: string
  validityDateEnd: string
}

export interface BillAccount {
  accountId?: Id
  /** 1 bank, 2 Alipay, 3 WeChat. */
  accountType: number
  isDefault: number
  bankAccountName?: string
  bankAccountNumber?: string
  bankBranch?: string | null
  provinceCode?: string
  cityCode?: string
  districtCode?: string
  streetCode?: string
  addressAll?: string
  alipayName?: string
  alipayAccount?: string
  /** WeChat payout: 1 to a merchant number, 2 to a personal account. */
  weChatWithdrawalType?: number
  weChatName?: string
  weChatAccount?: string
  weChatAvatar?: string
  weChatNickname?: string
  wechatType?: number
  storeId?: Id
  storeName?: string
  createTime?: string
  createVendorId?: Id
  updateTime?: string
}

export interface BillCycle {
  /** The platform pays the shop: 1 by period, 2 by order. */
  billPattern: number
  /** 1 monthly, 2 weekly. */
  billType: number
  billDays: string
}

export interface StoreApply extends Entity, Business, HelpRange, BillCycle {
  /** Category paths such as "1-12-123", joined by ",". */
  goodsCategoryIds: string
  bindInfoList?: BindInfo[]
  billAccountList: BillAccount[]
}

export interface BoundCate {
  bindId: Id
  goodsCateName: string
  goodsCategoryId1: Id
  goodsCategoryId2: Id
  goodsCategoryId3: Id
}

export interface BoundAptitudes {
  aptitudeId: Id
  typeName: string
  bindAptitudeOneList?: (Omit<BindInfo, 'aptitudeId' | 'typeName'> & { picturePathUrl: string })[] | null
}

/** Application, or profile of a shop, as the backend returns it. Each `…Path` field is the URL of a picture. */
export interface ApplyDetail extends Partial<
  Entity & Business & HelpRange & BillCycle & Record<`${EntityPicture}Path`, string>
> {
  enterTypeValue?: string
  webStoreTypeValue?: string
  helpProvince?: string[] | null
  storeGoodsCateVOList?: BoundCate[] | null
  storeBindAptitudeList?: BoundAptitudes[] | null
  billAccountDetailVOList?: BillAccount[] | null
}

export interface RefuseReason {
  reasonContent: string
  noPassRemark?: string | null
}

export interface ApplyProcess {
  /** 1 submitted, 2 approved but not paid, 3 refused, 4 completed. */
  applyStep: number
  gradeName?: string
  price?: string
  applyYear?: Id
  payAmount?: Amount
  paySn?: string
  webStoreType?: Id
  storeGoodsCateVOList?: BoundCate[] | null
  refuseReasonList?: RefuseReason[] | null
  auditInfo?: string
  refuseReason?: string
  submitTime?: string
  auditTime?: string
}

export const mobileApplyOpenTime = get('v3/seller/seller/mobile/apply/openTime')<{ pageSize: number } | void, number[]>

export const mobileApplySaveApply = postJson('v3/seller/seller/mobile/apply/saveApply')<StoreApply, null>

export const mobileApplyApplyDetail = get('v3/seller/seller/mobile/apply/applyDetail')<void, ApplyDetail>

/** Returns the progress of the shop application or, with `storeAuditType` 2, of the last profile change. */
export const mobileApplyProcess = get('v3/seller/seller/mobile/apply/process')<
  { storeAuditType: 2 } | void,
  ApplyProcess
>

export const mobileApplyEditBillAccount = postJson('v3/seller/seller/mobile/apply/editBillAccount')<BillAccount[], null>
