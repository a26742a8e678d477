/*
 * Builds orders for tests from shared defaults: unpaid (10), physical goods, not a gift. Changes
 * are spread last and only at the top level, so a nested object given by a test replaces the
 * default one entirely.
 */
import type { BuyerOrder, OrderProduct, OrderRow } from '@/api/business/front/orderInfo'

const record = {
  orderSn: '1',
  parentSn: '2',
  paySn: '3',
  orderState: 10,
  orderStateValue: '',
  orderType: 0,
  orderSubState: 0,
  giftOrderType: 1,
  isVirtualGoods: 1,
  evaluateState: 1,
}

export const lineOf = (line: Partial<OrderProduct> = {}): OrderProduct => ({
  orderProductId: 11,
  goodsId: 12,
  productId: 13,
  goodsName: '',
  productImage: '',
  productNum: 1,
  productShowPrice: '9.90',
  isGift: 0,
  ...line,
})
/** Returns an unpaid order of physical goods as it is in the list, with the given changes. */
export const rowOf = (row: Partial<OrderRow> = {}): OrderRow => ({
  ...record,
  storeId: 5,
  storeName: '',
  goodsNum: 1,
  totalMoney: '9.90',
  orderProductListVOList: [lineOf()],
  ...row,
})
/**
 * The non-empty `childOrdersVOS` is what makes `isDetail` true; `rowOf` has none and so counts as
 * a list order.
 */
export const orderOf = (order: Partial<BuyerOrder> = {}): BuyerOrder => ({
  ...record,
  createTime: '2026-05-01 10:30:45',
  remainTime: 0,
  totalMoney: '9.90',
  actualPayment: '9.90',
  childOrdersVOS: [{ storeId: 5, storeName: '', orderProductListVOList: [lineOf()] }],
  ...order,
})
