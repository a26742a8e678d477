import { mobileRenewDoRenew, type RenewRecord } from '@/api/seller/seller/renew'
import { once } from '@/utils/once'
import { accepted } from '@/utils/request'

/** Until the records have shown how it ended, it asks before it goes out again. */
export const renewal = once('renewal', '', { records: '/seller_shops/renew/index' })

export const requestRenewal = ({ duration, gradeId }: Pick<RenewRecord, 'duration' | 'gradeId'>) =>
  renewal.send(() => accepted(mobileRenewDoRenew({ duration, gradeId })))
