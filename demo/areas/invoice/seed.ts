/*
 * Seeds three invoice titles for the owner account, of which only the personal one is the default.
 */
import { OWNER } from '../account/seed'
import type { Invoice } from './records'

export function makeInvoices(): Invoice[] {
  // Shared defaults; each row spreads them first, so its own fields win.
  const invoice = { memberId: OWNER, invoiceType: 1, taxCode: '', receiverEmail: 'qiuyue@example.com', isDefault: 0 }
  return [
    { ...invoice, invoiceId: 401, titleType: 1, invoiceTitle: '陈秋月', isDefault: 1 },
    { ...invoice, invoiceId: 402, titleType: 2, invoiceTitle: '西坑村经济合作社', taxCode: 'N2331124MF0123456X' },
    {
      ...invoice,
      invoiceId: 403,
      titleType: 2,
      invoiceTitle: '松阳秋月民宿有限公司',
      taxCode: '91331124MA2E1A2B3C',
      invoiceType: 2,
    },
  ]
}
