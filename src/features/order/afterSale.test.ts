/*
 * Checks which after-sale buttons a goods line shows, on which page an after-sale starts, and that
 * a place name stays intact in map links. The order cases name only the fields that matter to them
 * and leave the rest to `orderOf` and `lineOf`.
 */
import { expect, test } from 'vitest'
import type { BuyerOrder, OrderProduct } from '@/api/business/front/orderInfo'
import { afterSaleButtons, applyPlace } from './afterSale'
import { mapAddresses } from '@/utils/mapApps'
import { lineOf, orderOf } from './testing'

/**
 * Satisfies the rule for confirmed services: `afterSaleService` is set and `useState` is 2.
 */
const booked = { afsButton: 100, afterSaleService: 1, useState: 2 }

// The last column lists the expected buttons, with '' for none. The code 301 is not one that
// allows applying, so 'view apply' proves that a confirmed booking can apply whatever its code is.
test.each<[string, Partial<BuyerOrder>, Partial<OrderProduct>, string]>([
  ['paid order', { orderState: 20 }, { afsButton: 100 }, 'apply'],
  ['paid order, no `afsButton`', { orderState: 20 }, { afsButton: null }, ''],
  ['order paid with a red packet', { orderState: 20, lotteryAmount: '5.00' }, { afsButton: 100 }, ''],
  ['completed order', { orderState: 40 }, { afsButton: 100 }, ''],
  [
    'completed order with seven-day return',
    { orderState: 40 },
    { afsButton: 100, isSupportSevenDayReturn: 1 },
    'apply',
  ],
  ['closed order with an after-sale case', { orderState: 50 }, { afsButton: 401 }, 'view'],
  ['gift order', { orderState: 20, giftOrderType: 2 }, { afsButton: 100 }, ''],
  ['free gift (赠品)', { orderState: 20 }, { afsButton: 100, isGift: 1 }, ''],
  ['unconfirmed booking', { orderState: 20, isVirtualGoods: 5 }, { afsButton: 100 }, ''],
  ['confirmed booking', { orderState: 20, isVirtualGoods: 5 }, booked, 'apply'],
  [
    'confirmed booking with an after-sale case',
    { orderState: 20, isVirtualGoods: 5 },
    { ...booked, afsButton: 301 },
    'view apply',
  ],
])('after-sale buttons of a goods line: %s', (_, order, line, expected) => {
  const { canView, canApply } = afterSaleButtons(orderOf(order), lineOf(line))
  expect([canView && 'view', canApply && 'apply'].filter(Boolean).join(' ')).toBe(expected)
})

// The last row has the state 40, which normally leads to `selectService`. The check for bookings
// comes first and sends it to `applyRefund`.
test.each<[Partial<BuyerOrder>, Partial<OrderProduct>, string]>([
  [{ orderState: 20 }, {}, 'applyRefund'],
  [{ orderState: 30 }, {}, 'selectService'],
  [{ orderState: 40, isVirtualGoods: 5 }, booked, 'applyRefund'],
])('the after-sale of order %o starts on the page for its state', (order, line, page) => {
  expect(applyPlace(orderOf(order), lineOf(line))).toMatchObject({ path: `/expackage/order/${page}` })
})

// Unescaped, "&lat=1" would add a second latitude and "#2" would cut off the rest of the link as
// its hash.
test('a place name that contains "&" or "#" does not change the other values in a map link', () => {
  for (const isAndroid of [true, false]) {
    for (const address of mapAddresses(28.4, 119.5, '老街&lat=1#2', isAndroid)) {
      const { searchParams, hash } = new URL(address)
      expect(searchParams.get('poiname') ?? searchParams.get('title')).toBe('老街&lat=1#2')
      // A link without `lat` passes through the fallback, so this checks only the links that have
      // one.
      expect(searchParams.get('lat') ?? '28.4').toBe('28.4')
      expect(hash).toBe('')
    }
  }
})
