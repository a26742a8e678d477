/*
 * Compares the whole object returned by `filterOf` for several forms, using one list of fields
 * with text, option and period entries.
 */
import { expect, test } from 'vitest'
import { filterOf, type FilterField } from './filters'

/**
 * The option's value is the falsy 0, so the second case fails if empty fields are detected by
 * truthiness and not by comparison with ''.
 */
const options = [{ value: 0, label: '支出' }]
const fields: FilterField<Record<string, unknown>>[] = [
  { label: '订单号', key: 'sn' },
  { label: '手机号', key: 'memberMobile' },
  { label: '类型', key: 'type', options },
  { label: '时间', period: ['from', 'to'] },
]

test.each([
  [{ sn: ' ', type: '', from: '' }, {}],
  [
    { sn: ' 12 ', type: 0 },
    { sn: '12', type: 0 },
  ],
  [{ type: 7, hidden: 'x' }, {}],
  [
    { memberMobile: '\u202a+86 138 0013 8000\u202c', sn: '红茶 250 克' },
    { memberMobile: '13800138000', sn: '红茶 250 克' },
  ],
  [{ memberMobile: '138****8000' }, { memberMobile: '138****8000' }],
  [
    { from: '2026-01-02', to: '2026-01-02' },
    { from: '2026-01-02 00:00:00', to: '2026-01-02 23:59:59' },
  ],
])('the form %j is sent as %j', (form, asked) => expect(filterOf(fields, form)).toEqual(asked))
