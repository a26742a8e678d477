/*
 * Binds the `/mm/api` endpoints, the matchmaker's side, to typed functions built in the same way
 * as those in ly.ts. They cover qualification, demands and quotes, meetings, and the matchmaker's
 * own packages. Payment and refund types are shared with the members' calls, so a change to them
 * affects both sides.
 */
import { get, post, postJson } from '@/api/matchmakingCall'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { Arrangement, LyOrder, LyPayAnswer, Paying } from './deals'
import type { DemandPoolItem, Offer, Overview, Practice, Qualification, QuoteContext } from './matchmaker'
import type { MemberOrder, OfOrder, PackageRefund, Purchase, RefundWish } from './packages'
import type { RightsRecord } from './records'

/**
 * `versionNo` is required here but optional in `Pledge`, so it has to be checked before signing.
 */
type Signature = { promiseType: number; versionNo: string }
/**
 * The two null fields must be present in the payload, and the type allows no other value for them.
 */
type Quote = Offer & { itemId: number; promiseJson: null; validUntil: null }
type Buying = Purchase & { autoRenew: number }

export const mmOverview = get('/mm/api/home/overview')<void, Overview>
export const mmQualification = get('/mm/api/qualification', { quiet: true })<void, Qualification>
/**
 * Like signing, uploading, removing and submitting, this answers with a `Qualification`, so the
 * caller can replace its copy without reading it again.
 */
export const mmQualificationSave = postJson('/mm/api/qualification/save')<Practice, Qualification>
export const mmSignPromise = postJson('/mm/api/qualification/promise/sign')<Signature, Qualification>
/**
 * Accepts only files of type 2, and takes a `fileKey` rather than the file itself.
 */
export const mmQualUpload = post('/mm/api/qualification/upload')<{ qualType: 2; fileKey: string }, Qualification>
export const mmQualRemove = post('/mm/api/qualification/remove')<{ qualId: Id }, Qualification>
export const mmQualSubmit = postJson('/mm/api/qualification/submit')<Practice, Qualification>

export const mmDemandPool = get('/mm/api/demand/pool')<Paging & { sortBy: number }, Listing<DemandPoolItem>>
export const mmQuoteDetail = get('/mm/api/quote/detail')<{ itemId: number }, QuoteContext>
export const mmQuoteSubmit = postJson('/mm/api/quote/submit')<Quote>
/**
 * Takes a numeric `orderId`, whereas `mmOrderDetail` accepts an `Id`.
 */
export const mmAppointMeet = postJson('/mm/api/meet/appoint')<Arrangement & { orderId: number }>
export const mmOrderDetail = get('/mm/api/order/detail')<{ orderId: Id }, LyOrder>

export const mmMemberRights = get('/mm/api/member/rights')<void, RightsRecord[]>
export const mmMemberOrderCreate = postJson('/mm/api/member/order/create')<Buying, MemberOrder>
export const mmMemberOrderMine = get('/mm/api/member/order/mine')<Paging, Listing<MemberOrder>>
export const mmMemberOrderPay = post('/mm/api/member/order/pay')<OfOrder & Paying, LyPayAnswer>
export const mmMemberOrderPayStatus = get('/mm/api/member/order/pay/status')<OfOrder, LyPayAnswer>
export const mmMemberRefundApply = postJson('/mm/api/member/refund/apply')<RefundWish, PackageRefund>
