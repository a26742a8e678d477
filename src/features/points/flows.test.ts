/*
 * Runs the goods page and the confirmation page of a points exchange against a backend that is
 * answered by hand. Mocked requests wait in `backend.asked`, and `answer` resolves one of them and
 * lets the code run on to its next step. Tests therefore start an action with `void`, reply to its
 * requests in the order they want to examine, and then check what was sent and shown. The queue,
 * the addresses and the storage are shared by all tests and reset before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { router, type Address } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { Format } from '@/utils/dates'
import { useExchange } from './confirm/useExchange'
import { usePointsGoods } from './goods/usePointsGoods'

/** Each request waits until the test provides its response. */
const backend = vi.hoisted(() => {
  const asked: { name: string; sent: Record<string, unknown>; reply: (answer: object) => void }[] = []
  // The request is recorded as soon as it is made, so a test can inspect it before replying. The
  // promise never rejects: failures are answers with another `state`.
  const call = (name: string) => (sent: never) => new Promise((reply) => asked.push({ name, sent, reply }))
  return { asked, call, addresses: [] as object[] }
})
// Vitest moves these mocks above the imports. Their factories can use `backend` because
// `vi.hoisted` moves it up as well.
vi.mock('@/api/integral/front/mall', () => ({
  integralMallDetails: backend.call('details'),
  integralMallProductInfo: backend.call('choice'),
}))
vi.mock('@/api/integral/front/orderOperate', () => ({
  integralOrderOperateCheck: backend.call('check'),
  integralOrderOperateConfirm: backend.call('confirm'),
  integralOrderOperateSubmit: backend.call('submit'),
}))
vi.mock('@/api/integral/front/order', () => ({
  integralOrderList: backend.call('list'),
  integralOrderDetail: backend.call('order'),
}))
vi.mock('@/api/integral/front/orderPay', () => ({ integralOrderPayPayInfo: backend.call('payInfo') }))
vi.mock('@/api/member/front/memberAddress', () => ({
  // Addresses are answered at once and do not appear in `asked`. The list is read at each request,
  // so a test can replace it between two of them.
  memberAddressList: async () => ({ state: 200, data: { list: backend.addresses } }),
}))
vi.mock('@/utils/stat', () => ({ ryxStatEvent() {} }))

/**
 * A refusal is a real answer with a message. The tests use a `state` of 504 for a request without
 * a response, which the pages handle differently.
 */
const REFUSED = { state: 255, msg: '不行', data: null }
const ok = <Data = null>(data = null as Data) => ({ state: 200, data })
const calls = (name: string) => backend.asked.filter((one) => one.name === name)
/**
 * Replies to the newest request of that name unless `at` gives a position. If there is no such
 * request, the test fails here.
 */
async function answer(name: string, given: object, at = -1) {
  calls(name).at(at)!.reply(given)
  // A timer fires after the waiting promise callbacks, so the code has reached its next request or
  // its end when this returns.
  await new Promise((resolve) => setTimeout(resolve))
}
const open = <T>(setup: () => T, address: Address) => onPage(setup, router.relaunch(address)!)

beforeEach(() => {
  backend.asked.length = 0
  backend.addresses = []
  storage.clear()
  // Has to follow the clearing of the storage. `goConfirm` goes on only for a member who is logged
  // in.
  storage.set('USER_ACCESS_TOKEN', 'token')
})

/**
 * The product and its marked specification value share one number, so a test can compare what is
 * marked with what is sent.
 */
const choice = (id: number) => ({
  integralGoodsId: 1,
  defaultProduct: { integralProductId: id, productStock: 9 },
  specs: [
    {
      specId: 1,
      specValueList: [1, 2, 3].map((specValueId) => ({ specValueId, checkState: specValueId === id ? '1' : '2' })),
    },
  ],
})

test('the product marked on the page is the one exchanged, even after late, pending or refused choices', async () => {
  const { result: goods } = open(usePointsGoods, '/standard/point/product/detail')
  const marked = () => goods.specs.value[0].specValueList.find(({ checkState }) => checkState === '1')?.specValueId
  await answer('details', ok({ ...choice(1), state: 3 }))
  goods.pressBar()
  // Neither choice is awaited, so two requests are open: position 0 is for value 2 and position 1
  // for value 3.
  for (const specValueId of [2, 3]) void goods.selectSpecVal({ specId: 1, specValueId })
  await answer('choice', ok(choice(3)), 1)
  // The older response arrives last and must not replace product 3.
  await answer('choice', ok(choice(2)), 0)
  void goods.selectSpecVal({ specId: 1, specValueId: 1 })
  await nextTick()
  // The tap is held while value 1 is still loading. The refusal then brings back value 3, and the
  // held tap must not lead to an exchange of it.
  goods.held.value = true
  expect(marked()).toBe(1)
  await answer('choice', REFUSED)
  expect([marked(), calls('check')]).toEqual([3, []])
  void goods.selectSpecVal({ specId: 1, specValueId: 2 })
  // The choice has reset the quantity to 1, so this makes it 2, even before the stock of product 2
  // is known.
  goods.change('add')
  await nextTick()
  goods.held.value = true
  // This time the choice succeeds, so the held tap goes on by itself and sends the check for
  // product 2.
  await answer('choice', ok(choice(2)))
  expect([marked(), calls('check')[0].sent]).toMatchObject([2, { productId: 2, number: 2 }])
  await answer('check', REFUSED)
  expect(shownToast.value?.text).toBe('不行')
})

test('a response to a choice only changes the product, even if it contains other fields of the goods', async () => {
  const { result: goods } = open(usePointsGoods, '/standard/point/product/detail')
  await answer('details', ok({ ...choice(1), state: 3, goodsName: '茶' }))
  void goods.selectSpecVal({ specId: 1, specValueId: 2 })
  // If the null `state` were taken over, the goods would count as no longer on sale and
  // `hindrance` would not be empty.
  await answer('choice', ok({ ...choice(2), state: null, goodsName: null }))
  expect([goods.hindrance.value, goods.productId.value, goods.load.data?.goodsName]).toEqual(['', 2, '茶'])
})

/**
 * The amount is already the last one offered, 300, so the page asks for no second price. An answer
 * with the amount 0 makes it ask again with 300.
 */
const PRICED = ok({
  product: {},
  integralAmount: 300,
  memberIntegral: 500,
  integralList: [100, 200, 300],
  isVirtualGoods: 2,
})

async function confirmation(...answers: object[]) {
  const { result, page } = open(useExchange, {
    path: '/standard/point/product/confirm_order',
    query: { productId: 1, number: 1 },
  })
  // Each answer goes to the newest price request, so further arguments answer the follow-up
  // requests in turn.
  for (const given of answers.length ? answers : [PRICED]) await answer('confirm', given)
  return { ...result, page }
}

test.each([
  ['the last offered amount of points', PRICED, 300],
  ['the amount priced first, if the last one is refused', REFUSED, 0],
])('an exchange is shown and ordered with %s', async (_, second, points) => {
  const { pricing, submitOrder } = await confirmation(ok({ ...PRICED.data, integralAmount: 0 }), second)
  // The first request names no points; the second asks for 300, the last entry of `integralList`.
  expect(calls('confirm').map(({ sent }) => sent.useIntegral)).toEqual([undefined, 300])
  expect(pricing.data?.integralAmount).toBe(points)
  void submitOrder()
  // `submitOrder` sends the order only after this check has been answered.
  await answer('check', ok())
  expect(calls('submit')[0].sent.integral).toBe(points)
  await answer('submit', REFUSED)
})

test('if the price for the last amount of points gets no response, no other price is shown', async () => {
  // A refusal keeps the first price, as tested above, but a missing response leaves no price at
  // all.
  const { pricing } = await confirmation(ok({ ...PRICED.data, integralAmount: 0 }), { state: 504 })
  expect([pricing.failed, pricing.data]).toEqual([true, undefined])
})

test('if the price for other points is refused, the order keeps its points; it is never submitted twice', async () => {
  const { price, submitOrder } = await confirmation()
  void price(100)
  // Can be awaited, because it ends without a request while a price is loading.
  await submitOrder()
  expect(calls('check')).toEqual([])
  await answer('confirm', REFUSED)
  void submitOrder()
  await answer('check', ok())
  await answer('submit', ok({ paySn: '7' }))
  await answer('payInfo', REFUSED)
  // The order exists by now, so this asks for the payment information a second time and sends
  // neither a check nor an order.
  void submitOrder()
  expect(calls('confirm').map(({ sent }) => sent.useIntegral)).toEqual([undefined, 100])
  expect(calls('submit').map(({ sent }) => sent.integral)).toEqual([300])
  expect([calls('check').length, calls('payInfo').length]).toEqual([1, 2])
})

test('an address that is chosen while the price for other points loads does not change these points', async () => {
  const { price, changeAddress, submitOrder } = await confirmation()
  void price(100)
  changeAddress({ addressId: 1 } as never)
  // This answer names 300 points, yet the order must send the 100 that the member chose.
  await answer('confirm', PRICED)
  void submitOrder()
  await answer('check', ok())
  expect(calls('submit')[0].sent.integral).toBe(100)
  await answer('submit', REFUSED)
})

test('if the payment information of an order gets no response, the order list opens', async () => {
  const { submitOrder, page } = await confirmation()
  void submitOrder()
  await answer('check', ok())
  await answer('submit', ok({ paySn: '7' }))
  vi.useFakeTimers()
  // Must not be awaited: `answer` waits for a timer, and with fake timers that one fires only when
  // the clock is advanced below.
  void answer('payInfo', { state: 504 })
  await vi.advanceTimersByTimeAsync(0)
  expect(shownToast.value?.text).toBe('订单已提交，请在订单列表查看')
  await vi.advanceTimersByTimeAsync(2000)
  // Later tests need real timers again, or their calls of `answer` would never finish.
  vi.useRealTimers()
  expect([page.closed, router.current.path]).toEqual([true, '/standard/point/order/list'])
})

test('if an exchange arrived without a response, submitting the same one again asks for confirmation', async () => {
  const first = await confirmation()
  void first.submitOrder()
  await answer('check', ok())
  await answer('submit', { state: 504 })
  // After a submission without a response, the code looks for the order in the list. Finding none
  // does not settle the matter, so the next attempt looks again.
  await answer('list', ok({ list: [] }))

  const second = await confirmation()
  void second.submitOrder()
  await answer('check', ok())
  const line = { productId: 1 }
  // The listed order has the same product, and its details below give the current time as its
  // creation. Together they make it look like the exchange submitted before.
  await answer('list', ok({ list: [{ orderSn: '5', orderState: 20, orderProductList: [line] }] }))
  await answer('order', ok({ createTime: Format(new Date()) }))
  expect(question.value).toMatchObject({ content: '上一笔已提交，是否再提交一笔？' })
  question.value!.answer(false)
  await Promise.resolve()
  // The member declined, so the only submission is the one from the first page.
  expect(calls('submit')).toHaveLength(1)
})

test('a member who leaves before the payment information has loaded is told about the order', async () => {
  const { submitOrder } = await confirmation()
  void submitOrder()
  await answer('check', ok())
  await answer('submit', ok({ paySn: '7' }))
  // The payment information is still unanswered here, so the message has to come from leaving the
  // page.
  router.relaunch('/pages/index/index')
  expect(shownToast.value?.text).toMatch('我的积分订单')
})

test('a changed or deleted address is updated on return, while a running exchange keeps the old one', async () => {
  const home = { addressId: 1, detailAddress: '1号', isDefault: 1 }
  const work = { addressId: 2, detailAddress: '2号', isDefault: 0 }
  backend.addresses = [home, work]
  const { changeAddress, orderAddress, submitOrder, page } = await confirmation()
  // Stands for a return from the address page: the list has changed, the page is shown again, and
  // the timer lets the new addresses arrive.
  const comesBackTo = async (list: object[]) => {
    backend.addresses = list
    page.fire('show')
    await new Promise((resolve) => setTimeout(resolve))
    return orderAddress.value?.detailAddress
  }
  changeAddress(work as never)
  await answer('confirm', PRICED)
  expect(await comesBackTo([home, { ...work, detailAddress: '3号' }])).toBe('3号')
  void submitOrder()
  // The chosen address is gone, so the page falls back to the remaining one. The submission that
  // has already started still sends address 2, as checked below.
  expect(await comesBackTo([home])).toBe('1号')
  await answer('check', ok())
  expect(calls('submit')[0].sent.addressId).toBe(2)
  await answer('submit', REFUSED)
  void submitOrder()
  await answer('check', ok())
  expect(calls('submit')[1].sent.addressId).toBe(1)
  // The list changes during the second submission and no `show` event follows, so the refusal
  // itself must make the page load the addresses again.
  backend.addresses = [work]
  await answer('submit', REFUSED)
  expect(orderAddress.value?.detailAddress).toBe('2号')
})

test('after a price change, going on loads the new price before the order is submitted', async () => {
  const { goNext } = await confirmation()
  void goNext()
  expect(calls('submit')).toEqual([])
  // The new price leads straight to the submission, without another check.
  await answer('confirm', PRICED)
  expect(calls('submit')).toHaveLength(1)
  await answer('submit', REFUSED)
})

test('an earlier order’s invoice is ignored, and a declined or deleted invoice is removed', async () => {
  const { invoice, chooseInvoice, page } = await confirmation()
  // Stores a value as the invoice page would, then returns to the confirmation page and gives the
  // invoice it now has.
  const comesBackWith = (key: string, value: unknown) => {
    storage.set(key, value)
    page.fire('show')
    return invoice.value.invoiceId
  }
  // `chooseInvoice` has not been called yet, so the stored invoice must come from elsewhere.
  expect(comesBackWith('invoice_info', { invoiceId: 4 })).toBe('')
  chooseInvoice()
  expect(comesBackWith('invoice_info', { invoiceId: 5 })).toBe(5)
  expect(storage.get('invoice_info')).toBeUndefined()
  chooseInvoice()
  // Deleting invoice 4 leaves the chosen 5 alone. The text '5' matches the number 5, because ids
  // are compared with `sameId`.
  for (const [deleted, left] of [
    [4, 5],
    ['5', ''],
  ]) {
    router.current.opener.emit('invoiceDeleted', deleted)
    expect(invoice.value.invoiceId).toBe(left)
  }
  comesBackWith('invoice_info', { invoiceId: 6 })
  chooseInvoice()
  // No invoice is stored this time, so the stored `false` is what removes invoice 6.
  expect(comesBackWith('is_need_invoice', false)).toBe('')
})
