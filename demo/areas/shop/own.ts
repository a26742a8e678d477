import { refuse, sameId, type Call } from '../../core'

type Seller = Pick<Call, 'seller'>

/** Returns the rows that belong to the caller's shop, whatever `storeId` the request contains. */
export function shopRows<Row extends { storeId: number }>(call: Seller, rows: Row[]) {
  const { storeId } = call.seller()
  return rows.filter((row) => row.storeId === storeId)
}

/** Returns a row of the caller's shop: `shopRow(call, world.orders, 'orderSn', data.orderSn)`. Refuses any other. */
export const shopRow = <Row extends { storeId: number }>(call: Seller, rows: Row[], key: keyof Row, id: unknown) =>
  shopRows(call, rows).find((row) => sameId(row[key], id)) ?? refuse(255, '记录不存在')
