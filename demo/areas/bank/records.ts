/** What the platform asks the bank to have confirmed. */
export interface BankRequest {
  /** Says whose it is: each area hears only its own codes. */
  trxCode: string
  /** What the bank's page asks. */
  title: string
  pageRetUrl: string
  /** What it is about, such as `orderSn`. */
  subject: Record<string, string | number>
}

declare module '../../world' {
  interface Events {
    /** The user has confirmed on the bank's page. A listener that refuses is shown there. */
    'bank-confirmed': BankRequest
  }
}
