/*
 * Returns a function that sends a shop renewal through the duplicate guard; only the duration and
 * the grade reach the request.
 */
import { mobileRenewDoRenew, type RenewRecord } from '@/api/seller/seller/renew'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted } from '@/utils/request'

export function useRenewal() {
  const renewal = duplicateGuard('renewal', '', { records: '/seller_shops/renew/index' })
  return ({ duration, gradeId }: Pick<RenewRecord, 'duration' | 'gradeId'>) =>
    renewal.send(() => accepted(mobileRenewDoRenew({ duration, gradeId })))
}
