/*
 * Checks the rules for refund cases without a page: which buttons a state and return type offer,
 * what a decision sends, and which review rows appear.
 */
import { expect, test } from 'vitest'
import type { SellerAfterSale } from '@/api/business/seller/afterSale'
import { caseButtons, reviewRows, verdictOf } from './rules'

const inState = (state: number, returnType: number, more = {}) =>
  ({ afsSn: 'A', state, returnType, stateValue: '状态', ...more }) as SellerAfterSale

// The third column lists what the buttons open, in the order of the button table. In state 102,
// type 2 can still be refused, while type 1 can only be received.
test.each([
  [100, 1, ['audit']],
  [101, 1, ['audit']],
  [100, 2, ['refusal', 'address']],
  [102, 1, ['receipt']],
  [102, 2, ['refusal', 'receipt']],
  [306, 2, ['bank']],
  [201, 2, []],
])('a case in state %i of type %i offers %j', (state, type, opened) =>
  expect(caseButtons(inState(state, type)).map(({ opens }) => opens)).toEqual(opened),
)

// An approval sends no `isPass` here, as confirming the receipt already says it.
test('once the goods are back, a refusal also confirms that they were received', () => {
  const back = inState(102, 2)
  expect(verdictOf(back, { isPass: true })).toEqual({ afsSn: 'A', isReceive: true })
  expect(verdictOf(back, { isPass: false, remark: '' })).toEqual({
    afsSn: 'A',
    isReceive: true,
    isPass: false,
    remark: '',
  })
})

// Only the values are compared. A platform remark wins over the shop's, and an intervention hides
// both.
test.each([
  [inState(305, 1), ['平台审核通过']],
  [inState(202, 1, { storeRemark: '店', platformRemark: '台' }), ['状态', '台']],
  [inState(200, 1, { storeRemark: '店', isPlatformIntervention: 1 }), ['状态', '用户申请平台介入，平台正在审核']],
  [inState(201, 1), ['状态']],
])('the audit of %o shows %j', (info, lines) => expect(reviewRows(info).map(([, value]) => value)).toEqual(lines))
