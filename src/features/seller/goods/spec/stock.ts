import type { SellerProduct } from '@/api/goods/seller/goodsRecord'
import { recordsIn } from '../values'
import { keyOf } from './matrix'

/** A booking is one product, whatever its values. */
const nameOf = ({ productPeriodList, specInfoList }: SellerProduct) =>
  productPeriodList?.length ? 'booking' : keyOf(specInfoList)

const stocksOf = (products: unknown) =>
  new Map(recordsIn<SellerProduct>(products).map((product) => [nameOf(product), product.productStock]))

const differInOne = (one: string, other: string) => {
  const [ids, others] = [one.split('_'), other.split('_')]
  return ids.length === others.length && ids.filter((id, at) => id !== others[at]).length === 1
}

/**
 * The rows as they may be saved: a stock that still stands as the seller `saw` it takes its present value, or else what
 * was sold while he edited would be on sale again.
 */
export function withPresentStock(rows: SellerProduct[], saw: unknown, now: unknown): SellerProduct[] {
  const [before, present] = [stocksOf(saw), stocksOf(now)]
  const names = rows.map(nameOf)
  const gone = [...before.keys()].filter((name) => !names.includes(name))
  return rows.map((row, at) => {
    // A value whose text was corrected has another id now.
    const former = before.has(names[at]) ? [names[at]] : gone.filter((name) => differInOne(name, names[at]))
    const isUntouched = former.length === 1 && String(row.productStock) === String(before.get(former[0]))
    return isUntouched && present.has(former[0]) ? { ...row, productStock: present.get(former[0]) } : row
  })
}
