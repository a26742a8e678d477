import { mobileRenewDoRenew, type RenewRecord } from '@/api/seller/seller/renew'
import { once } from '@/utils/once'
import { accepted } from '@/utils/request'

export const requestRenewal = ({ duration, gradeId }: Pick<RenewRecord, 'duration' | 'gradeId'>) =>
  once('renewal').send(() => accepted(mobileRenewDoRenew({ duration, gradeId })))
