/*
 * Checks the rules behind the red packet form: how days and times are normalised, how the limits
 * per packet complete each other, which message validation returns and what is posted in the end.
 * Tables of input and result drive the pure functions, while other tests run `usePacketForm` on a
 * test page. Those watch the array `sent`, which the mocked `request` fills with the data of POST
 * calls. The array is shared, so a test that reads it must empty it first. `cash` and `filled`
 * supply valid base values, so that a case names only the fields it is about.
 */
import { expect, test, vi } from 'vitest'
import type { GoodsRecord } from '@/api/goods/seller/goodsRecord'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import type { RequestOptions } from '@/utils/request'
import { videoSizeOf } from '../rules'
import { amountRangeHint, calcMaxAmount, calcMinAmount, onAmountInput } from './cash'
import {
  buildEchoTimeStr,
  buildTimeStr,
  expandTimeStrDays,
  getDefaultFairDates,
  onColumnChange,
  wheelsOf,
  windowOf,
} from './days'
import { blankForm, bodyOf, formOf, validateForm, type PacketForm } from './form'
import { calcProductTotalAmount, NO_GOODS, pickedGoods, productOf, withDetails, withValue } from './goods'
import { usePacketForm } from './usePacketForm'

/**
 * Vitest moves `vi.mock` above the imports, so the array is hoisted as well and exists before the
 * mocked module can be used.
 */
const sent: unknown[] = vi.hoisted(() => [])
vi.mock('@/utils/request', async (original) => ({
  ...(await original<object>()),
  // Only POST data is recorded, so loading lists or details leaves `sent` empty. Every request
  // succeeds but carries no data.
  request: async ({ method, data }: RequestOptions) => (method === 'POST' && sent.push(data), { state: 200 }),
}))

// Days are sorted, duplicates disappear and consecutive days join into a range. An open range such
// as "2025-12-31~" counts as its first day, while impossible dates, words and reversed ranges give
// nothing.
test.each([
  ['2025-03-02,2025-03-01~2025-03-03, 2025-03-05', '2025-03-01~2025-03-03,2025-03-05'],
  ['2026-01-01,2025-12-31~', '2025-12-31~2026-01-01'],
  ['2025-02-30,soon,2025-03-04~2025-03-01', ''],
])('the days "%s" are sent as "%s"', (timeStr, sent) => expect(buildTimeStr(expandTimeStrDays(timeStr))).toBe(sent))

test('a packet without `timeStr` gets its days from its dates or times; market days load for two months', () => {
  expect(buildEchoTimeStr({ id: 1, dateList: [{ date: '2025-03-02 00:00:00' }, '2025-03-01'] })).toBe(
    '2025-03-01~2025-03-02',
  )
  expect(buildEchoTimeStr({ id: 1, startTime: '2025-03-01 08:00:00', endTime: '2025-03-01 22:00:00' })).toBe(
    '2025-03-01',
  )
  // Months count from 0 in `Date`, so 11 is December and the second month falls into the next
  // year.
  expect(getDefaultFairDates(new Date(2025, 11, 31))).toBe('2025-12,2026-01')
})

// The end is pushed to one second after the start, except at 23:59:59, where the day has no later
// second. In the last case the start did not move, so an end before it is left for validation to
// refuse.
test.each([
  ['23:00:00', '22:00:00', '23:00:01'],
  ['23:59:59', '22:00:00', '23:59:59'],
  ['08:00:00', '07:00:00', '07:00:00'],
])('turning the wheels from 08:00:00 - 22:00:00 to %s - %s sets the end to %s', (start, end, pushed) =>
  expect(windowOf(onColumnChange(wheelsOf('08:00:00', '22:00:00'), wheelsOf(start, end)))[1]).toBe(pushed),
)

test('typed amounts are cleaned; without a valid setting, videos may have 500 MB', () => {
  expect(['00.5', '.5', '1.2.34', '007', 'a'].map(onAmountInput)).toEqual(['0.5', '0.5', '1.23', '07', ''])
  // An empty object, `null`, broken JSON and a missing setting all lead to the default of 500.
  expect(['{"videoSize":100}', '{}', 'null', '{', null].map(videoSizeOf)).toEqual([100, 500, 500, 500, 500])
})

const cash = (cashPacketCount: string, cashAmountMinimum = '', cashAmountMaximum = '') => ({
  cashAmount: '10.00',
  cashPacketCount,
  cashAmountMinimum,
  cashAmountMaximum,
})

// The total is 10.00 in each case. With 3 packets of at least 2, one packet can get 10 - 2×2 =
// 6.00. With 4 packets of at most 5, the others share 5.00, and 5 / 3 is cut to 1.66. A maximum of
// 9.99 fails because two other packets need 0.01 each. A maximum of 3.33 fails because the
// remaining 6.67 is more than 2×3.33 = 6.66.
test.each([
  [calcMaxAmount, cash('3', '2'), { cashAmountMaximum: '6.00' }],
  [calcMaxAmount, cash('3', '4'), { cashAmountMinimum: '', message: '总金额不足以按最低4.00元分配3个红包' }],
  [calcMaxAmount, cash('3', '0'), {}],
  [calcMaxAmount, cash('1', '10'), { cashAmountMinimum: '10.00', cashAmountMaximum: '10.00' }],
  [calcMinAmount, cash('4', '', '5'), { cashAmountMinimum: '1.66' }],
  [calcMinAmount, cash('3', '', '9.99'), { cashAmountMaximum: '', message: '最高金额不得超过9.98元' }],
  [calcMinAmount, cash('3', '', '3'), { cashAmountMinimum: '', message: '最高金额设置过低，无法分配' }],
  [
    calcMinAmount,
    cash('3', '', '3.33'),
    { cashAmountMinimum: '', message: '最低金额过低，剩余金额超过2个红包最高3.33元' },
  ],
])('a typed limit per packet fills in or clears limits, or changes nothing (case %#)', (assist, form, result) =>
  expect(assist(form)).toEqual(result),
)

// Without limits, three of the four packets take 0.01 each, which leaves 9.97 for the last. 1001
// packets would need 10.01, more than the total, so there is no hint.
test('the hint shows the possible amounts per packet, or nothing if there is less than one cent for each', () =>
  expect([cash('4'), cash('3', '2', '6'), cash('1001')].map(amountRangeHint)).toEqual([
    '单包范围：0.01 ~ 9.97 元',
    '单包范围：2.00 ~ 6.00 元',
    '',
  ]))

/**
 * This form passes validation as it stands. Its days are deliberately out of order, which lets the
 * test of the sent data see them sorted.
 */
const filled: PacketForm = {
  ...blankForm(),
  ...{
    fairId: 1,
    fairName: '古市',
    timeStr: '2025-03-02,2025-03-01',
    coverImage: 'c',
    videoUrl: 'v',
    description: '来',
  },
  ...{ ...cash('4', '1.66', '5.00'), allocationRule: 2, lotteryRequiredPeople: '9', validitySeconds: '24' },
}
const ownCount = (winnerCount: string) => ({ winnerCountType: 2, winnerCount })

// The second row breaks two rules and shows that the missing video is reported before the empty
// amount. For a minimum of 1.67 and a maximum of 5, the other three packets need 5.01 but only
// 5.00 remains. An equal split of 0.03 among 4 packets is below one cent. Five winners pass the
// check against 9 people but exceed the 4 packets.
test.each<[Partial<PacketForm>, string | undefined]>([
  [{}, undefined],
  [{ videoUrl: '', cashAmount: '' }, '请上传探店红包视频'],
  [cash('4', '0.00', '5'), '请输入有效的红包金额'],
  [cash('4', '3', '5'), '总金额不得低于12.00元（4×3.00）'],
  [cash('4', '1', '2'), '总金额不得超过8.00元（4×2.00），请调高最高金额'],
  [cash('4', '1.67', '5'), '最高金额过高，剩余金额不足3个红包最低1.67元'],
  [cash('1', '9', '10'), '只有1个红包时，单包金额应等于总金额10.00元'],
  [{ usageStartTime: '23:59:59' }, '使用开始时间必须早于结束时间'],
  [ownCount(''), '请输入中奖人个数'],
  [ownCount('1.5'), '请输入中奖人个数'],
  [{ cashAmount: '0.03', allocationRule: 1 }, '单包不得低于0.01元'],
  [ownCount('10'), '开奖人数需大于等于中奖人个数'],
  [ownCount('5'), '中奖人数不得大于现金红包个数'],
  [{ redPacketType: 2 }, '请选择商品'],
  [{ validitySeconds: '1.5' }, '请输入红包有效期（正整数小时）'],
])('checking a form with %o returns %s', (more, message) => expect(validateForm({ ...filled, ...more })).toBe(message))

// In the first case the other nine packets share 100 - 30 = 70, and 70 / 9 is cut to 7.77. In the
// second, a single packet must hold the whole total, so the typed 50 becomes 100.
test.each([
  ['10', '5.00', '30', 7.77, 30],
  ['1', '100.00', '50', 100, 100],
])('%s packets of %s to %s yuan: "save" first shows a correction, then submits it', async (...row) => {
  const [cashPacketCount, cashAmountMinimum, typed, low, high] = row
  sent.length = 0
  const { result: packet } = onPage(() => usePacketForm({}))
  const shares = { cashAmount: '100.00', cashPacketCount, cashAmountMinimum, cashAmountMaximum: '' }
  // Later sources win in `Object.assign`, so `shares` replaces the amounts of `filled`. Ten
  // packets mean ten winners here, hence the 10 people instead of 9.
  Object.assign(packet.form, filled, shares, { lotteryRequiredPeople: '10' })
  packet.leaveBound('cashAmountMinimum')
  // Imitates the start of a tap. The first tap both leaves the input and presses "save", so the
  // correction belongs to it. The second is a new tap, made after the range was shown, and may
  // submit.
  const touch = () => document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))

  packet.form.cashAmountMaximum = typed
  touch()
  packet.leaveBound('cashAmountMaximum')
  await packet.onSave()
  expect(sent).toEqual([])
  expect(shownToast.value?.text).toBe(`单包范围：${low.toFixed(2)} ~ ${high.toFixed(2)} 元，请确认后再提交`)
  touch()
  void packet.onSave()
  await vi.waitFor(() => expect(sent).toMatchObject([{ cashAmountMinimum: low, cashAmountMaximum: high }]))
})

test('a user who leaves while the details of the goods are loading submits nothing', async () => {
  sent.length = 0
  const { result: packet, close } = onPage(() => usePacketForm({}))
  const goods = { ...NO_GOODS, goodsId: 1, goodsPrice: '3.00', goodsStock: 9 }
  // The goods enter the form after setup, so their details have not been requested yet and
  // `onSave` has to load them first.
  Object.assign(packet.form, filled, { redPacketType: 2, goods, productQuantity: '2' })
  const saving = packet.onSave()
  // Closes the page while `onSave` still waits for the details. The promise must nevertheless
  // settle, or the next line would hang.
  close()
  await saving
  expect(sent).toEqual([])
})

test('editing a packet without an audit number keeps its id and days; a saved form sends the same data again', () => {
  const body = bodyOf(filled, {})
  expect(body).toMatchObject({ adName: ' ', timeStr: '2025-03-01~2025-03-02', winnerCount: 4, cashAmountMinimum: 1.66 })
  // The id 7 is not in the result because the second `bodyOf` gets an empty origin: the id to send
  // comes from the origin, not from the form.
  expect(bodyOf(formOf({ ...body, id: 7 }), {})).toEqual(body)
  expect(bodyOf({ ...filled, allocationRule: 1 }, {})).not.toHaveProperty('cashAmountMinimum')
  // 'stored' is no valid date, so finding it in the result proves that the days of the record were
  // passed on and not rebuilt from the form.
  const record = { id: 7, timeStr: 'stored' }
  const origins = [{ record }, { record, psn: 'p' }, { record: { ...record, adLotteryId: 3 }, psn: 'p' }]
  expect(origins.map((origin) => bodyOf(filled, origin)).map(({ id, psn, timeStr }) => [id, psn, timeStr])).toEqual([
    [7, undefined, 'stored'],
    [undefined, 'p', body.timeStr],
    [undefined, 'p', 'stored'],
  ])
})

const value = (specValueId: string) => ({ specValueId, specValue: specValueId })
const specInfoList = [
  ['red', 'blue'],
  ['S', 'L'],
].map((ids, specId) => ({ specId, specName: '', specValueList: ids.map(value) }))
/**
 * Each key lists the value ids of one product, separated by spaces. Product ids count from 1 in
 * the order of the keys, and prices start at 10.
 */
const shirts = (...keys: string[]): GoodsRecord => ({
  specInfoList,
  productList: keys.map((key, at) => ({
    productId: at + 1,
    productPrice: 10 + at,
    specInfoList: key.split(' ').map(value),
  })),
})

// The first values, red and S, are chosen by default. In the first case that is the third product,
// and L leads to the second. Empty ids make the position decide: red S comes first, red L second.
// In the last case ids exist but none match red L, so no product is found.
test.each([
  [shirts('blue L', 'red L', 'red S', 'blue S'), 3, 2],
  [shirts('', '', '', ''), 1, 2],
  [shirts('red S', 'blue L'), 1, undefined],
])('a product is found by its value ids, or else by its position (case %#)', (record, first, large) => {
  const goods = withDetails(NO_GOODS, record)
  expect([goods, withValue(goods, 1, 'L')].map((one) => productOf(one)?.productId)).toEqual([first, large])
})

test('the product from the picker or from the record stays selected; sale prices are ignored', () => {
  const record = shirts('red S', 'red L', 'blue S', 'blue L')
  // The picker hands over the product id as text while the record has numbers, so the comparison
  // must accept both.
  const handed = pickedGoods({ ...NO_GOODS, productId: '3', goodsSpecList: record.productList! })
  expect(productOf(handed)?.productId).toBe(3)
  expect(withDetails(handed, record, '', true).chosen).toEqual(['blue', 'S'])
  // Wanted value ids take precedence over the product that was handed over, and their order does
  // not matter.
  expect(withDetails(handed, record, 'L,red', true).chosen).toEqual(['red', 'L'])
  const onSale = withDetails(NO_GOODS, {
    productList: [{ productPrice: 12.5, productSaleList: [{ productPrice: 9 }] }],
  })
  expect([onSale.goodsPrice, calcProductTotalAmount(onSale, '3')]).toEqual(['12.50', '37.50'])
})

test('another specification is an unsaved change, even if the same quantity is typed again', async () => {
  router.relaunch('/seller_packet/index')
  const page = router.navigate('/seller_packet/add')!
  page.scroller = document.createElement('div')
  const goods = withDetails({ ...NO_GOODS, goodsId: 1 }, shirts('red S', 'red L', 'blue S', 'blue L'))
  const { result: packet, close } = onPage(() => usePacketForm({}), page)
  Object.assign(packet.form, { redPacketType: 2, goods, productQuantity: '2' })
  page.scroller.dispatchEvent(new Event('pointerdown'))
  // Choosing a value clears the quantity. Typing 2 again restores it, so the chosen specification
  // is the only difference left to trigger the warning.
  packet.handleSelectSpecValue(0, 'blue')
  packet.form.productQuantity = '2'
  expect(router.back()).toBe(false)
  close()
})
