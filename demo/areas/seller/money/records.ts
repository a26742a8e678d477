import type { BillAccount } from '@/api/seller/seller/apply'
import type { LcgAccount, LcgCard, Remittance } from '@/api/seller/seller/lcgAccount'
import type { VendorWithdrawFlow } from '@/api/seller/seller/withdrawal'
import type { BillOrder } from '@/api/system/seller/bill'

export interface Depository {
  storeId: number
  account: LcgAccount
  /** The main card comes first. */
  cards: LcgCard[]
  remittance?: Remittance
  /** Authorisation of withdrawals: 1 authorised, 2 not applied for, 3 expired. */
  authStatus: 1 | 2 | 3
}

export interface Bill {
  billId: number
  billSn: string
  state: number
  /** Billed period in milliseconds. The bill is issued at its end. */
  from: number
  to: number
  /** When a bill in state 10, 1 or 11 moves to its next state by itself; 0 for never. */
  movesAt: number
  orders: BillOrder[]
  remarks?: string
  paymentRemark?: string
  paymentEvidence?: string
}

/** A shop's bills and money. Read it with `ledgerOf`, which brings it up to date. */
export interface Ledger {
  storeId: number
  /** Bills and flows are sorted newest first. */
  bills: Bill[]
  flows: VendorWithdrawFlow[]
  /** Cents that can be withdrawn. */
  free: number
  /** Changed settlement accounts. `state`: 1 waiting for audit, 2 approved, 3 refused. */
  audit?: { state: number; accounts: BillAccount[]; refuseReason: string }
}

/** Returns id and number of a shop's bill. `count` is 1 for its first bill. */
export const billNumber = (storeId: number, count: number) => {
  const billId = storeId * 1000 + count
  return { billId, billSn: `JS2026${billId}` }
}

/** `count` of the seeded bill that waits for the shop's confirmation. */
export const BILL_TO_CONFIRM = 11

declare module '../../../world' {
  interface World {
    /** Read a shop's account with `depositoryOf`. */
    depositories: Depository[]
    ledgers: Ledger[]
  }
}
