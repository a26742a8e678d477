import type { Amount } from './types'

// Amounts are numbers or strings in yuan. Sums are made in whole cents, to avoid rounding errors.
export const toCents = (amount: Amount | null | undefined) => Math.round((Number(amount) || 0) * 100)
export const toYuan = (cents: number) => (cents / 100).toFixed(2)
/** Formats an amount with two decimals: 5 becomes "5.00". */
export const twoDecimals = (amount: Amount | null | undefined) => toYuan(toCents(amount))
export const addMoney = (...amounts: (Amount | null | undefined)[]) =>
  toYuan(amounts.reduce<number>((sum, amount) => sum + toCents(amount), 0))
export const subtractMoney = (from: Amount | null | undefined, ...amounts: (Amount | null | undefined)[]) =>
  toYuan(amounts.reduce<number>((rest, amount) => rest - toCents(amount), toCents(from)))
export const multiplyMoney = (amount: Amount | null | undefined, times: number) => toYuan(toCents(amount) * times)
