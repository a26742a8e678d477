type Id = number | string
type Level = 'province' | 'city' | 'district' | 'town' | 'committee' | 'village'

/** Region codes of the six levels; a level that was not chosen is 0, empty or missing. */
export type RegionCodes = { [Name in Level as `${Name}Code`]?: Id | null }
export type RegionNames = { [Name in Level as `${Name}Name`]?: string | null }

/** A receiving address. */
export interface OrderAddress extends RegionCodes {
  addressId: Id
  memberName: string
  telMobile: string
  /** Names of the chosen levels, joined. */
  addressAll: string
  detailAddress: string
  /** 1 or 0. */
  isDefault: number
}

/** Where the member lives. */
export interface HomeAddress extends RegionCodes, RegionNames {
  detailAddress?: string | null
}

/** A stored invoice title. */
export interface MemberInvoice {
  invoiceId: Id
  invoiceTitle?: string | null
  /** Companies only. */
  companyName?: string | null
  /** 1 VAT plain, 2 VAT special. */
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
