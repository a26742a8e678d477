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
  /** Of withdrawals: 1 authorised, 2 not applied for, 3 expired. */
  authStatus: 1 | 2 | 3
}

export interface Bill {
  billId: number
  billSn: string
  state: number
  /** The cycle, in milliseconds. The bill is issued at its end. */
  from: number
  to: number
  /** The clock moves a bill of state 10, 1 or 11 on then; 0 for never. */
  movesAt: number
  orders: BillOrder[]
  remarks?: string
  paymentRemark?: string
  paymentEvidence?: string
}

/** A shop's money. Read it with `ledgerOf`. */
export interface Ledger {
  storeId: number
  /** Both newest first. */
  bills: Bill[]
  flows: VendorWithdrawFlow[]
  /** Cents that can be withdrawn. */
  free: number
  /** 1 waiting, 2 passed, 3 refused. */
  audit?: { state: number; accounts: BillAccount[]; refuseReason: string }
}

/** A shop's bills are numbered from its first. */
export const billNumber = (storeId: number, count: number) => {
  const billId = storeId * 1000 + count
  return { billId, billSn: `JS2026${billId}` }
}

/** Of the seeded bills, the one that waits for its shop. */
export const BILL_TO_CONFIRM = 11

declare module '../../../world' {
  interface World {
    /** Read one with `depositoryOf`. */
    depositories: Depository[]
    ledgers: Ledger[]
  }
}
