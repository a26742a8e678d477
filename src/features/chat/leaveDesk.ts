import { hostRecord } from '@/utils/app-event'
import { toHostOrBack } from '@/utils/hostReturn'
import { $back } from '@/utils/navigation'

/** Goes back from the shop's chat, or to the seller's home if a push notification has opened it as the only page. */
export const leaveDesk = () => (hostRecord() ? toHostOrBack() : $back())
