import { expect, test } from 'vitest'
import { filterOf, type FilterField } from './filters'

const options = [{ value: 0, label: '支出' }]
const fields: FilterField<Record<string, unknown>>[] = [
  { label: '订单号', key: 'sn' },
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
    { from: '2026-01-02', to: '2026-01-02' },
    { from: '2026-01-02 00:00:00', to: '2026-01-02 23:59:59' },
  ],
])('the form %j asks for %j', (form, asked) => expect(filterOf(fields, form)).toEqual(asked))
