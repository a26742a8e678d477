export type Tone = 'brand' | 'red' | 'orange' | 'green' | 'blue' | 'purple' | 'grey'

/** `texts` are rows without a picture. `goods` is a goods page: a picture with details below. */
export type SkeletonShape = 'facts' | 'rows' | 'texts' | 'grid' | 'goods'

/** An option of tabs, chips and choice rows. */
export interface Option<Value = string | number> {
  value: Value
  label: string
  disabled?: boolean
}

/** Returns options whose values are their positions. */
export const byPosition = (labels: readonly string[]): Option<number>[] =>
  labels.map((label, value) => ({ value, label }))

export const isChosen = (chosen: unknown, value: unknown) =>
  Array.isArray(chosen) ? chosen.includes(value) : chosen === value

/** Returns the choice after a tap on `value`: an array with the value added or removed, otherwise the value itself. */
export function withChoice<Chosen>(chosen: Chosen, value: unknown) {
  if (!Array.isArray(chosen)) return value as Chosen
  return (chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value]) as Chosen
}
