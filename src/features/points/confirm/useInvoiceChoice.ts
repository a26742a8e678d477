import { shallowRef } from 'vue'
import { router, usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { sameId } from '@/utils/ids'
import type { Id } from '@/utils/types'

const INVOICE = memberStorage('invoice_info')
const IS_NEEDED = memberStorage('is_need_invoice')
const forgetStored = () => [INVOICE, IS_NEEDED].forEach((key) => storage.remove(key))
const GOODS_DETAIL = 1
const NONE = { invoiceId: '' as Id, text: '不需要发票' }

interface StoredInvoice {
  invoiceId: Id
  invoice_title?: string
  company_name?: string
  invoice_content?: Id
}

/** Provides the choice of an order's invoice. Ignores a stored invoice that was not chosen from this page. */
export function useInvoiceChoice() {
  const invoice = shallowRef(NONE)
  let isAsked = false

  usePage().on('show', () => {
    if (!isAsked) return
    isAsked = false
    const stored = storage.get<StoredInvoice>(INVOICE)
    if (stored) {
      const content = Number(stored.invoice_content) === GOODS_DETAIL ? '商品明细' : '商品类别'
      invoice.value = { invoiceId: stored.invoiceId, text: `${stored.invoice_title || stored.company_name} ${content}` }
    } else if (storage.get(IS_NEEDED) === false) invoice.value = NONE
    forgetStored()
  })

  function chooseInvoice(isVatInvoice?: boolean) {
    // Remove old values now: the invoice page also does so, but the user may leave it earlier.
    forgetStored()
    isAsked = true
    const titles = router.navigate({ path: '/expackage/invoice/myInvoice', query: { isVatInvoice } })
    titles?.channel.on('invoiceDeleted', (id) => {
      if (sameId(id, invoice.value.invoiceId)) invoice.value = NONE
    })
  }

  return { invoice, chooseInvoice }
}
