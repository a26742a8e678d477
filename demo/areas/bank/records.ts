/** An action that the user must confirm on the bank's page. */
export interface BankRequest {
  /** Kind of action. Each area handles only its own codes. */
  trxCode: string
  /** Question on the bank's page. */
  title: string
  pageRetUrl: string
  /** Ids that the area needs, such as `orderSn`. */
  subject: Record<string, string | number>
}

declare module '../../world' {
  interface Events {
    /** The user has agreed on the bank's page. If a listener refuses, the page shows its message. */
    'bank-confirmed': BankRequest
  }
}
