import { expect, test } from 'vitest'
import { withMore, type GuestCart } from './guestCart'

const goods = { goodsId: 5, productId: 55, goodsName: '米', goodsPrice: 9.9, storeId: 101, storeName: '粮油坊' }
const lines = (cart: GuestCart) =>
  cart.storeCartGroupList.map(({ storeId, promotionCartGroupList }) => [
    storeId,
    ...promotionCartGroupList.flatMap(({ cartList }) =>
      cartList.map(({ productId, buyNum }) => `${productId}x${buyNum}`),
    ),
  ])

test.each([
  [
    'the same product, known by its default id',
    { ...goods, productId: undefined, defaultProductId: '55' },
    [[101, '55x2']],
  ],
  ['another product of the shop', { ...goods, productId: 56 }, [[101, '55x1', '56x1']]],
  [
    'the same product of another shop',
    { ...goods, storeId: 102 },
    [
      [101, '55x1'],
      [102, '55x1'],
    ],
  ],
])('a guest’s cart has the right lines after adding %s', (_, added, expected) => {
  const cart = withMore(undefined, goods)
  expect(lines(withMore(cart, added))).toEqual(expected)
  expect(lines(cart)).toEqual([[101, '55x1']])
})
