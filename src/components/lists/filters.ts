import { plainNumber } from '@/components/forms/cleaning'
import type { Option } from '@/components/controls/types'

export type FilterValue = string | number

/** A text; one of `options`, where '' stands for all; or a period, which gives two keys. */
export type FilterField<Filter> = { label: string; placeholder?: string } & (
  | { key: keyof Filter & string; options?: readonly Option<FilterValue>[]; initial?: FilterValue }
  | {
      period: readonly [start: keyof Filter & string, end: keyof Filter & string]
      /** Days go out from 00:00:00 to 23:59:59, unless they are 'bare'; 'moments' are picked to the second. */
      of?: 'days' | 'bare' | 'moments'
      format?: (range: readonly string[]) => string
      /** Answers what is wrong with a picked period, which is then told and dropped. */
      check?: (range: readonly string[]) => string | undefined
    }
)

export type FilterForm = Record<string, FilterValue | undefined>

/** What the backend is asked: only what is filled in, and no choice that its field offers no more. */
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
