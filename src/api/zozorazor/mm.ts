import { get, post, postJson } from '@/api/matchmakingCall'
import type { Paging } from '@/utils/pagedList'
import type { Id } from '@/utils/types'
import type { RightsRecord } from './records'

export const mmOverview = get('/mm/api/home/overview')<void>
export const mmQualification = get('/mm/api/qualification', { quiet: true })<void>
export const mmQualificationSave = postJson('/mm/api/qualification/save')<object>
export const mmSignPromise = postJson('/mm/api/qualification/promise/sign')<object>
export const mmQualUpload = post('/mm/api/qualification/upload')<object>
export const mmQualRemove = post('/mm/api/qualification/remove')<object>
export const mmQualSubmit = postJson('/mm/api/qualification/submit')<object>

export const mmDemandPool = get('/mm/api/demand/pool')<Paging & { sortBy: number }>
export const mmQuoteDetail = get('/mm/api/quote/detail')<object>
export const mmQuoteSubmit = postJson('/mm/api/quote/submit')<object>
export const mmAppointMeet = postJson('/mm/api/meet/appoint')<object>
export const mmOrderDetail = get('/mm/api/order/detail')<{ orderId: Id }>

export const mmMemberRights = get('/mm/api/member/rights')<void, RightsRecord[]>
export const mmMemberOrderCreate = postJson('/mm/api/member/order/create')<object>
export const mmMemberOrderMine = get('/mm/api/member/order/mine')<Paging>
export const mmMemberOrderPay = post('/mm/api/member/order/pay')<object>
export const mmMemberOrderPayStatus = get('/mm/api/member/order/pay/status')<object>
export const mmMemberRefundApply = postJson('/mm/api/member/refund/apply')<{ moId: Id; reason: string }>
