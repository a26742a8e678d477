export type Tone = 'brand' | 'red' | 'orange' | 'green' | 'blue' | 'purple' | 'grey'

/** `texts` are rows without a picture; `goods` is one goods, below its picture. */
export type SkeletonShape = 'facts' | 'rows' | 'texts' | 'grid' | 'goods'

/** One of the things that tabs, chips and choice rows offer. */
export interface Option<Value = string | number> {
  value: Value
  label: string
  disabled?: boolean
}

/** Options whose values are their positions. */
export const byPosition = (labels: readonly string[]): Option<number>[] =>
  labels.map((label, value) => ({ value, label }))

export const isChosen = (chosen: unknown, value: unknown) =>
  Array.isArray(chosen) ? chosen.includes(value) : chosen === value

/** The choice after a tap on a value: a list gains or loses it, anything else becomes it. */
export function withChoice<Chosen>(chosen: Chosen, value: unknown) {
  if (!Array.isArray(chosen)) return value as Chosen
  return (chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value]) as Chosen
}
