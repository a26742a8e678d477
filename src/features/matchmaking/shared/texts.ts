import { parseTime } from '@/utils/countdown'
import { Format } from '@/utils/dates'
import { twoDecimals } from '@/utils/money'
import type { Amount } from '@/utils/types'

/**
 * Some values of `profileStatus`. REJECTED and ALSO_REJECTED both mean 已驳回. RETURNED means 退回补件, even if
 * `supplementRequired` is missing.
 */
export const profileState = { IN_AUDIT: 1, APPROVED: 2, REJECTED: 3, ALSO_REJECTED: 4, RETURNED: 5 }
/** Some values of `orderStatus` in an order for a match. MET: both members have confirmed the meeting. */
export const lyOrderState = { TO_PAY: 2, MET: 6, COMPLETED: 8 }
/** Some values of `orderStatus` in an order for a membership package. */
export const packageOrderState = { TO_PAY: 1, PAID: 2 }

export const fmtMoney = (value?: Amount | null) => ((value ?? '') === '' ? '-' : `¥${twoDecimals(value)}`)

const PATTERNS: Record<string, string> = { 'YYYY-MM-DD': 'yyyy-MM-dd', 'YYYY-MM-DD HH:mm': 'yyyy-MM-dd hh:mm' }

export function fmtDate(value?: string | number | Date | null, pattern = 'YYYY-MM-DD HH:mm') {
  if (!value) return '-'
  const date = value instanceof Date ? value : new Date(parseTime(value))
  if (Number.isNaN(date.getTime())) return String(value)
  return pattern in PATTERNS ? Format(date, PATTERNS[pattern]) : date.toLocaleString()
}

export const badgeText = (count = 0) => (count > 99 ? '99+' : count > 0 ? String(count) : '')

// Matchmaking accepts more mobile numbers than `isMobile` in `@/utils/checks`.
export const isMobile = (text: string) => /^1\d{10}$/.test(text)
export const isSmsCode = (text: string) => /^\d{6}$/.test(text)
export const isLongIdNumber = (text: string) => /^\d{17}[\dXx]$/.test(text)

export const fmtDay = (value?: string | number | null) => fmtDate(value, 'YYYY-MM-DD')

/** Joins the parts that are not empty with " · ". */
export const dotted = (...parts: unknown[]) => parts.filter(Boolean).join(' · ')

/** Returns the first character of a name, without the "*" of a mask. */
export const initialOf = (name: string | undefined, fallback: string) =>
  [...(name ?? '').replace(/\*/g, '')][0] ?? fallback
