import type { SellerProduct } from '@/api/goods/seller/goodsRecord'
import { recordsIn } from '../values'

/** Returns a key that a product keeps during editing. A booking has only one product, which loses its id. */
const nameOf = ({ productPeriodList, formerId, productId }: SellerProduct) =>
  productPeriodList?.length ? 'booking' : String(formerId ?? productId ?? '')

const stocksOf = (products: unknown) =>
  new Map(recordsIn<SellerProduct>(products).map((product) => [nameOf(product), product.productStock]))

/**
 * Returns the products to save. A stock that the seller has not changed takes its current value. Otherwise pieces that
 * were sold during editing would be offered again.
 */
export function withPresentStock(rows: SellerProduct[], saw: unknown, now: unknown): SellerProduct[] {
  const [before, present] = [stocksOf(saw), stocksOf(now)]
  return rows.map((row) => {
    const name = nameOf(row)
    const isUntouched = !!name && present.has(name) && String(row.productStock) === String(before.get(name))
    return { ...row, formerId: undefined, ...(isUntouched && { productStock: present.get(name) }) }
  })
}
