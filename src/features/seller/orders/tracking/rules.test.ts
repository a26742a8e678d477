/*
 * Checks the current step and the button of a parcel together, for each delivery style.
 */
import { expect, test } from 'vitest'
import { buttonOf, stepsOf } from './rules'

// Statuses come as strings or numbers, and both must work. In the `pick_up_store` row, order state
// 40 decides the step although the status is still 10.
test.each([
  ['platform', '10', '30', '已下单', '取消订单'],
  ['logistics', 10, '30', undefined, undefined],
  ['platform', '22', '30', '已接单', '确认送达'],
  ['platform', 45, '30', '配送中', '确认退回'],
  ['platform', 55, '30', '已签收', '确认退回'],
  ['pick_up_store', 10, '40', '已自提', undefined],
  ['seller_self', '50', undefined, '已送达', undefined],
])(
  'a "%s" delivery with status %s in an order of state %s is at "%s" and has the button "%s"',
  (logisticStyle, logisticStatus, orderState, step, button) => {
    const { titles, active } = stepsOf({ logisticStyle, logisticStatus }, orderState)
    expect([titles[active], buttonOf({ logisticStyle, logisticStatus })?.text]).toEqual([step, button])
  },
)
