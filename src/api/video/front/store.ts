import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

/** Shop whose goods the member may show in works, or has applied to show. */
export interface BoundStore {
  storeId: Id
  storeName: string
  storeLogo?: string
  /** 1 applied, 2 refused, 3 bound, 4 unbound, 5 withdrawn. */
  bindState: Id
  bindStateValue: string
  memberMobile?: string
}

interface Applicant {
  storeId: Id
  mobile: string
}

/** `listType` 0 returns the bindings in every state. */
export const videoStoreGetMyBindStore = get('v3/video/front/video/store/getMyBindStore')<
  { memberId?: Id; listType: number; pageSize: number; current?: number; storeName?: string },
  { list: BoundStore[] | null }
>

export const videoStoreGetSmsCode = post('v3/video/front/video/store/getSmsCode')<Applicant>

export const videoStoreGetSmsCodeForUnBindStore = post('v3/video/front/video/store/getSmsCodeForUnBindStore')<{
  mobile: string
}>

export const videoStoreBindStore = post('v3/video/front/video/store/bindStore')<Applicant & { smsCode: string }>

export const videoStoreUnbindStore = post('v3/video/front/video/store/unbindStore')<Applicant & { smsCode: string }>

export const videoStoreCancelBindStore = post('v3/video/front/video/store/cancelBindStore')<Applicant>
