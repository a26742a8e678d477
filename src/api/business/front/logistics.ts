import { get } from '@/api/call'

/** Tracking of a parcel that the buyer sent back. */
export interface AfsTrace {
  expressName?: string
  expressNumber?: string
  goodsImage?: string
  routeList?: { remark: string; acceptTime: string }[] | null
}

export const logisticsAfsGetTrace = get('v3/business/front/logistics/afs/getTrace')<{ afsSn: string }, AfsTrace>
