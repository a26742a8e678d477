/*
 * Registers the lottery area: its draws and records, the prize coupons it adds to the coupon area,
 * a hook that fixes the next result, and the queries of its openings.
 */
import { defineArea } from '../../area'
import { drawOf } from './draws'
import { makeDrawRecords, makeDraws, makePrizeCoupons } from './seed'

export default defineArea({
  records: { draws: makeDraws, drawRecords: makeDrawRecords },
  adds: { coupons: makePrizeCoupons },
  hooks: {
    draw: {
      about: 'Fixes the next result of a draw (1 to 10): a prize from 1 to 6, or 0 for none',
      fields: { drawId: '1', prizeId: '5' },
      // A missing or unreadable `prizeId` becomes 0, so the next draw then wins nothing.
      run: (call) => void (drawOf(call).next = Number(call.data.prizeId) || 0),
    },
  },
  openings: {
    '/standard/lottery/detail': { query: 'drawId=2' },
    '/standard/lottery/lotRec': { query: 'drawId=1' },
    '/standard/lottery/lotter_records': { query: 'drawId=2' },
  },
})
