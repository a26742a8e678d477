import { plainNumber } from '@/components/forms/cleaning'
import type { Option } from '@/components/controls/types'

export type FilterValue = string | number

/** A field of a filter: a text, one of `options` ('' means all), or a period with two keys. */
export type FilterField<Filter> = { label: string; placeholder?: string } & (
  | { key: keyof Filter & string; options?: readonly Option<FilterValue>[]; initial?: FilterValue }
  | {
      period: readonly [start: keyof Filter & string, end: keyof Filter & string]
      /** 'days' are sent with the times 00:00:00 and 23:59:59, 'bare' days without times. 'moments' include a time. */
      of?: 'days' | 'bare' | 'moments'
      format?: (range: readonly string[]) => string
      /** Returns an error message for a chosen period. The message is shown and the period removed. */
      check?: (range: readonly string[]) => string | undefined
    }
)

export type FilterForm = Record<string, FilterValue | undefined>

/** Returns the filter for the backend. Leaves out empty fields, and choices that are no longer among the options. */
export function filterOf<Filter>(fields: readonly FilterField<Filter>[], form: FilterForm) {
  const pairs = fields.flatMap((field): [string, FilterValue][] => {
    if ('key' in field) {
      const value = form[field.key] ?? field.initial ?? ''
      if (!field.options) {
        const text = String(value).trim()
        return [[field.key, /mobile|phone/i.test(field.key) ? plainNumber(text) : text]]
      }
      return field.options.some((option) => option.value === value) ? [[field.key, value]] : []
    }
    const times = (field.of ?? 'days') === 'days' ? [' 00:00:00', ' 23:59:59'] : ['', '']
    return field.period.map((key, at) => [key, form[key] ? form[key] + times[at] : ''])
  })
  return Object.fromEntries(pairs.filter(([, value]) => value !== '')) as Partial<Filter>
}
