import type { SellerProduct } from '@/api/goods/seller/goodsRecord'
import { recordsIn } from '../values'

/** A booking is one product, and its editor makes it anew. */
const nameOf = ({ productPeriodList, formerId, productId }: SellerProduct) =>
  productPeriodList?.length ? 'booking' : String(formerId ?? productId ?? '')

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
    const isUntouched = !!name && present.has(name) && String(row.productStock) === String(before.get(name))
    return { ...row, formerId: undefined, ...(isUntouched && { productStock: present.get(name) }) }
  })
}
