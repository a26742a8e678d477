/*
 * Binds the `/ly/api` endpoints to typed functions for messages, registration, consent, profile,
 * matches, packages, bargaining, orders, meetings, disputes and reviews. A builder from
 * `matchmakingCall` takes the path and, for some calls, one of three shared option objects; the
 * type arguments then fix the payload and the answer. Answers of one call often feed the next: a
 * quote yields the snapshot for an order, and an appointment yields the id for confirming
 * attendance. Nothing is stored here, so callers carry these ids themselves.
 */
import { get, post, postJson, putJson } from '@/api/matchmakingCall'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type * as Deal from './deals'
import type * as Pack from './packages'
import type * as Ly from './records'

/**
 * Number flags for `register`. `inheritActivate` sends the same four agreements as booleans under
 * shorter names, so the two objects are not interchangeable.
 */
type Agreed = Record<'agreeService' | 'agreePrivacy' | 'agreeSingle' | 'agreeLyService', number>
type Activation = {
  idempotentKey: string
  fields: Ly.Adoption[]
  agreements: Record<'service' | 'privacy' | 'single' | 'lyService', boolean>
}
/**
 * Both `register` and `myDataDownload` later send an `smsCode`; `scene` says what the code is
 * requested for.
 */
type CodeWish = { mobile: string; scene: 'register' | 'export'; captchaToken: string }
type Verification = { realName: string; idNumber: string; faceToken: string; bizType: 1 }
type Withdrawal = { consentType: number; agreementCode?: string }
/**
 * The stored conditions come either as a bare list or as an object whose `items` may be missing.
 * Readers have to bring `[a]`, `{ items: [a] }` and `{}` to one shape first.
 */
type Conditions = Ly.StoredCondition[] | { items?: Ly.StoredCondition[] }
type OfCategory = Paging & { category: Ly.Category | 'all' }
type OfOrder = { orderId: Id }
type CounterOffer = OfOrder & { quoteAmt: number; proposerRole: number; reason: string }
/**
 * Repeats the choice that was sent to `orderQuote` and adds the snapshot it answered with.
 * `snapshotId` is optional in the snapshot but required here, so a missing one must be turned into
 * null.
 */
type NewOrder = Deal.QuoteChoice & { requestId: string; snapshotId: Id | null }
type RefundWish = OfOrder & { requestId: string; reason: string }
/**
 * `reason` is required even when the offer is accepted; an empty string satisfies the type.
 */
type Answering = { roundId: Id; accept: 0 | 1; reason: string }

/**
 * One object shared by several reads, so changing it would affect all of them.
 */
const fresh = { fresh: true }
const quiet = { quiet: true }
/**
 * Names the fields of `Withdrawal` by hand; keep the list in step when a field is renamed there.
 */
const inAddress = { inAddress: ['consentType', 'agreementCode'] }

export const workbench = get('/ly/api/home/workbench', fresh)<void, Ly.Workbench>
export const messageList = get('/ly/api/message/list', fresh)<OfCategory, Listing<Ly.Message>>
export const messageSummary = get('/ly/api/message/summary', fresh)<void, Ly.Unread>
/**
 * Answers with the new unread counts, as `messageReadAll` does, so the counters can be updated
 * without another `messageSummary` call.
 */
export const messageRead = postJson('/ly/api/message/read')<{ notifyId: Id }, Ly.Unread>
export const messageReadAll = postJson('/ly/api/message/read-all')<void, Ly.Unread>

export const sendSmsCode = postJson('/ly/api/user/sms/code')<CodeWish>
export const register = postJson('/ly/api/user/register')<Ly.Registration & Agreed, Ly.LyUser>
export const realnameVerify = postJson('/ly/api/user/verify/realname')<Verification>
export const myTodo = get('/ly/api/user/todo')<void, Ly.MissingField[]>
export const myTodoCount = get('/ly/api/user/todo/count')<void, number>
export const consentList = get('/ly/api/user/consent')<void, Ly.Consent[]>
/**
 * `signed` may be missing from the answer, which is not the same as an explicit false.
 */
export const consentEntrust = get('/ly/api/user/consent/entrust')<void, Partial<Ly.Entrust>>
export const consentEntrustSign = postJson('/ly/api/user/consent/entrust/sign')<void>
export const consentWithdraw = post('/ly/api/user/consent/withdraw', inAddress)<Withdrawal>

export const inheritPreview = get('/ly/api/inherit/preview', quiet)<void, Ly.InheritPreview>
export const inheritActivate = postJson('/ly/api/inherit/activate', quiet)<Activation, Ly.LyUser>
export const inheritFields = get('/ly/api/inherit/fields')<void, Ly.CarriedField[]>
export const inheritConfirm = postJson('/ly/api/inherit/confirm')<{ fields: Ly.Adoption[] }, Ly.LyUser>
export const inheritTodo = get('/ly/api/inherit/todo')<void, Ly.MissingField[]>

/**
 * Takes any subset of the profile fields, but `submitAudit` must be stated each time.
 * `profileSection` sends such a subset without that flag.
 */
export const profileSave = postJson('/ly/api/profile/save')<Ly.ProfileFields & { submitAudit: number }>
export const profileSection = putJson('/ly/api/profile/section')<Ly.ProfileFields>
export const profileProgress = get('/ly/api/profile/progress', fresh)<void, Ly.LyProgress>
export const profileDetail = get('/ly/api/profile/detail')<void, Ly.LyProfile>
export const mateReqSave = postJson('/ly/api/profile/mate-req/save')<Ly.MateRequirements>
export const mateReq = get('/ly/api/profile/mate-req', fresh)<void, Conditions>
export const privacySave = postJson('/ly/api/profile/privacy/save')<Ly.LyPrivacy>
export const privacy = get('/ly/api/profile/privacy')<void, Partial<Ly.LyPrivacy>>
export const myDataDownload = postJson('/ly/api/profile/my/data')<{ mobile: string; smsCode: string; format: string }>

export const weekly = get('/ly/api/match/weekly')<void, Ly.Weekly>
export const decide = postJson('/ly/api/match/decide')<{ itemId: Id; decision: 1 | 2; reason: string }>

/**
 * `shelfStatus` can only be left out or set to 1.
 */
export const packages = get('/ly/api/member/packages')<{ roleScope: 1 | 2; shelfStatus?: 1 }, Pack.MemberPackage[]>
export const memberOrderCreate = postJson('/ly/api/member/order/create')<Pack.Purchase, Pack.MemberOrder>
export const memberRights = get('/ly/api/member/rights')<void, Ly.RightsRecord[]>
export const memberRightsLog = get('/ly/api/member/rights/log')<{ limit: number }, Pack.RightsLogEntry[]>
export const memberOrderMine = get('/ly/api/member/order/mine')<Paging, Listing<Pack.MemberOrder>>
export const memberOrderDetail = get('/ly/api/member/order/detail')<Pack.OfOrder, Pack.MemberOrder>
/**
 * Paying and its status query identify the order by `moNo`, while `memberRefundApply` needs
 * `moId`. `MemberOrder` carries both.
 */
export const memberOrderPay = post('/ly/api/member/order/pay')<Pack.OfOrder & Deal.Paying, Deal.LyPayAnswer>
export const memberOrderPayStatus = get('/ly/api/member/order/pay/status')<Pack.OfOrder, Deal.LyPayAnswer>
export const memberRefundApply = postJson('/ly/api/member/refund/apply')<Pack.RefundWish, Pack.PackageRefund>

/**
 * Declares no answer type, so the new round has to be read through `bargainList`. `bargainRespond`
 * then refers to that round by `roundId`, not to the order.
 */
export const bargainSubmit = postJson('/ly/api/bargain/submit')<CounterOffer>
export const bargainRespond = post('/ly/api/bargain/respond')<Answering, Deal.BargainRound>
export const bargainList = get('/ly/api/bargain/list')<OfOrder, Deal.BargainRound[]>

export const orderQuote = postJson('/ly/api/order/quote')<Deal.QuoteChoice, Deal.QuoteSnapshot>
export const orderCreate = postJson('/ly/api/order/create')<NewOrder, Partial<Ly.LyOrderRow>>
export const orderDetail = get('/ly/api/order/detail')<OfOrder, Deal.LyOrder>
export const orderMine = get('/ly/api/order/mine')<Paging, Listing<Ly.LyOrderRow>>
export const paySubmit = postJson('/ly/api/order/pay/submit')<OfOrder & Deal.Paying, Deal.LyPayAnswer>
/**
 * Run this before `refundApply`: its `refundScene` tells whether the member can apply at all.
 */
export const refundPreview = post('/ly/api/order/refund/preview')<OfOrder, Deal.RefundPreview>
export const refundApply = post('/ly/api/order/refund/apply')<RefundWish, Partial<Deal.RefundRecord>>
export const refundList = get('/ly/api/order/refund/list')<OfOrder, Deal.RefundRecord[]>

export const meetAppoint = postJson('/ly/api/meet/appoint')<OfOrder & Deal.Arrangement, Deal.Appointment>
/**
 * Needs the `appointId` from `meetAppoint` or `meetDetail`. It is optional in `Appointment`, and
 * `meetDetail` may answer null, so check both first.
 */
export const meetConfirm = postJson('/ly/api/meet/confirm')<Deal.Attendance, Deal.Appointment>
export const meetDetail = get('/ly/api/meet/detail')<OfOrder, Deal.Appointment | null>
export const meetNoShow = postJson('/ly/api/meet/no-show')<{ appointId: Id; feedback: string }>
export const disputeCreate = postJson('/ly/api/dispute/create')<OfOrder & Deal.Complaint>
export const disputeList = get('/ly/api/dispute/list')<OfOrder, Deal.LyDispute[]>
export const reviewSubmit = postJson('/ly/api/review/submit')<OfOrder & Deal.NewReview>
export const reviewList = get('/ly/api/review/list')<OfOrder, Deal.LyReview[]>
