import { hostRecord } from '@/utils/app-event'
import { toHostOrBack } from '@/utils/hostReturn'
import { $back } from '@/utils/navigation'

/** A push opens the shop's chat as the only page; back from there stays on the seller's side. */
export const leaveDesk = () => (hostRecord() ? toHostOrBack() : $back())
