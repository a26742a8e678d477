import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

/** A saved invoice title (发票抬头). */
export interface MemberInvoice {
  invoiceId: Id
  invoiceTitle?: string | null
  /** Missing if the title is for a person. */
  companyName?: string | null
  /** 1 ordinary VAT invoice, 2 special VAT invoice (专用发票). */
  invoiceType: number
  isDefault?: number
}

export interface InvoiceFields {
  isDefault: 0 | 1
  /** 1 goods detail, 2 goods category. */
  invoiceContent: 1 | 2
  /** 1 personal, 2 company. */
  titleType: 1 | 2
  invoiceType: 1 | 2
  invoiceTaxType?: 1 | 2
  invoiceTitle: string
  receiverEmail?: string
  taxCode?: string
  registerAddr?: string
  registerPhone?: string
  bankName?: string
  bankAccount?: string
  receiverName?: string
  receiverMobile?: string
  receiverAddress?: string
}

export const memberInvoiceList = get('v3/member/front/memberInvoice/list')<void, { list: MemberInvoice[] }>

/** Saves an invoice title (发票抬头) and returns its id. */
export const memberInvoiceAdd = post('v3/member/front/memberInvoice/add')<InvoiceFields, number | string>

export const memberInvoiceDel = post('v3/member/front/memberInvoice/del')<{ invoiceIds: Id }>
