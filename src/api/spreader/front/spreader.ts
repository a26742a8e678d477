/*
 * Covers how a member becomes a promoter, and the grades and posters that go with it.
 * `spreaderGetInfo` tells through `type` which way is open and through `state` how an application
 * stands. For the gift bag, `spreaderBuyGiftBag` has to come first, because it returns the `paySn`
 * that `spreaderDoPay` requires.
 */
import type { PayAnswer } from '@/api/business/front/orderPay'
import { get, getBytes, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface SpreaderInfo {
  isSpreader: boolean
  /** How to become a promoter (推手): 1 apply, 2 spend an amount, 3 buy several times, 4 buy the gift bag. */
  type?: Id | null
  /** State of the application: 1 under review, 3 refused. */
  state?: Id | null
  stateValue?: string | null
  failReason?: string | null
  buyAmount?: Amount
  minAmount?: Amount
  buyNum?: number
  minNum?: number
  gradeId?: Id
  gradeName?: string
  inviteNum?: number
  income?: Amount
  expectIncome?: Amount
  spreaderOrderNum?: number
  servicePhone?: string | null
  memberAvatar?: string
  memberName?: string
  memberNickName?: string | null
}

export interface SpreaderGrade {
  gradeId: Id
  gradeName: string
  subSpreaderNum: number
  /** Commission on the orders of invited members, in percent. */
  gradeBenefits: Amount
  imageValue?: string | null
}

export const spreaderGetInfo = get('v3/spreader/front/spreader/getInfo')<void, SpreaderInfo>

export const spreaderAddSpreader = post('v3/spreader/front/spreader/addSpreader')<void>

/**
 * `current` is the literal 1, so the type admits a request for the first page only.
 */
export const spreaderGradeList = get('v3/spreader/front/spreader/gradeList')<{ current: 1 }, Listing<SpreaderGrade>>

export const spreaderSharePosters = getBytes('v3/spreader/front/spreader/share/sharePosters')<{
  productId: Id
  source: 0
  promotionId?: Id
  promotionType?: Id
  spreaderGoodsId?: Id
  isJinGang?: number
  zhuangTiIds?: string
  navigationId?: string
}>

export const spreaderInvitePosters = getBytes('v3/spreader/front/spreader/share/spreaderInvitePosters')<{
  source: 0
  memberId: Id
}>

/**
 * Takes no data; besides `paySn` the answer gives the amount due and the available balance.
 */
export const spreaderBuyGiftBag = post('v3/spreader/front/spreader/pay/buyGiftBag')<
  void,
  { paySn: string; needPay: Amount; balanceAvailable: Amount }
>

/**
 * The answer can be null, so check it before reading any payment data from it.
 */
export const spreaderDoPay = post('v3/spreader/front/spreader/pay/doPay')<
  { payType: string; payMethod: string; paySn: string; payPwd?: string },
  PayAnswer | null
>
