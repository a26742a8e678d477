/*
 * Checks which step of a delivery is shown for its events, and that a package with almost no data
 * still yields values that can be displayed.
 */
import { expect, test } from 'vitest'
import { deliveryOf } from './rules'

const tracks = (states: (number | string)[]) =>
  states.map((logisticStatus) => ({ logisticStatus, msgTime: '', content: '' }))

// The platform's newest event comes first, so [22, 10] is at 22. A state may be text, as in '50',
// and an unlisted state or no events at all count as on the way. Styles without steps give
// undefined.
test.each([
  ['platform', [10], '已发货'],
  ['platform', [22, 10], '已取货'],
  ['platform', ['50', 10], '已签收'],
  ['platform', [99], '配送中'],
  ['platform', null, '配送中'],
  ['seller_self', [50, 10], '已送达'],
  ['seller_self', [10, 50], '配送中'],
  ['pick_up_store', [10, 50], '已自提'],
  ['pick_up_store', [50, 10], '待自提'],
  ['logistics', [50], undefined],
  ['balloon', [50], undefined],
])('a "%s" delivery with events of state %j is at the step "%s"', (logisticStyle, states, expected) => {
  const { steps, step } = deliveryOf({ logisticStyle, shippingTracks: states && tracks(states) })
  expect(steps[step]).toBe(expected)
})

test('a package without carrier, tracking number, goods or events can be shown', () => {
  expect(deliveryOf({ logisticStyle: 'logistics' })).toMatchObject({
    carrier: '--',
    waybill: '',
    image: '',
    tracks: [],
    goods: [],
  })
})
