import { postJson } from '@/api/call'

export interface Complaint {
  reportContent: string
  /** The chosen type is in `complaintType` or in `reportType`. The other one is empty. */
  complaintType: string
  reportType: string
  /** Paths of uploaded pictures, joined by ",". */
  images: string
}

export const memberComplaintAdd = postJson('v3/member/front/memberComplaint/add')<Complaint>
