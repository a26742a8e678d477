import { postJson } from '@/api/call'

export interface Complaint {
  reportContent: string
  /** Type of a complaint (投诉), or in `reportType` the type of a report (举报). The other field is empty. */
  complaintType: string
  reportType: string
  /** Paths of uploaded pictures, joined by ",". */
  images: string
}

export const memberComplaintAdd = postJson('v3/member/front/memberComplaint/add')<Complaint>
