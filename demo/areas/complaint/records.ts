/*
 * Adds complaints, with their sender and time, to `World`.
 */
import type { Complaint } from '@/api/member/front/memberComplaint'

declare module '../../world' {
  interface World {
    /** Newest first. */
    complaints: (Complaint & { memberId: number; createTime: string })[]
  }
}
