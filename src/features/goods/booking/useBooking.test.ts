/*
 * Runs `useGoodsDetail` and `useBooking` together on a page, with stubbed requests and a fake
 * clock, and follows the number of rooms through reloads and choices of days. The two share
 * `state`: after the goods load, it holds the preset stay, and confirming other days changes the
 * stay and the number of rooms.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { GoodsData, ProductAnswer } from '@/api/goods/front/goods'
import { onPage } from '@/platform/page/testing'
import { newGoodsState } from '../state'
import { NOW } from '../testing'
import { useGoodsDetail } from '../useGoodsDetail'
import { useBooking } from './useBooking'

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

/** A room that is free from 11 to 15 May. It is booked for the first night unless the buyer chooses other days. */
const room = {
  defaultProduct: { productId: 1, productPrice: 80, productStock: 9, getSpecValueIds: '5' },
  productPeriodList: [11, 12, 13, 14, 15].map((day) => ({ useDate: `2026-05-${day}`, periodPrice: 80 })),
  defaultProductPeriod: { useDateStart: '2026-05-11', useDateEnd: '2026-05-12' },
} satisfies ProductAnswer

async function openRoom() {
  const state = newGoodsState({ productId: '1', goodsId: '1' })
  const { result, close } = onPage(() => {
    const goods = useGoodsDetail(state, {
      goods: () => Promise.resolve({ state: 200, data: { ...room, goodsId: 1, goodsName: '', state: 3 } as GoodsData }),
      product: () => Promise.resolve({ state: 200, data: room }),
      activity: () => Promise.resolve({ state: 200, data: null }),
    })
    return { goods, booking: useBooking({ ...goods, state, requireMember: () => true }) }
  })
  onTestFinished(close)
  const load = async () => {
    await result.goods.getGoodsDetailDynamic()
    // Advances by no time, but lets the pending promises settle.
    await vi.advanceTimersByTimeAsync(0)
  }
  await load()
  return { state, load, booking: result.booking }
}

test('a background reload keeps the number of rooms, and other days reset it to one', async () => {
  const { state, load, booking } = await openRoom()
  const chooseNights = (...days: number[]) => {
    const cells = booking.calendar.flatMap(({ date }) => date)
    // Two taps make a stay, because a tap after a complete stay starts a new one.
    for (const day of days) booking.onSelect(cells.find(({ date }) => date === day)!)
    booking.confirm()
  }
  state.currentSpecNum = 2
  await load()
  // The preset stay, May 11 to 12, counts two days with the checkout.
  expect([state.calendarData.length, state.currentSpecNum]).toEqual([2, 2])

  chooseNights(12, 14)
  await vi.advanceTimersByTimeAsync(0)
  expect([state.calendarData.length, state.currentSpecNum]).toEqual([3, 1])

  state.currentSpecNum = 2
  // The calendar is open during this reload, so the response arrives before the new days are
  // chosen. The change of stay must still reset the number of rooms.
  booking.setShowCalendar()
  await load()
  chooseNights(11, 14)
  await vi.advanceTimersByTimeAsync(0)
  expect([state.calendarData.length, state.currentSpecNum]).toEqual([4, 1])
})
