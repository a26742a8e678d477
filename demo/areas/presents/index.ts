/*
 * Sets up the gift area of the demo: an empty list of claim addresses, the seeded gifts, a hook
 * that ends waiting times, and the queries with which the gift pages open. These queries pick
 * orders by giver and gift state, so they depend on what `makeGifts` leaves in the world.
 */
import { defineArea } from '../../area'
import { refuse, sameId } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { endWait, giftStateOf, isWaiting } from '../order/gifts'
import { FRIEND, makeGifts } from './seed'

/**
 * The `!` asserts a match. The seed must hold a gift for each giver and state queried below, or
 * reading `orderSn` throws.
 */
const giftOf = ({ orders }: World, giver: number, state: number) =>
  orders.find((one) => one.memberId === giver && giftStateOf(one) === state)!

export default defineArea({
  records: { giftAddresses: () => [] },
  history: makeGifts,
  hooks: {
    'gift-time': {
      about: 'The time to claim or exchange a gift runs out, for one gift or all',
      fields: { orderSn: '' },
      // An empty `orderSn` selects every waiting gift. A number whose gift is not waiting is
      // refused just like an unknown one.
      run({ world, data }) {
        const orders = world.orders.filter(
          (one) => isWaiting(one) && (!data.orderSn || sameId(one.orderSn, data.orderSn)),
        )
        if (!orders.length) refuse(255, '没有等待中的礼品')
        for (const order of orders) endWait(world, order)
        return { orders: orders.length }
      },
    },
  },
  openings: {
    '/gift/lists': {},
    '/gift/index': {},
    '/gift/details': { query: (world) => `orderSn=${giftOf(world, OWNER, 4).orderSn}&mode=send` },
    '/gift/giftDetail': { query: (world) => `orderGiftId=${giftOf(world, FRIEND, 3).orderSn}` },
    '/gift/openGift': {
      query(world) {
        const { orderSn, createTime } = giftOf(world, FRIEND, 2)
        return `orderGiftId=${orderSn}&createTime=${encodeURIComponent(createTime)}`
      },
    },
  },
})
