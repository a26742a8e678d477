import { hostRecord } from '@/utils/app-event'
import { toHostOrBack } from '@/utils/hostReturn'
import { $back } from '@/utils/navigation'

/** Leaves a page of the customer service desk (客服中心): returns to the host app if there is one, else goes back. */
export const leaveDesk = () => (hostRecord() ? toHostOrBack() : $back())
