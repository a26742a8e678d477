import { hostRecord } from '@/utils/app-event'
import { leavePage } from '@/utils/leave'
import { $back } from '@/utils/navigation'

/** A push opens the shop's chat as the only page; back from there stays on the seller's side. */
export const leaveDesk = () => (hostRecord() ? leavePage() : $back())
