/*
 * Runs `useDelivery` on a real page route against a fake backend that replaces just the HTTP call.
 * A test sets up `backend`, mounts the page with `open`, submits with `send` and compares
 * `backend.posted`, the list of deliveries and payment code requests in the order they were made.
 * Changing `backend.order` after `open` plays a colleague or buyer who alters the order while the
 * page still holds its earlier copy. Dialogs are answered through `question`, and `close` unmounts
 * the page at the end.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Place } from '@/components/region/regionTree'
import { TransportFailure } from '@/platform/http'
import { formText, router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { noteServerTime, serverNow } from '@/platform/serverTime'
import { question, shownToast } from '@/platform/ui'
import { Refusal } from '@/utils/request'
import { useDelivery } from './useDelivery'

/**
 * Has to be hoisted because `vi.mock` is moved above the imports, and its factory uses this
 * object. The answers are functions, so a test can exchange them while a page is open.
 */
const backend = vi.hoisted(() => ({
  order: {} as object,
  posted: [] as string[],
  // The answer to the lookup of a booking that still waits for payment. It may stay pending or
  // reject, to play a slow or broken connection.
  waiting: async (): Promise<unknown> => ({}),
  sent: {} as object | undefined,
  isOpen: async (): Promise<unknown> => true,
  price: (_from?: string) => ({}) as object,
  payState: () => ({}) as object,
  code: () => ({}) as object,
  // Runs on every request before its answer is made, so a change to the order is already part of
  // that answer.
  onAnswer: () => {},
}))
const ok = (data: unknown) => ({ code: 200, msg: '', data })
/**
 * A definite no from the backend. An answer made by `fails` has code 500 instead and leaves open
 * what is true, which the page treats differently when it asks about a payment.
 */
const refused = (msg: string) => ({ code: 255, msg, data: null })
/**
 * Returns a function, so it fits both `payState` and a `then`.
 */
const paid = (hadPay: boolean) => () => ok({ hadPay })
/**
 * Says that no booking waits for payment. Together with a paid state it stands for a courier who
 * has brought the parcel back.
 */
const noneWaits = async () => refused('没有待支付的配送单')
const cargo = { id: 1, specName: '小件', weight: 5, volumeLong: 1, volumeWide: 1, volumeHigh: 1 }

// Keeps the real module apart from `http`, so `TransportFailure` is the same class for the tests
// and the code they run.
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  http: async ({ url, data }: { url: string; data?: { logisticStyle?: string; startAddress?: string } }) => {
    // Takes the last part of the path without the query: "a/b/doPay?osn=7" gives "doPay".
    const call = url.split('?')[0].split('/').at(-1)!
    const logisticStyle = data?.logisticStyle
    // A delivery is noted by its style and a payment code request as "doPay"; other calls are not
    // noted. One booked courier whose code is shown therefore reads ['platform', 'doPay']. Noting
    // comes before the answer, so refused requests count as well.
    if (logisticStyle || call === 'doPay') backend.posted.push(logisticStyle ?? call)
    if (logisticStyle) backend.sent = data
    backend.onAnswer()
    // Functions, so that just the answer to this call is worked out; a plain object of values
    // would run every stub on every request.
    const answers: Record<string, () => unknown> = {
      // Copies the order. Without the copy, a later change to `backend.order` would reach the page
      // without a request, and the tests about stale data would prove nothing.
      detail: () => ok(url.includes('orderInfo') ? { ...backend.order } : {}),
      deliver: () => ok(logisticStyle === 'platform' ? { logisticsOrderNo: 'PS1' } : null),
      getLogisticsStyle: () => backend.waiting(),
      travelPayStatus: () => backend.payState(),
      doPay: () => backend.code(),
      checkDisparkCityOpen: async () => ok({ deliverCityOpenFlag: await backend.isOpen() }),
      getPriceByAddress: () => backend.price(data!.startAddress),
      list: () => ok(url.includes('freightSpec') ? [cargo] : { list: [] }),
    }
    // The status belongs to HTTP and stays 200 even for a refusal, whose code is inside the data.
    // Calls that are not in the table succeed with `null`.
    return { status: 200, data: await (answers[call] ?? (() => ok(null)))() }
  },
}))

/**
 * Lets five timer turns pass, and pending promise steps run between them. That is enough for
 * chained requests that answer at once, but not for a delay such as 50 ms; use `vi.waitFor` for
 * those.
 */
const settled = async () => {
  for (let turn = 0; turn < 5; turn++) await new Promise((resolve) => setTimeout(resolve))
}

// Empties the storage so that no form or booking kept by one test reaches the next, then puts back
// a plain unsent order with state 20.
beforeEach(() => {
  localStorage.clear()
  const lines = { orderProductList: [] }
  Object.assign(backend, {
    order: { orderSn: '7', orderState: 20, ...lines },
    posted: [],
    // An object as `deliverAddress`, even an empty one, means that a booking waits for payment;
    // `null` there means that there is none.
    waiting: async () => ok({ deliverAddress: {} }),
    // A missing `hadPay` means unpaid.
    payState: () => ok({}),
    isOpen: async () => true,
    // Two prices make visible which sender address was used for the estimate: 30 for the new one,
    // 9 for others.
    price: (from?: string) => ok({ price: from === '丙省丁市' ? 30 : 9 }),
  })
  backend.code = () => ok({ remainingPaymentTime: 900, needPayAmount: 9, payData: '' })
})

/**
 * The query is merged over order number 7, which is also the number of the fake order.
 */
const toForm = (query = {}) =>
  router.navigate({ path: '/seller_order/deliverGoods', query: { orderSn: '7', ...query } })!

/**
 * Pass `on` to mount on an entry prepared by the test; `query` is then ignored.
 */
async function open(query = {}, on = toForm(query)) {
  const { result, close, page } = onPage(useDelivery, on)
  await settled()
  // Fills in the form and taps submit. The race is needed because `submitForm` can stay pending
  // while a question is open or an answer is held back. The result is the whole list since the
  // test began or last replaced it, so expectations grow from call to call, and `send({})` is a
  // second tap on the unchanged form.
  const send = async (form: Partial<typeof result.form>) => {
    Object.assign(result.form, form)
    await Promise.race([result.submitForm(), settled()])
    await settled()
    return backend.posted
  }
  return { send, close, page, ...result }
}

/**
 * Some tests compare with this object by identity to tell their two cases apart, so pass it on
 * uncopied.
 */
const own = { style: 'seller_self', ownCourierName: '小王', ownCourierPhone: '13800000003' } as const
/**
 * Complete except for the cargo and the two times, which the page fills in itself. `as const`
 * covers just the plain values; the region stays writable.
 */
const byCourier = {
  ...({
    style: 'platform',
    senderName: '店主',
    senderPhone: '13800000001',
    detailAddress: '1号',
    payAmount: 9,
  } as const),
  region: { addressAll: '甲省乙市', provinceCode: '', cityCode: '', districtCode: '', townCode: '' },
}

// The second tap adds just a "doPay", because the first booking is still unpaid. Once the reload
// finds it paid, the list must stay at three entries.
test('an unpaid courier is booked only once; after the payment, no other delivery style is submitted', async () => {
  const { send, page, close } = await open()
  expect(await send(byCourier)).toEqual(['platform', 'doPay'])
  expect(await send(byCourier)).toEqual(['platform', 'doPay', 'doPay'])
  Object.assign(backend, { waiting: noneWaits, payState: paid(true) })
  page.invalidate()
  page.renew()
  await settled()
  expect(await send(own)).toHaveLength(3)
  close()
})

// The expired code is refused, which clears the booking. PS0 is the courier's number, so it must
// not turn up as the waybill number when the style changes to "logistics".
test('after the payment code has expired, another courier or another delivery style can be used', async () => {
  const { send, form, booking, close } = await open({ expressNumber: 'PS0' })
  backend.payState = backend.code = () => refused('配送单已过期')
  expect(await send({})).toEqual(['doPay'])
  expect(booking.value).toBeUndefined()
  form.style = 'logistics'
  expect(form.expressNumber, 'no waybill of a carrier').toBeUndefined()
  expect(await send(byCourier)).toEqual(['doPay', 'platform', 'doPay'])
  expect((await send(own)).at(-1)).toBe('seller_self')
  close()
})

// The courier is paid here too, but no booking waits any more, so the order goes out without a
// question. The late case answers after 50 ms, longer than `settled` waits, hence `vi.waitFor`.
test.each([
  ['is refused', noneWaits],
  ['names no booking', async () => ok({ deliverAddress: null })],
  ['has no data', async () => ok(null)],
  ['is refused late', () => new Promise((resolve) => setTimeout(resolve, 50)).then(noneWaits)],
])('a parcel that the courier has returned can be sent again if the lookup of the booking %s', async (_, waiting) => {
  Object.assign(backend, { waiting, payState: paid(true) })
  Object.assign(backend.order, { expressNumber: 'PS0' })
  const { send, close } = await open({ expressNumber: 'PS0' })
  await send(own)
  await vi.waitFor(() => expect(backend.posted).toEqual(['seller_self']))
  close()
})

// Differs from the test above in that the lookup still names a booking. Paid and still booked
// means that a courier may be on the way, so each tap asks until the seller agrees.
test.each([
  ['another style', own, ['seller_self']],
  ['another courier', byCourier, ['platform', 'doPay']],
])('if the courier was paid elsewhere, the seller must confirm before sending again with %s', async (_, form, sent) => {
  Object.assign(backend, { payState: paid(true) })
  Object.assign(backend.order, { expressNumber: 'PS0' })
  const { send, close } = await open({ expressNumber: 'PS0' })
  expect(await send(form)).toEqual([])
  expect(shownToast.value?.text).not.toBe('发货成功')
  // Answering no must not count as consent for the next tap, which has to ask again.
  question.value!.answer(false)
  await settled()
  expect(await send({})).toEqual([])
  question.value!.answer(true)
  await settled()
  // Another courier needs a second tap, once its form has appeared.
  expect(form === own ? backend.posted : await send({})).toEqual(sent)
  close()
})

const fails = (msg: string) => ({ code: 500, msg, data: null })

// Another style goes out at once. Another courier costs one failed "doPay" for the old booking
// first, and the next tap then books the new one.
test.each([
  ['another style', own, ['seller_self']],
  ['another courier', byCourier, ['doPay', 'platform', 'doPay']],
])('if the backend answers 500 for an expired booking, the order can still be sent with %s', async (_, form, sent) => {
  Object.assign(backend, { waiting: async () => fails('配送单已过期') })
  const { send, close } = await open({ expressNumber: 'PS0' })
  // Keeps the default answer so that it can be put back: the code of the new booking has to load.
  const { code } = backend
  backend.code = () => fails('配送单已过期')
  await send(form)
  backend.code = code
  expect(form === own ? backend.posted : await send({})).toEqual(sent)
  close()
})

// Neither the lookup nor the payment state gives an answer, so the page cannot rule out a paid
// courier and asks. After a yes, the courier form pays the existing booking instead of making a
// second one.
test.each([
  ['sends the order in another style', own, 'seller_self'],
  ['pays the booked courier', byCourier, 'doPay'],
])('if the backend cannot tell whether the courier is paid, the seller confirms and %s', async (_, form, sent) => {
  Object.assign(backend, { waiting: async () => fails('系统繁忙'), payState: () => fails('系统繁忙') })
  const { send, close } = await open({ expressNumber: 'PS0' })
  expect(await send(form)).toEqual([])
  question.value!.answer(false)
  await settled()
  expect(await send({})).toEqual([])
  question.value!.answer(true)
  await settled()
  expect(backend.posted).toEqual([sent])
  close()
})

// State 30 with a courier's number is an order already sent. The check of the form comes before
// the question, so nobody confirms a replacement that could not be submitted.
test.each([
  ['another style', own, ['seller_self']],
  ['another courier', byCourier, ['platform', 'doPay']],
])('before a paid courier is replaced with %s, the seller must confirm', async (_, form, sent) => {
  Object.assign(backend.order, { orderState: 30, logisticStyle: 'platform', expressNumber: 'PS0' })
  const { send, close } = await open({ orderState: 30, expressNumber: 'PS0' })
  await send({ style: 'logistics' })
  expect(question.value, 'an incomplete form is corrected first').toBeNull()
  expect(await send(form)).toEqual([])
  question.value!.answer(false)
  await settled()
  expect(await send({})).toEqual([])
  question.value!.answer(true)
  await settled()
  expect(backend.posted).toEqual(sent)
  // The courier now belongs to this page and is unpaid, so a further tap just fetches a code
  // again.
  if (form === byCourier) expect(await send({}), 'the new code opens without a question').toEqual([...sent, 'doPay'])
  close()
})

// Same state as above, but `from: 'tracking'` tells the page that the seller comes from a delivery
// shown as cancelled.
test('a delivery that the tracking page shows as cancelled is replaced without a confirmation', async () => {
  Object.assign(backend.order, { orderState: 30, logisticStyle: 'platform' })
  const { send, close } = await open({ orderState: 30, from: 'tracking' })
  expect(await send(own)).toEqual(['seller_self'])
  close()
})

// The consent was given for PS0. The order has to be read again after the answer, or PS9 would be
// replaced without anyone having agreed.
test('a courier that a colleague books while the dialog is open is not replaced', async () => {
  Object.assign(backend.order, { orderState: 30, logisticStyle: 'platform', expressNumber: 'PS0' })
  const { send, close } = await open({ orderState: 30, expressNumber: 'PS0' })
  await send(own)
  Object.assign(backend.order, { expressNumber: 'PS9' })
  question.value!.answer(true)
  await settled()
  expect(backend.posted).toEqual([])
  close()
})

// The state goes from 20 to 30 after loading. That stops the submit before the question about the
// paid courier is reached.
test('an order that was sent from elsewhere meanwhile is not sent again', async () => {
  Object.assign(backend, { payState: paid(true) })
  Object.assign(backend.order, { expressNumber: 'PS0' })
  const { send, close } = await open({ expressNumber: 'PS0' })
  Object.assign(backend.order, { orderState: 30 })
  expect(await send(own)).toEqual([])
  expect(question.value).toBeNull()
  close()
})

// The tap falls into the time when the lookup is still open. It must not be carried over to a form
// that the seller has not seen, so booking takes a second tap.
test('another courier is only booked after its form has appeared', async () => {
  let answer = () => {}
  const late = new Promise<void>((resolve) => (answer = resolve)).then(noneWaits)
  Object.assign(backend, { waiting: () => late, payState: paid(true) })
  const { send, booking, close } = await open({ expressNumber: 'PS0' })
  await send(byCourier)
  answer()
  await vi.waitFor(() => expect(booking.value).toBeUndefined())
  await settled()
  expect(backend.posted).toEqual([])
  expect(await send({})).toEqual(['platform', 'doPay'])
  close()
})

// A lost connection says nothing about the booking, so the page must not go on as if there were
// none. It has to leave the busy state too, or the seller could not try again.
test('if the request for an unpaid booking fails, nothing is sent and no success is shown', async () => {
  Object.assign(backend, { waiting: () => Promise.reject(new TransportFailure('lost')), payState: paid(true) })
  const { send, submitForm, close } = await open({ expressNumber: 'PS0' })
  expect(await send(own)).toEqual([])
  expect(shownToast.value?.text).not.toBe('发货成功')
  expect(submitForm.busy.value).toBe(false)
  close()
})

// Covers the ways in which a newer delivery shows: by the state, by another number, by another
// courier's name where there is no number, and by a number alone while the state is still 20.
test.each([
  [{ orderState: 20 }, { orderState: 30, expressNumber: 'B' }],
  [{ orderState: 30, expressNumber: 'A' }, { expressNumber: 'B' }],
  [{ orderState: 30, deliverName: '小李' }, { deliverName: '小陈' }],
  [{ orderState: 20 }, { expressNumber: 'PS9' }],
])('in an order loaded with %o, a colleague’s newer delivery %o is not overwritten', async (before, since) => {
  Object.assign(backend.order, before)
  const { send, close } = await open({ orderState: before.orderState })
  Object.assign(backend.order, since)
  expect(await send(own)).toEqual([])
  close()
})

// A changed address or phone blocks one tap, which gives the seller the chance to look; the next
// tap goes through if nothing else has changed. The reload already shows the new address, yet the
// first tap is still blocked, so the comparison must not simply use the latest loaded data.
test('nothing is sent to a new address that the seller has not checked, even after a background reload', async () => {
  const reads = {
    receiverName: '周丽',
    receiverMobile: '137****1901',
    receiverAreaInfo: '甲省乙市',
    receiverAddress: '1号',
  }
  Object.assign(backend.order, reads, { expressNumber: null })
  const { send, receiverAddress, page, close } = await open()
  Object.assign(backend.order, { receiverAddress: '2号' })
  page.invalidate()
  page.renew()
  await settled()
  expect(receiverAddress.value).toBe('甲省乙市2号')
  expect(await send(own)).toEqual([])
  Object.assign(backend.order, { receiverMobile: '139****1901' })
  expect(await send(own)).toEqual([])
  // `null` and `undefined` both mean no number, so this must not count as a change.
  Object.assign(backend.order, { expressNumber: undefined })
  expect(await send(own), 'nothing has changed').toEqual(['seller_self'])
  close()
})

// The region is put in front just where it is not yet part of the address: "甲省乙市" and "1号" give
// "甲省乙市1号", and the full text stays as it is. A pick-up place has an address of its own, so the
// receiver's region must not precede it.
test.each([
  ['only in its own field', { receiverAddress: '1号' }, '甲省乙市1号'],
  ['also in the address', { receiverAddress: '甲省乙市1号' }, '甲省乙市1号'],
  ['replaced by the pick-up place', { receiverAddress: '丙省1号', logisticStyle: 'pick_up_store' }, '丙省1号'],
])('a shipped order shows the address with its region once if the region is %s', async (_, record, shown) => {
  Object.assign(backend.order, { orderState: 30, receiverAreaInfo: '甲省乙市', ...record })
  const { receiverAddress, close } = await open({ orderState: 30 })
  expect(receiverAddress.value).toBe(shown)
  close()
})

test('after an address change the booked courier is not paid, and another one is booked', async () => {
  // Once the courier is booked, the order carries his number, PS1, from the next answer on.
  backend.onAnswer = () => {
    if (backend.posted.includes('platform')) Object.assign(backend.order, { expressNumber: 'PS1' })
  }
  const { send, close } = await open()
  await send(byCourier)
  // The number that this page's own booking brought must not be taken for a colleague's delivery.
  expect(await send({}), 'his own number is no change').toEqual(['platform', 'doPay', 'doPay'])
  Object.assign(backend.order, { receiverAddress: '2号' })
  // This tap just finds out about the new address; the booking for it follows with the next one.
  expect(await send({})).toHaveLength(3)
  expect((await send({})).slice(3)).toEqual(['platform', 'doPay'])
  close()
})

test('a new address closes the payment code; if it was paid anyway, a dialog says where the courier goes', async () => {
  // Fakes the interval alone, because `settled` needs the real `setTimeout`. Moving on by 5000 ms
  // runs one payment check of `useCourierPay`.
  vi.useFakeTimers({ toFake: ['setInterval'] })
  router.relaunch('/seller_pages/index/index')
  const { send, code, close } = await open()
  await send(byCourier)
  Object.assign(backend.order, { receiverAddress: '2号', expressNumber: 'PS1' })
  vi.advanceTimersByTime(5000)
  await settled()
  // The check found the courier unpaid and then looked at the order, where the address had
  // changed.
  expect(code.show).toBe(false)
  Object.assign(backend.order, { receiverAddress: '3号' })
  await send({})
  backend.payState = paid(true)
  // The old booking turns out to be paid after all. Nothing new is sent until the seller has read
  // that this courier goes to the earlier address.
  expect(await send(own)).toEqual(['platform', 'doPay'])
  expect(question.value).toMatchObject({ content: expect.stringContaining('修改前的地址') })
  question.value!.answer(true)
  vi.useRealTimers()
  close()
})

test('a payment that arrives between the payment check and the address check counts as a success', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] })
  Object.assign(backend.order, { receiverAreaInfo: '甲省乙市', receiverAddress: '1号' })
  const { send, close } = await open()
  await send(byCourier)
  // Answers "unpaid" once, but marks the order as sent and the courier as paid in the same moment,
  // so the order read next is already in state 30. The address moves into one field as well: it
  // reads the same, so it must not pass for a change.
  backend.payState = () => {
    Object.assign(backend.order, { orderState: 30, receiverAreaInfo: undefined, receiverAddress: '甲省乙市1号' })
    backend.payState = paid(true)
    return ok({ hadPay: false })
  }
  // The first check still says unpaid and the second one sees the payment.
  for (let poll = 0; poll < 2; poll++) {
    vi.advanceTimersByTime(5000)
    await settled()
  }
  expect(shownToast.value?.text).toBe('发货成功')
  vi.useRealTimers()
  close()
})

test('a tap made before the page has noticed a changed address does not book a courier for the new one', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] })
  const { send, code, close } = await open()
  await send(byCourier)
  Object.assign(backend.order, { receiverAddress: '2号', expressNumber: 'PS1' })
  let answer = () => {}
  const late = new Promise<void>((resolve) => (answer = resolve)).then(paid(false))
  // Holds back just the first payment answer, the one the tap waits for. The check by the interval
  // gets its answer at once and can overtake it.
  backend.payState = vi.fn(paid(false)).mockReturnValueOnce(late as never)
  await send({})
  vi.advanceTimersByTime(5000)
  await settled()
  expect(code.show).toBe(false)
  // The tap goes on after the code was closed for the new address. It belongs to the old one and
  // must end here, without a booking.
  answer()
  await settled()
  expect(backend.posted).toEqual(['platform', 'doPay'])
  vi.useRealTimers()
  close()
})

// The address that a courier was booked for has to outlast the page: the second page meets PS1
// with a changed address and must neither pay him nor, on the first tap, book another.
test('a reopened page does not pay a courier that was booked for a former address', async () => {
  const first = await open()
  await first.send(byCourier)
  first.close()
  Object.assign(backend.order, { receiverAddress: '2号', expressNumber: 'PS1' })
  const { send, close } = await open({ expressNumber: 'PS1' })
  expect(await send({})).toEqual(['platform', 'doPay'])
  expect((await send(byCourier)).slice(2)).toEqual(['platform', 'doPay'])
  close()
})

// As above, but the old courier is paid. The first tap leads to the form and the second one raises
// the question, so consent is given with the new address in view.
test('if a paid courier goes to a former address, a reopened page says so before sending again', async () => {
  const first = await open()
  await first.send(byCourier)
  first.close()
  // A new array replaces the list, so the expectations below leave out what the first page posted.
  Object.assign(backend, { posted: [], payState: paid(true) })
  Object.assign(backend.order, { receiverAddress: '2号', expressNumber: 'PS1' })
  const { send, close } = await open({ expressNumber: 'PS1' })
  await send(byCourier)
  expect(await send({})).toEqual([])
  expect(question.value).toMatchObject({ content: expect.stringContaining('修改前的地址') })
  question.value!.answer(true)
  await vi.waitFor(() => expect(backend.posted).toEqual(['platform', 'doPay']))
  close()
})

// With no booking waiting, the paid state belongs to a finished trip, so neither the question nor
// a second tap is needed.
test('a courier who has returned the parcel from a former address is replaced without a confirmation', async () => {
  const first = await open()
  await first.send(byCourier)
  first.close()
  Object.assign(backend, { posted: [], waiting: noneWaits, payState: paid(true) })
  Object.assign(backend.order, { receiverAddress: '2号', expressNumber: 'PS1' })
  const { send, close } = await open({ expressNumber: 'PS1' })
  expect(await send(byCourier)).toEqual(['platform', 'doPay'])
  close()
})

// Leaving an untouched form gives no warning. A typed number does, until the order itself holds
// SF1 and nothing can be lost any more.
test('a typed tracking number survives a reload, and going back warns until the order contains it', async () => {
  const first = await open()
  expect(router.back()).toBe(true)
  first.close()
  const { form, page, close } = await open()
  Object.assign(form, { style: 'logistics', expressNumber: 'SF1', payAmount: 9 })
  expect(router.back()).toBe(false)
  question.value!.answer(false)
  // Takes the stored form through text and back, as a reload would, so just what survives JSON is
  // restored. The fee is not kept.
  const kept = JSON.parse(formText(page.form))
  close()
  const later = await open({}, Object.assign(toForm(), { form: kept }))
  expect(later.form).toMatchObject({ style: 'logistics', expressNumber: 'SF1' })
  expect(later.form.payAmount).toBeUndefined()
  Object.assign(backend.order, { expressNumber: 'SF1' })
  later.page.invalidate()
  await settled()
  expect(router.back()).toBe(true)
  later.close()
})

// The two pages in between show the order as it was before sending, so the return skips them and
// ends at the very list entry that was left.
test.each(['/seller_order/index', '/seller_order/search', '/seller_spreader/index'] as const)(
  'after sending, the page returns to %s',
  async (path) => {
    router.relaunch('/seller_pages/index/index')
    const list = router.navigate(path)
    router.navigate('/seller_order/detail?orderSn=7')
    router.navigate('/seller_order/logisticsDetail?orderSn=7')
    const { send, close } = await open({}, router.navigate('/seller_order/deliverGoods?orderSn=7')!)
    await send(own)
    await vi.waitFor(() => expect(router.current).toBe(list))
    close()
  },
)

test('after sending from an order that was opened above a form (`aside`), this form shows again', async () => {
  router.relaunch('/seller_pages/index/index')
  const busyWith = router.navigate('/seller_goods/index/add')
  router.navigate('/seller_order/detail?orderSn=7', { aside: true })
  const { send, close } = await open()
  await send(own)
  await vi.waitFor(() => expect(router.current).toBe(busyWith))
  close()
})

/**
 * The names joined give "丙省丁市", the address for which the fake backend asks 30.
 */
const elsewhere = ['丙省', '丁市'].map((name) => ({ name, code: name }) as Place)

// Just an outright no puts the old address back. A lost connection does not, and the submit goes
// through with the new fee of 30. The 15 was typed before the move, so it shows whether the fee
// was estimated again.
test.each<[string, () => Promise<unknown>, region: string, fee: number, isSent: boolean]>([
  ['the courier serves it', async () => true, '丙省丁市', 30, true],
  ['the check fails', () => Promise.reject(new TransportFailure('lost')), '丙省丁市', 30, true],
  ['the courier does not serve it', async () => false, '甲省乙市', 15, false],
  ['the backend refuses the check', () => Promise.reject(new Refusal(refused(''))), '甲省乙市', 15, false],
  ['the page has been left', async () => router.back(), '丙省丁市', 15, false],
])('submitting waits for the check of a new sender address: %s', async (_, isOpen, addressAll, payAmount, isSent) => {
  Object.assign(backend.order, { receiverAddress: '戊县' })
  const { send, form, fee, close } = await open()
  Object.assign(form, byCourier)
  await settled()
  form.payAmount = 15
  let answer = () => {}
  const asked = new Promise<void>((resolve) => (answer = resolve))
  // Holds the answer back, so the tap below happens while the check is open. It stays pending and
  // finishes by itself after `answer()`, without another tap.
  backend.isOpen = () => asked.then(isOpen)
  fee.moveTo(elsewhere)
  expect(await send({})).toEqual([])
  answer()
  await settled()
  expect([form.region?.addressAll, form.payAmount]).toEqual([addressAll, payAmount])
  if (isSent) expect(backend.sent).toMatchObject({ addressAll, payAmount })
  else expect(backend.posted).toEqual([])
  close()
})

test.each([
  ['does not arrive', () => new Promise(() => {})],
  ['fails', () => ({ state: 500, msg: '系统繁忙', data: null })],
])('if the fee estimate for a new sender address %s, the seller must enter the fee', async (_, price) => {
  Object.assign(backend.order, { receiverAddress: '戊县' })
  const { send, fee, close } = await open()
  // The empty name keeps this from being sent; the call is there to fill the form with a fee of 9.
  await send({ ...byCourier, senderName: '' })
  backend.price = price
  fee.moveTo(elsewhere)
  await settled()
  // The 9 was meant for the former address. It must be gone after the move, or it would be
  // submitted for a longer trip.
  expect(await send({ senderName: '店主' })).toEqual([])
  expect(await send({ payAmount: '15' })).toEqual(['platform', 'doPay'])
  close()
})

// The two cases differ in type alone: the number 1 comes from the field itself, the string "1"
// from typing. A comparison that treats them as equal would overwrite what the seller typed.
test.each([
  ['the estimate replaces the 1 yuan of a field that was left empty', 1, 9],
  ['a typed fee stays', '1', '1'],
])('while the fee estimate loads: %s', async (_, payAmount, kept) => {
  Object.assign(backend.order, { receiverAddress: '戊县' })
  let answer = () => {}
  const asked = new Promise<void>((resolve) => (answer = resolve))
  backend.price = () => asked.then(() => ok({ price: 9 }))
  const { form, close } = await open()
  Object.assign(form, { ...byCourier, payAmount: undefined })
  await settled()
  form.payAmount = payAmount
  answer()
  await settled()
  expect(form.payAmount).toBe(kept)
  close()
})

// Both times move by one day (86,400,000 ms), which keeps the gap between them. Choosing the
// arrival time afterwards must not be undone by the same rule.
test('a later pick-up time also moves the arrival time, unless the seller has chosen that', async () => {
  const { form, close } = await open()
  const arriveAt = form.arriveAt!
  form.pickUpAt = form.pickUpAt! + 86_400_000
  expect(form.arriveAt).toBe(arriveAt + 86_400_000)
  form.arriveAt = arriveAt
  expect(form.arriveAt).toBe(arriveAt)
  close()
})

// The backend is three hours (10,800,000 ms) ahead and each answer reports its time. A default
// taken from the phone's own clock would lie in the backend's past and fail this comparison.
test('on a phone whose clock is slow, the default times follow the backend’s clock', async () => {
  const backendNow = Date.now() + 3 * 60 * 60_000
  backend.onAnswer = () => noteServerTime(new Date(backendNow).toUTCString())
  const { form, close } = await open()
  expect(form.pickUpAt).toBeGreaterThan(serverNow())
  close()
})
