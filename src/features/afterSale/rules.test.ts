/*
 * Pins down the texts, actions, deadlines and amounts that the after-sale helpers derive from a
 * case. The builders `info`, `log` and `line` set a few fields and cast the result, so a helper
 * that reads another field finds it undefined.
 */
import { expect, test } from 'vitest'
import type { AfterSaleInfo, CaseLine, CaseLog } from '@/api/business/front/afterSale'
import { settleAmount } from './application'
import { batchRows, rowAmount, stepRow } from './batch'
import { actionOf, deadlineOf, hasAddress, headersOf, stepNotes, timeLeftText, viewOf } from './rules'

const info = (more: Partial<AfterSaleInfo>) =>
  ({ afsType: 1, giftOrderType: 1, orderState: 30, stateValue: '状态', ...more }) as AfterSaleInfo
const log = (state: number, remark = '') => ({ state, remark, stateValue: '平台驳回' }) as CaseLog

// An order state of 60 adds or swaps in "售后中" only for 400 and 302. A rejected case without a log
// has neither title nor note, even if the platform left a remark.
test.each([
  [{ state: 101, orderState: 60 }, '等待商家处理'],
  [{ state: 400 }, '状态'],
  [{ state: 400, orderState: 60 }, '售后中'],
  [{ state: 202, storeRemark: '完好' }, '状态 审核备注：完好'],
  [{ state: 302, orderState: 60, returnLogList: [log(302)], platformRemark: '无据' }, '售后中 平台驳回 审核备注：无据'],
  [{ state: 302, platformRemark: '无据' }, ''],
  [{ state: 300, afsType: 2, returnMoneyAmount: '0.00' }, '状态'],
  [{ state: 300, afsType: 2, returnMoneyAmount: '5.00' }, '退款成功'],
])('the header of a case with %j reads "%s"', (more, text) => {
  const lines = headersOf(info(more)).flatMap(({ title, note }) => [title, note])
  expect(lines.filter(Boolean).join(' ')).toBe(text)
})

test.each([
  [201, 2, 'waybill'],
  [201, 3, undefined],
  [302, 3, 'again'],
  [202, 2, undefined],
  [300, 1, 'trace'],
  [300, 3, undefined],
  [101, 2, 'withdraw'],
])('a case in state %i of type %i offers the action %s', (state, afsType, action) =>
  expect(actionOf(info({ state, afsType }))).toBe(action),
)

test('in a gift case only the receiver can act, and only the giver sees the amounts', () => {
  const gift = info({ giftOrderType: 2, giftMemberId: '7', afsAddress: '村口' })
  expect(viewOf(gift, 7)).toEqual({ amounts: false, actions: true })
  expect(viewOf(gift, 8)).toEqual({ amounts: true, actions: false })
  // The gift lacks `showAddress`, and the last case has the text "null" as its address.
  expect([gift, { ...gift, showAddress: 1 }, info({ afsAddress: 'null' })].map(hasAddress)).toEqual([
    false,
    true,
    false,
  ])
})

test('a deadline ignores its seconds, and the time left is rounded down', () => {
  expect(deadlineOf('2024-05-01 12:30:45')).toBe(+new Date(2024, 4, 1, 12, 30))
  expect(deadlineOf('2024-05-01')).toBe(+new Date(2024, 4, 1))
  // A time without seconds does not match the pattern, so this gives NaN and no text, despite the
  // distant date.
  expect(timeLeftText(deadlineOf('2124-05-01 12:30'))).toBe('')
  expect([93_820_000, 3_599_900, 0].map(timeLeftText)).toEqual([' 1 天 2 小时 3 分钟 ', ' 59 分钟 59 秒', ''])
})

test("the platform's remark is shown at the newest step, unless that step is the platform's refusal", () => {
  const remarked = info({ platformRemark: '已核实' })
  expect(stepNotes(remarked, log(300), true)).toEqual(['平台审核备注：已核实'])
  // A refusal shows the remark of its own log, which is empty here, and not the remark of the
  // case.
  expect(stepNotes(remarked, log(302), true)).toEqual([])
  expect(stepNotes(remarked, log(201), false)).toEqual([])
})

// An empty text counts as the number 0 and is raised to one cent, while "-5" fails the pattern.
test.each([
  ['abc', ''],
  ['-5', ''],
  ['', '0.01'],
  ['0.004', '0.01'],
  ['3.456', '3.46'],
  ['99', '20.50'],
])('if 20.50 can be refunded, the typed amount "%s" becomes "%s"', (typed, held) =>
  expect(settleAmount(typed, 20.5)).toBe(held),
)

const line = (orderProductId: number, productId: number, productNum: number, moneyAmount = 0) =>
  ({ orderProductId, productId, productNum, moneyAmount }) as CaseLine

test('the selection restores earlier choices; rows of one product change together, each up to its own quantity', () => {
  const lines = [line(1, 9, 5, 0.11), line(2, 9, 3, 99.9), line(3, 9, 1)]
  expect(batchRows(lines, '{oops').map(({ sel }) => sel)).toEqual([true, false, false])
  const rows = batchRows(lines, '[{"orderProductId":2,"currNum":1,"sel":true}]')
  expect(stepRow(rows, rows[1], -1)).toBe('不能低于最小限制')
  stepRow(rows, rows[1], 1)
  // The first row changes alone and keeps its 5. The third is a twin of the second, but it holds
  // at its own quantity of 1.
  expect(rows.map(({ currNum }) => currNum)).toEqual([5, 2, 1])
  // The second row is 99.90 × 2 / 3 = 66.60. An amount of 0 gives no text.
  expect(rows.map(rowAmount)).toEqual(['0.11', '66.60', undefined])
})
