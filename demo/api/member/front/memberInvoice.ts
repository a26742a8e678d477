/*
 * Keeps a member's invoice titles: lists, adds and deletes them. All members' invoices share one
 * array in the world, so each call narrows it by `memberId`.
 */
import type * as calls from '@/api/member/front/memberInvoice'
import { ids, sameId, say, whole, type Answers } from '../../../core'

export default {
  'GET v3/member/front/memberInvoice/list': (call) => {
    const { memberId } = call.member()
    const own = call.world.invoices.filter((invoice) => invoice.memberId === memberId)
    // `companyName` isn't stored but derived: a title of type 2 repeats `invoiceTitle` there, and
    // other types get null.
    return {
      list: whole(
        call,
        own.map((invoice) => ({ ...invoice, companyName: invoice.titleType === 2 ? invoice.invoiceTitle : null })),
      ),
    }
  },
  'POST v3/member/front/memberInvoice/add': ({ world, data, member }) => {
    const { memberId } = member()
    const isDefault = Number(data.isDefault) || 0
    // Clears the member's earlier default before the new invoice is added, so the new one is the
    // only default. Adding one that isn't the default leaves the old default in place.
    if (isDefault) for (const invoice of world.invoices) if (invoice.memberId === memberId) invoice.isDefault = 0
    const invoiceId = world.newId()
    const { invoiceTitle, taxCode = '', receiverEmail = '' } = data
    world.invoices.push({
      invoiceId,
      memberId,
      invoiceTitle,
      taxCode,
      receiverEmail,
      isDefault,
      titleType: Number(data.titleType),
      invoiceType: Number(data.invoiceType),
    })
    return invoiceId
  },
  'POST v3/member/front/memberInvoice/del': ({ world, data, member }) => {
    const { memberId } = member()
    // Keeps an invoice if it belongs to someone else or its id wasn't sent, so foreign ids delete
    // nothing.
    world.invoices = world.invoices.filter(
      (one) => one.memberId !== memberId || !ids(data.invoiceIds).some((id) => sameId(id, one.invoiceId)),
    )
    return say('删除成功')
  },
} satisfies Answers<typeof calls>
