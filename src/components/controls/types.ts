export type Tone = 'brand' | 'red' | 'orange' | 'green' | 'blue' | 'purple' | 'grey'

/** One of the things that tabs, chips and choice rows offer. */
export interface Option<Value = string | number> {
  value: Value
  label: string
  disabled?: boolean
}

/** Options whose values are their positions. */
export const byPosition = (labels: readonly string[]): Option<number>[] =>
  labels.map((label, value) => ({ value, label }))
