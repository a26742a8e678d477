import { expect, test } from 'vitest'
import type { SellerProduct } from '@/api/goods/seller/goodsRecord'
import { withPresentStock } from './stock'

const row = (ids: string, productStock: number) =>
  ({ specInfoList: ids.split('').map((specValueId) => ({ specValueId })), productStock }) as unknown as SellerProduct

const saw = [row('rS', 9), row('rM', 8), row('bS', 7)]
const now = [row('rS', 5), row('rM', 8), row('bS', 6)]

test.each([
  ['an untouched stock takes its present value, a typed one stays', ['rS', 9, 'rM', 8, 'bS', 20], [5, 8, 20]],
  ['so it does where the text of a value was corrected', ['cS', 9, 'cM', 8, 'bS', 7], [5, 8, 6]],
  ['a new value has the stock that was typed', ['rS', 9, 'rM', 8, 'bS', 7, 'bM', 3], [5, 8, 6, 3]],
] as const)('%s', (_, typed, expected) => {
  const rows = typed.flatMap((ids, at) => (at % 2 ? [] : [row(String(ids), Number(typed[at + 1]))]))
  expect(withPresentStock(rows, saw, now).map(({ productStock }) => productStock)).toEqual(expected)
})
