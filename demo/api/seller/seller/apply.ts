/*
 * Answers the routes around a shop's application: the years on offer, saving what was sent,
 * reading it back, its progress and the billing account. The work itself is done in the
 * settlement, profile and money areas; the handlers pick the source, such as a change instead of
 * an application for audit type '2'.
 */
import type * as calls from '@/api/seller/seller/apply'
import { submitAccounts } from '../../../areas/seller/money/accounts'
import { changeProcess } from '../../../areas/seller/profile/changes'
import { apply, ownApplication, processOf } from '../../../areas/seller/settlement/applications'
import { OPEN_YEARS } from '../../../areas/seller/settlement/lists'
import { detailOf } from '../../../areas/seller/settlement/profile'
import type { Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/apply/openTime': () => OPEN_YEARS,
  'POST v3/seller/seller/mobile/apply/saveApply': ({ world, member, data }) => void apply(world, member(), data),
  'GET v3/seller/seller/mobile/apply/applyDetail': (call) => {
    // The applyId is stored beside the sent fields, so it is merged into them before detailOf gets
    // them.
    const { sent, applyId } = ownApplication(call)
    return detailOf(call.world, { ...sent, applyId })
  },
  'GET v3/seller/seller/mobile/apply/process': (call) =>
    call.data.storeAuditType === '2'
      ? changeProcess(call.world, call.seller())
      : processOf(call.world, ownApplication(call)),
  'POST v3/seller/seller/mobile/apply/editBillAccount': submitAccounts,
} satisfies Answers<typeof calls>
