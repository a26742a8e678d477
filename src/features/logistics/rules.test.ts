import { expect, test } from 'vitest'
import { deliveryOf } from './rules'

const tracks = (...states: (number | string)[]) =>
  states.map((logisticStatus) => ({ logisticStatus, msgTime: '', content: '' }))

test.each([
  ['platform', tracks(10), '已发货'],
  ['platform', tracks(22, 10), '已取货'],
  ['platform', tracks('50', 10), '已签收'],
  ['platform', tracks(99), '配送中'],
  ['platform', null, '配送中'],
  ['seller_self', tracks(50, 10), '已送达'],
  ['seller_self', tracks(10, 50), '配送中'],
  ['pick_up_store', tracks(10, 50), '已自提'],
  ['pick_up_store', tracks(50, 10), '待自提'],
  ['logistics', tracks(50), undefined],
  ['balloon', tracks(50), undefined],
])('a "%s" delivery with the events %j is at the step "%s"', (logisticStyle, shippingTracks, expected) => {
  const { steps, step } = deliveryOf({ logisticStyle, shippingTracks })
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
