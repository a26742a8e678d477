import { postJson } from '@/api/call'

export interface Complaint {
  reportContent: string
  /** One of the two holds the name of the chosen type. */
  complaintType: string
  reportType: string
  /** Paths joined by ",". */
  images: string
}

export const memberComplaintAdd = postJson('v3/member/front/memberComplaint/add')<Complaint>
