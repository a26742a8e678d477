import type { Tone } from '@/components/controls/types'

/** The properties of a `FactRow`. */
export interface Fact {
  label: string
  value?: string | number | null
  tone?: Tone
}

type Row = [label: string, value: Fact['value'], shown?: unknown]

/** Returns rows for `FactRow`. A row with a third entry is left out if that is falsy. */
export const factsOf = (...rows: Row[]): Fact[] =>
  rows.filter((row) => row.length < 3 || row[2]).map(([label, value]) => ({ label, value }))
