import { refuse, sameId, type Call } from '../../core'

type Seller = Pick<Call, 'seller'>

/** The rows of the caller's shop: what a seller's list may show. */
export function shopRows<Row extends { storeId: number }>(call: Seller, rows: Row[]) {
  const { storeId } = call.seller()
  return rows.filter((row) => row.storeId === storeId)
}

/** One of them, such as `shopRow(call, world.orders, 'orderSn', data.orderSn)`. Another shop's is as good as none. */
export const shopRow = <Row extends { storeId: number }>(call: Seller, rows: Row[], key: keyof Row, id: unknown) =>
  shopRows(call, rows).find((row) => sameId(row[key], id)) ?? refuse(255, '记录不存在')
