/*
 * Adds the goods, queue promotion, cash-back page and coupons for paying at a shop, and sets the
 * queries with which its pages open. The payment queries are built from the world at opening time,
 * so they follow the seeded goods.
 */
import { defineArea } from '../../area'
import { ofOrder } from '../order/seed'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import type { Goods } from '../goods/records'
import {
  makeCoupons,
  makeOwnCoupons,
  makeQueue,
  makeQueuePage,
  makeQueueTill,
  QUEUE,
  queueTillOf,
  tillOf,
} from './seed'

/**
 * The store of the goods must be in the world, since its name is read without a check.
 */
const of = (world: World, { goodsId, defaultProductId, storeId }: Goods) =>
  `goodsId=${goodsId}&productId=${defaultProductId}&storeName=${storeOf(world, storeId)!.storeName}`

export default defineArea({
  adds: {
    goods: makeQueueTill,
    activities: makeQueue,
    cashbacks: makeQueuePage,
    coupons: makeCoupons,
    memberCoupons: makeOwnCoupons,
  },
  openings: {
    '/expackage/order/pay_offline': {
      // Goods and promotion must match: `makeQueue` ties `QUEUE` to the goods that `queueTillOf`
      // finds.
      query: (world) => `${of(world, queueTillOf(world))}&promotionId=${QUEUE}&promotionType=602`,
    },
    '/expackage/order/pay_packet_offline': { query: (world) => `${of(world, tillOf(world))}&redPacketType=2` },
    '/expackage/order/success_offline': { query: ofOrder(40) },
    '/pages/money/money': {},
    '/pages/money/pay': {},
    '/pages/money/paySuccess': {},
  },
})
