import { mobileRenewDoRenew, type RenewRecord } from '@/api/seller/seller/renew'
import { once } from '@/utils/once'
import { accepted } from '@/utils/request'

const renewal = once('renewal', '', { records: '/seller_shops/renew/index' })

export const requestRenewal = ({ duration, gradeId }: Pick<RenewRecord, 'duration' | 'gradeId'>) =>
  renewal.send(() => accepted(mobileRenewDoRenew({ duration, gradeId })))
