/*
 * Keeps the carriers a shop has chosen. The carriers list is common to all shops, and a row in
 * boundCarriers links one shop to one carrier by expressId. Listing joins the two, adding skips
 * links that exist, and deleting removes the link with the given bindId.
 */
import type * as calls from '@/api/seller/seller/express'
import { carriers } from '../../../areas/logistics/carriers'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { ids, paged, refuse, sameId, type Answers } from '../../../core'

const carrier = (id: unknown) =>
  carriers.find(({ expressId }) => sameId(expressId, id)) ?? refuse(255, '物流公司不存在')

export default {
  'GET v3/seller/seller/mobile/express/list': (call) =>
    paged(
      call,
      shopRows(call, call.world.boundCarriers).map(({ bindId, expressId }) => ({
        ...carrier(expressId),
        bindId,
        expressState: 1,
      })),
    ),
  'POST /v3/seller/seller/express/add': (call) => {
    const { world, data, seller } = call
    // The ids are all looked up before the first round, so one unknown id refuses the call with
    // nothing added.
    for (const { expressId } of ids(data.expressIds).map(carrier)) {
      // Checked again in each round, so an id that was sent twice is still bound once.
      if (shopRows(call, world.boundCarriers).some((one) => one.expressId === expressId)) continue
      world.boundCarriers.unshift({ bindId: world.newId(), storeId: seller().storeId, expressId })
    }
  },
  'POST v3/seller/seller/express/del': (call) => {
    const { boundCarriers } = call.world
    boundCarriers.splice(boundCarriers.indexOf(shopRow(call, boundCarriers, 'bindId', call.data.bindId)), 1)
  },
} satisfies Answers<typeof calls>
