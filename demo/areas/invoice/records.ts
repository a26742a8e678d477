export interface Invoice {
  invoiceId: number
  memberId: number
  /** 1 personal, 2 company. */
  titleType: number
  /** 1 ordinary VAT invoice, 2 special VAT invoice. */
  invoiceType: number
  invoiceTitle: string
  taxCode: string
  receiverEmail: string
  isDefault: number
}

declare module '../../world' {
  interface World {
    invoices: Invoice[]
  }
}
