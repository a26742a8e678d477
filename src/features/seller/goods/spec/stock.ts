import type { SellerProduct } from '@/api/goods/seller/goodsRecord'
import { recordsIn } from '../values'
import { keyOf } from './matrix'

/** A booking is one product, whatever its values. */
const nameOf = ({ productPeriodList, specInfoList }: SellerProduct) =>
  productPeriodList?.length ? 'booking' : keyOf(specInfoList)

const stocksOf = (products: unknown) =>
  new Map(recordsIn<SellerProduct>(products).map((product) => [nameOf(product), product.productStock]))

/**
 * The rows as they may be saved: a stock that still stands as the seller `saw` it takes its present value, or else what
 * was sold while he edited would be on sale again.
 */
export function withPresentStock(rows: SellerProduct[], saw: unknown, now: unknown): SellerProduct[] {
  const [before, present] = [stocksOf(saw), stocksOf(now)]
  return rows.map((row) => {
    const name = nameOf(row)
    const isUntouched = before.has(name) && String(row.productStock) === String(before.get(name))
    return isUntouched && present.has(name) ? { ...row, productStock: present.get(name) } : row
  })
}
