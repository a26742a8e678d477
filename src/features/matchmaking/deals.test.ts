/*
 * Tests the matchmaking pages through their composables, with the HTTP layer replaced by scripted
 * answers. A typical test sets the answers with backend, opens a page, lets pending work and
 * timers run with pass, and then checks the current route, the form or the requests that were
 * sent. Requests without a scripted answer stand for lost responses. Calling backend again in the
 * middle of a test changes what the server knows while the page still shows the old state. The
 * last tests check plain rules on forms, rates and packages without opening a page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { http } from '@/platform/http'
import { formText, router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { detailRateText, matchmakerLine, settledRateText } from './deal/rules'
import { useBargain } from './deal/useBargain'
import { useOrdering } from './deal/useOrdering'
import { usePaying } from './deal/usePaying'
import { useRefund } from './deal/useRefund'
import { quoteMessage } from './matchmaker/rules'
import { MATCHMAKER_MEETING, MEMBER_MEETING, unchangedMessage } from './meeting/forms'
import { useAttendance } from './meeting/useAttendance'
import { membershipInForce } from './packages/rules'
import { buildFormPayload, formOf, merged } from './qualification/rules'
import { useQualification } from './qualification/useQualification'
import { useSettlement } from './settlement/useSettlement'
import { backend, ok, open, pass, sentTo } from './testing'

// Replaces http alone; the other exports of the module stay real, so error handling runs as usual.
vi.mock(import('@/platform/http'), async (original) => ({ ...(await original()), http: vi.fn() }))

beforeEach(() => {
  // Months count from 0, so this is 1 May 2026, 15:00:01. The extra second matters to the meeting
  // tests, where 15:00 on the same day is just past and 15:00 on the next day is just under 24
  // hours away.
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 15, 0, 1) })
  vi.mocked(http).mockReset()
  // Clears what a test has stored, so that it cannot affect the next one.
  storage.clear()
})
afterEach(() => vi.useRealTimers())

// The first row is the one that may order: it has a bizId, no orderNo and the member role. Each
// other row breaks one of these conditions and stays on the page.
test.each([
  ['bizId=5', 1, '/ly/order/create'],
  ['orderId=5', 1, '/ly/bargain/index'],
  ['bizId=5&orderNo=LY1', 1, '/ly/bargain/index'],
  ['bizId=5', 2, '/ly/bargain/index'],
])('accepting an offer on the page with %s in role %i leads to %s', async (query, myRole, path) => {
  const round = { roundId: 9, mmId: 3, myRole }
  backend({ 'bargain/list': ok([round]), 'bargain/respond': ok(round) })
  const { rounds, respond } = open(`/ly/bargain/index?${query}`, useBargain)
  await pass()
  void respond(rounds.data![0], 1)
  // Sent while the acceptance is still running, so it has to be ignored. One request to respond
  // proves it.
  void respond(rounds.data![0], 0)
  // 500 ms is the delay before useBargain opens the ordering page. The list is requested twice by
  // then: on opening and after the answer.
  await pass(500)
  expect([router.current.path, sentTo('respond').length, sentTo('bargain/list').length]).toEqual([path, 1, 2])
})

// Rows one and two share the code 200106 and differ in the message, and only the first means that
// an order exists. In the last two rows the response is lost: a listed order in status 2 is
// awaiting payment and is taken as the result, while one in status 0 is not.
test.each([
  [{ state: 200106, msg: '该匹配项已生成订单' }, 3, '/ly/order/confirm'],
  [{ state: 200106, msg: '操作太频繁' }, 3, '/ly/order/create'],
  [undefined, 2, '/ly/pay/index'],
  [undefined, 0, '/ly/order/create'],
])('ordering with the response %j and a listed order in status %i leads to %s', async (answer, orderStatus, path) => {
  // The id is text here although the page holds the number 5, so the lookup has to convert it.
  const list = [{ itemId: '5', orderId: 7, orderStatus }]
  backend({
    'order/quote': ok({ payableAmt: 1 }),
    'order/mine': ok({ list }),
    ...(answer && { 'order/create': answer }),
  })
  await open('/ly/order/create?itemId=5&mmId=3&quoteId=9', useOrdering).submit()
  // goOn leaves the page after 400 ms.
  await pass(400)
  expect(router.current.path).toBe(path)
})

// The quote on the second page is from 王** at 650. The first row differs from it in the name, the
// second in the price, and either difference alone has to bring up the dialog.
test.each([
  ['another matchmaker', { mmName: '李**', payableAmt: 650 }],
  ['another price', { mmName: '王**', payableAmt: 700 }],
])('if the match already has an order with %s, a dialog names its matchmaker before it opens', async (_, former) => {
  const quote = (mmName: string) => ok({ payableAmt: 650, matchmaker: { nameMask: mmName } })
  const list = [{ itemId: '5', orderId: 7, orderStatus: 2, orderStatusDesc: '待支付', ...former }]
  // Neither order/create nor order/mine is answered, so the first attempt ends without a known
  // result and without an order to go to.
  backend({ 'order/quote': quote('李**') })
  const lost = open('/ly/order/create?itemId=5&mmId=3&quoteId=9', useOrdering)
  await pass()
  await lost.submit()
  backend({
    'order/quote': quote('王**'),
    'order/mine': ok({ list }),
    'order/create': { state: 200106, msg: '该匹配项已生成订单' },
  })
  const { submit } = open('/ly/order/create?itemId=5&mmId=4&quoteId=10', useOrdering)
  await pass()
  // Not awaited, because submit does not finish until the dialog is answered further down.
  void submit()
  await pass()
  const [first, second] = sentTo('order/create') as { requestId: string }[]
  // The two attempts are for the same match but different matchmakers and quotes. Sharing an id
  // would make the second look like a repeat of the first.
  expect(first.requestId).not.toBe(second.requestId)
  expect(question.value).toMatchObject({ title: '该匹配项已有订单', content: expect.stringContaining(former.mmName) })
  question.value?.answer(true)
  await pass(400)
  expect(router.current.path).toBe('/ly/order/confirm')
})

// Covers two ways in which the bill guards the payment: pay does nothing while there is no bill,
// and a reload on show discovers a payment that was completed outside the page.
test('nothing is paid before the order has loaded; a payment in a payment app is noticed on returning to the page', async () => {
  const submit = ok({ actionType: 'redirect', payUrl: 'https://cashier/' })
  backend({ 'pay/submit': submit })
  const { bill, pay } = open('/ly/pay/index?orderId=7', usePaying)
  // The order request has no answer yet, so showing the page again still leaves it without a bill.
  router.current.fire('show')
  await pay('')
  expect(sentTo('pay/submit')).toEqual([])

  backend({ 'pay/submit': submit, 'order/detail': ok({ payableAmt: 650 }) })
  await bill.reload()
  await pay('')
  // Closes the dialog that asks the user to pay in a browser.
  question.value?.answer(true)
  // The payTime now makes the bill paid. Since a payment was started here, finish waits 900 ms
  // before leaving, which the 1000 ms below cover.
  backend({ 'order/detail': ok({ payableAmt: 650, payTime: '2026-05-01 15:00:00' }) })
  router.current.fire('show')
  await pass(1000)
  expect(router.current.path).toBe('/ly/meet/appoint')
})

// The first start sees 650 turn into 700 and stops. The second compares 700 with 700 and pays.
test('if a new quote has changed the price, the page shows the new price before anything is paid', async () => {
  backend({ 'order/detail': ok({ payableAmt: 650 }) })
  const { amount, start } = open('/ly/pay/index?orderId=7', usePaying)
  await pass()
  backend({ 'order/detail': ok({ payableAmt: 700 }), 'pay/submit': ok({ paid: 1 }) })
  await start()
  expect([amount.value, sentTo('pay/submit').length]).toEqual(['¥700.00', 0])
  await start()
  // start does not wait for pay, so the request needs this pass before it can be counted.
  await pass()
  expect(sentTo('pay/submit')).toHaveLength(1)
})

test('an order that was closed while its payment page was open is not paid', async () => {
  backend({ 'order/detail': ok({ payableAmt: 650, canPay: 1 }) })
  const { start } = open('/ly/pay/index?orderId=7', usePaying)
  await pass()
  // A payment would succeed if it were sent, so the count of 0 shows that start stopped it and not
  // the backend.
  backend({ 'order/detail': ok({ payableAmt: 650, canPay: 0 }), 'pay/submit': ok({ paid: 1 }) })
  await start()
  await pass()
  expect([router.current.path, sentTo('pay/submit').length]).toEqual(['/ly/order/confirm', 0])
})

test('the member who does not pay is sent from the payment page to the order', async () => {
  // There is no payTime, so canPay 0 alone marks the bill as closed, and the page is left as soon
  // as it has loaded.
  backend({ 'order/detail': ok({ payableAmt: 650, canPay: 0 }) })
  open('/ly/pay/index?orderId=7', usePaying)
  await pass()
  expect(router.current.path).toBe('/ly/order/confirm')
})

// The first two rows have the same payTime and canPay 0. Without a refund the order counts as paid
// and leads to the appointment; with 650 refunded it counts as closed and leads to the order. The
// third row is a package, whose paid state comes from orderStatus 2.
test.each([
  ['orderId=7', 0, '/ly/meet/appoint'],
  ['orderId=7', 650, '/ly/order/confirm'],
  ['moNo=M1', 0, '/ly/member/mine'],
])(
  'a paid order is not paid again: the page with %s and a refund of %i leads to %s',
  async (query, refundAmt, path) => {
    const order = ok({ payTime: '2026-05-01', canPay: 0, refundAmt })
    backend({ 'ly/api/order/detail': order, 'member/order/detail': ok({ orderStatus: 2 }) })
    const { start } = open(`/ly/pay/index?${query}`, usePaying)
    await pass()
    start()
    // 800 ms is the shorter delay that finish uses when the payment was not started on this page.
    await pass(800)
    expect([router.current.path, sentTo('pay')]).toEqual([path, []])
  },
)

test('moNo has priority over orderId; if the redirect page does not exist, the membership page opens', async () => {
  backend({ 'member/order/detail': ok({ payAmt: 9 }), 'member/order/pay': ok({ paid: 1, redirectUrl: '/nowhere' }) })
  // The %2F has to be decoded once, so that the request carries M/1.
  const { pay } = open('/ly/pay/index?orderId=7&moNo=M%2F1', usePaying)
  await pass()
  await pay('')
  // The order is already done after the first call, so this one must not send a second request.
  await pay('')
  await pass(900)
  expect([router.current.path, sentTo('order/pay')]).toMatchObject(['/ly/member/mine', [{ moNo: 'M/1' }]])
})

// The first round of the loop gets no answer to the application, the second gets an acceptance.
// Both go through the whole confirmation again.
test('a repeated refund application keeps its request id; once accepted, the refund is no longer offered', async () => {
  backend({ 'refund/preview': ok({ refundScene: 2, actualAmt: 9 }) })
  const { preview, apply } = open('/ly/order/refund?orderId=7', useRefund)
  for (const answers of [{}, { 'refund/apply': ok({}) }] as Record<string, object>[]) {
    await pass()
    // The amount changes from 9 to 5 after the page has loaded. The dialog has to name ¥5.00,
    // which proves that the preview is fetched anew before asking.
    backend({ 'refund/preview': ok({ refundScene: 2, actualAmt: 5 }), ...answers })
    void apply()
    await pass()
    expect(question.value).toMatchObject({ content: expect.stringContaining('¥5.00') })
    // The preview is no longer answered, so the reload after the acceptance fails. Preview data is
    // then undefined only if the old preview was dropped first.
    backend(answers)
    question.value?.answer(true)
    await pass()
  }
  question.value?.answer(true)
  const [first, second] = sentTo('refund/apply')
  // The fallback text keeps the test from passing when nothing was sent at all, since undefined
  // would equal undefined.
  expect([second, preview.data]).toEqual([first ?? 'nothing sent', undefined])
})

// One own offer was listed before sending. If one is still listed afterwards, the offer did not
// arrive and the typed 600 stays for a retry; if two are listed, it did arrive and the field is
// emptied.
test.each([
  [1, '600'],
  [2, ''],
])('after a lost offer response, with %i offers listed, the amount field has "%s"', async (count, typed) => {
  const own = { proposerRole: 1 }
  backend({ 'bargain/list': ok([own]) })
  const { form, offer } = open('/ly/bargain/index?bizId=5', useBargain)
  await pass()
  form.amount = '600'
  backend({ 'bargain/list': ok(Array(count).fill(own)) })
  // Answers the next request ahead of the scripted backend: the list loaded just before sending
  // still has one offer. The submission itself has no scripted answer, so its response is lost.
  vi.mocked(http).mockResolvedValueOnce({ status: 200, data: ok([own]) })
  await offer()
  expect([form.amount, sentTo('bargain/submit').length]).toEqual([typed, 1])
})

// Before the load the role would default to member, which is wrong for role 2. The first call
// therefore loads the rounds without sending, and the second sends with the role found in them.
test.each([1, 2])('no offer is sent before the rounds have loaded: they contain the user’s role %i', async (myRole) => {
  backend({ 'bargain/list': ok([{ myRole }]), 'bargain/submit': ok() })
  const { form, offer } = open('/ly/bargain/index?bizId=5', useBargain)
  form.amount = '600'
  await offer()
  expect(sentTo('bargain/submit')).toEqual([])
  await offer()
  expect(sentTo('bargain/submit')).toMatchObject([{ proposerRole: myRole }])
})

// A refusal is an answer, and an offer can follow it. No answer at all leaves the role unknown, so
// the offer has to wait.
test.each([
  ['is sent although the backend refuses to list earlier offers', { state: 255, msg: '暂不可用' }, 1],
  ['is not sent while earlier offers cannot be loaded, since they contain the user’s role', undefined, 0],
])('a new offer %s', async (_, list, count) => {
  backend({ ...(list && { 'bargain/list': list }), 'bargain/submit': ok() })
  const { form, offer } = open('/ly/bargain/index?bizId=5', useBargain)
  await pass()
  form.amount = '600'
  await offer()
  expect(sentTo('bargain/submit')).toHaveLength(count)
})

// Both rows change the joined ids and states of the rounds. In the first, an empty list becomes
// 1:1; in the second, 1:1 becomes 1:2, with no new round at all. A check that merely counted
// rounds would miss the second.
test.each([
  ['the first offer of the other side', [], [{ roundId: 1, roundStatus: 1, proposerRole: 2 }]],
  [
    'an acceptance',
    [{ roundId: 1, roundStatus: 1, proposerRole: 1 }],
    [{ roundId: 1, roundStatus: 2, proposerRole: 1 }],
  ],
])('an offer is not sent before the page has shown %s that arrived meanwhile', async (_, seen, now) => {
  backend({ 'bargain/list': ok(seen) })
  const { form, offer } = open('/ly/bargain/index?bizId=5', useBargain)
  await pass()
  form.amount = '600'
  backend({ 'bargain/list': ok(now), 'bargain/submit': ok() })
  await offer()
  // The typed amount has to survive the refusal, because the user is expected to send it again
  // after looking at the new round.
  expect([form.amount, sentTo('bargain/submit').length]).toEqual(['600', 0])
  await offer()
  expect(sentTo('bargain/submit')).toHaveLength(1)
})

test('an offer is not sent twice if both its response and the reloaded list were lost', async () => {
  const own = { proposerRole: 1 }
  backend({ 'bargain/list': ok([own]) })
  const { form, offer, rounds } = open('/ly/bargain/index?bizId=5', useBargain)
  await pass()
  form.amount = '600'
  // From here nothing is answered except the one list below, so both the submission and the reload
  // after it are lost.
  backend({})
  vi.mocked(http).mockResolvedValueOnce({ status: 200, data: ok([own]) })
  await offer()
  // The list now has two own offers, so the lost one had arrived. A submission would be accepted
  // at this point, which means the count of 1 shows that none was attempted.
  backend({ 'bargain/list': ok([own, own]), 'bargain/submit': ok() })
  void offer()
  await pass()
  expect([rounds.data?.length, sentTo('bargain/submit').length]).toEqual([2, 1])
  expect(shownToast.value?.text).toBe('记录已更新，请查看后再提交')
})

test('after a failed refund, the same application gets a new request id', async () => {
  const preview = { 'refund/preview': ok({ refundScene: 2, actualAmt: 5 }) }
  backend({ ...preview, 'refund/list': ok([]) })
  const { apply } = open('/ly/order/refund?orderId=7', useRefund)
  // The listed refund is first in state 1, then in state 4, which means failed. The three
  // applications therefore see 0, 0 and 1 failed refunds, so the second keeps the first id and the
  // third gets a new one.
  for (const refundStatus of [1, 4]) {
    await pass()
    void apply()
    await pass()
    question.value?.answer(true)
    await pass()
    backend({ ...preview, 'refund/list': ok([{ refundStatus }]) })
    // Makes the page load its data again, so that the next application counts the updated list.
    router.current.invalidate()
  }
  await pass()
  void apply()
  await pass()
  question.value?.answer(true)
  await pass()
  const [first, second, third] = sentTo('refund/apply').map((sent) => (sent as { requestId: string }).requestId)
  expect([second === first, third === first]).toEqual([true, false])
})

// The reload fails after the town was changed. Neither the typed town nor the record loaded
// earlier may be lost, so the page stays usable.
test('a half-filled qualification form survives a failed reload', async () => {
  backend({ qualification: ok({ qualStatus: 3, serviceTownCode: '古市镇' }) })
  const { form, record } = open('/ly/mm/qualification', useQualification)
  await pass()
  form.town = '象溪镇'
  backend({ qualification: { state: 500, msg: '系统繁忙' } })
  router.current.invalidate()
  await pass()
  expect([form.town, record.value?.qualStatus]).toEqual(['象溪镇', 3])
})

test('leaving a saved qualification asks nothing, even if the backend returns the name masked', async () => {
  backend({
    qualification: { state: 200104 },
    'qualification/save': ok({ realName: '陈**', serviceTownCode: '古市镇' }),
  })
  const { form, saveBase } = open('/ly/mm/qualification', useQualification)
  await pass()
  Object.assign(form, { name: '陈秋月', town: '古市镇' })
  // Tries to go back as the user would, and tells whether the page holds the user there with a
  // question.
  const asks = () => router.current.refusesBack('user')
  expect(asks()).toBe(true)
  question.value?.answer(false)
  // The response has the name as 陈** while the form has 陈秋月. This difference must not count as an
  // unsaved change.
  await saveBase()
  expect(asks()).toBe(false)

  backend({ qualification: ok({ realName: '陈**', serviceTownCode: '古市镇' }) })
  // Imitates a page reload: the form is saved as text, parsed again and handed to a new page. The
  // full name has to come back from it, since the backend returns a masked one.
  const kept = JSON.parse(formText(router.current.form))
  const page = Object.assign(router.relaunch('/ly/mm/qualification')!, { form: kept })
  const { result } = onPage(useQualification, page)
  await pass()
  expect([result.form.name, asks()]).toEqual(['陈秋月', false])
})

// In status 3 the typed town is kept and leaving asks first. In status 1 the backend's town
// replaces it, and there is nothing left to lose.
test.each([
  [3, '象溪镇', true],
  [1, '玉岩镇', false],
])('after a reload a qualification now in status %i shows the town "%s"', async (qualStatus, town, asks) => {
  backend({ qualification: ok({ qualStatus: 3, realName: '陈秋', serviceTownCode: '古市镇', feeMin: 300 }) })
  const before = open('/ly/mm/qualification', useQualification)
  await pass()
  before.form.town = '象溪镇'
  // Copied through JSON, so the new page shares no object with the old one.
  const form = JSON.parse(JSON.stringify(router.current.form))

  backend({ qualification: ok({ qualStatus, realName: '陈秋月', serviceTownCode: '玉岩镇', feeMin: 500 }) })
  const page = Object.assign(router.relaunch('/ly/mm/qualification')!, { form })
  const { result } = onPage(useQualification, page)
  await pass()
  // Name and fee were not touched by the user, so they take the backend's new values in both rows.
  // The fee becomes text in the form.
  expect(result.form).toMatchObject({ name: '陈秋月', town, feeMin: '500' })
  expect(page.refusesBack('user')).toBe(asks)
  question.value?.answer(false)
})

test('if only the review of the other member was refused, submitting again sends only that one', async () => {
  // The listed review has mine 0, so it was not written by this user, and both forms stay open.
  backend({ 'order/detail': ok({ mmId: 3, peerId: 4 }), 'review/list': ok([{ reviewId: 1, targetType: 1, mine: 0 }]) })
  const { reviews, submit } = open('/ly/settle/index?orderId=7', useSettlement)
  await pass()
  reviews[1].form.content = '守时'
  // With the matchmaker's review still empty, nothing may be sent, not even the finished one for
  // the other member.
  await submit()
  expect(shownToast.value?.text).toBe('请填写红娘评价内容')

  reviews[0].form.content = '周到'
  // The first request succeeds and all later ones are refused. The first submit thus sends targets
  // 3 and 4, and the second sends 4 alone, because 3 was already accepted.
  vi.mocked(http)
    .mockResolvedValue({ status: 200, data: { state: 255 } })
    .mockResolvedValueOnce({ status: 200, data: ok() })
  await submit()
  await submit()
  expect(sentTo('review/submit')).toMatchObject([{ targetId: 3 }, { targetId: 4 }, { targetId: 4, content: '守时' }])
})

test('a reload restores typed reviews, except for one that was submitted elsewhere', async () => {
  const order = { 'order/detail': ok({ mmId: 3, peerId: 4 }) }
  backend({ ...order, 'review/list': ok([]) })
  const before = open('/ly/settle/index?orderId=7', useSettlement)
  await pass()
  for (const { form } of before.reviews) form.content = '守时'
  const form = JSON.parse(formText(router.current.form))

  // The matchmaker's review now exists and is the user's own, so it is shown as written and its
  // restored text is dropped. The form for target type 2 remains with the typed text.
  backend({ ...order, 'review/list': ok([{ reviewId: 1, targetType: 1, mine: 1, content: '周到' }]) })
  const page = Object.assign(router.relaunch('/ly/settle/index?orderId=7')!, { form })
  const { reviews, open: forms } = onPage(useSettlement, page).result
  await pass()
  expect(reviews[0].written?.content).toBe('周到')
  expect(forms.value).toMatchObject([{ kind: { targetType: 2 }, form: { content: '守时' } }])
})

test('the settlement is shown even if the reviews cannot be loaded', async () => {
  // The list of reviews is not answered. The order still shows, and both review forms are offered
  // as if none had been written.
  backend({ 'order/detail': ok({ orderStatus: 6 }) })
  const { load, open: forms } = open('/ly/settle/index?orderId=7', useSettlement)
  await pass()
  expect([load.data?.orderStatus, forms.value.length]).toEqual([6, 2])
})

test('masked qualification fields are not sent, and typed fields are not replaced by a response', () => {
  // A name of "-" and the masks are display values. Sending them would overwrite real data, so the
  // payload leaves both fields empty.
  const before = formOf({ realName: '-', realNameMask: '王**', mobileMask: '137****0009', feeMin: 300 })
  expect(buildFormPayload(before)).toMatchObject({ realName: '', mobile: '', serviceVillageJson: null })
  // The villages are split at both kinds of separator, the space is trimmed and the number in
  // brackets is dropped, which leaves three names.
  const fresh = formOf({
    realName: '王秀兰',
    serviceYears: 0,
    feeMin: 400,
    serviceVillageDesc: '甲村、乙村， 丙村（3）',
  })
  // Name and town differ from the earlier form, so they count as typed and win over the response.
  // The fee is unchanged since then and moves from 300 to 400. Zero years of service must stay 0
  // and not turn into an empty value.
  expect(buildFormPayload(merged({ ...before, name: '王兰', town: '古市镇' }, before, fresh))).toMatchObject({
    realName: '王兰',
    serviceTownCode: '古市镇',
    serviceYears: 0,
    feeMin: 400,
    serviceVillageJson: '["甲村","乙村","丙村"]',
  })
})

// The reschedule count tells the arrangements apart. When it goes from 0 to 1, the earlier
// confirmation no longer applies, and the next tap shows the new arrangement without sending. The
// tap after that confirms it.
test('after a meeting was rescheduled, the new arrangement is shown before an arrival can be confirmed', async () => {
  const meeting = { appointId: 3, rescheduleCnt: 0 }
  backend({ 'meet/detail': ok(meeting), 'meet/confirm': ok({}) })
  const { attended, confirm } = open('/ly/meet/confirm?orderId=7', useAttendance)
  await pass()
  await confirm()
  await pass()
  expect(attended.value).toBe(true)
  backend({ 'meet/detail': ok({ ...meeting, rescheduleCnt: 1 }), 'meet/confirm': ok({}) })
  await confirm()
  expect([attended.value, sentTo('meet/confirm').length]).toEqual([false, 1])
  await confirm()
  expect(sentTo('meet/confirm')).toHaveLength(2)
})

test('only the matchmaker must plan 24 hours ahead, and sends null if there is no companion', () => {
  const form = { ...MATCHMAKER_MEETING.start(), placeName: ' 茶馆 ', accompanyFlag: 0, accompanyName: '王' }
  // The form starts at 15:00 on the next day, which is 23 hours, 59 minutes and 59 seconds from
  // now, one second too early for a matchmaker.
  expect(MATCHMAKER_MEETING.message(form)).toBe('见面时间需提前 24 小时')
  // One minute later satisfies the matchmaker's rule, and the member's form accepts 15:00 as it
  // is. A message from either side would make this fail.
  expect(MATCHMAKER_MEETING.message({ ...form, time: '15:01' }) ?? MEMBER_MEETING.message(form)).toBeUndefined()
  // Spaces around the place are trimmed. The typed companion is ignored because the flag is 0, and
  // is sent as null here but as empty text by the member's form.
  expect(MATCHMAKER_MEETING.body(form)).toMatchObject({ placeName: '茶馆', accompanyName: null })
  expect(MEMBER_MEETING.message({ ...form, date: '2026-05-01' })).toBe('见面时间不能早于现在')
  expect(MEMBER_MEETING.body(form)).toMatchObject({ meetTime: '2026-05-02 15:00:00', accompanyName: '' })
})

// A companion's details count only while the flag is 1. Leaving them untouched then means the same
// companion, and another number is a change. Without an appointId there is no earlier meeting to
// compare with, so the form never counts as unchanged.
test.each([
  ['as it was filled', {}, {}, true],
  ['with another hour', {}, { time: '16:00' }, false],
  ['with a companion’s number but no companion', {}, { accompanyMobile: '13700000000' }, true],
  ['without typing the companion again', { accompanyFlag: 1 }, {}, true],
  ['with the same companion', { accompanyFlag: 1 }, { accompanyMobile: '13800000000' }, true],
  ['with another companion', { accompanyFlag: 1 }, { accompanyMobile: '13700000000' }, false],
  ['for a first meeting', { appointId: undefined }, {}, false],
])('a meeting form sent %s (record %j, typed %j) counts as unchanged: %s', (_, arranged, typed, isSame) => {
  const companion = { accompanyFlag: 0, accompanyName: '王秀兰', accompanyMobile: '13800000000' }
  const known = {
    appointId: 3,
    meetTime: '2026-05-03T15:00:00',
    placeType: 2,
    placeName: '茶馆',
    ...companion,
    ...arranged,
  }
  // Later parts override earlier ones: defaults first, then the recorded meeting, then what the
  // user typed.
  const form = { ...MEMBER_MEETING.start(), ...MEMBER_MEETING.taken(known), ...typed }
  expect(!!unchangedMessage(MEMBER_MEETING, form, known)).toBe(isSame)
})

// Rates up to 1 are fractions, so 0.07 is 7% and 1 is 100%, while 15 is already a percentage. The
// detail has one decimal place, the summary drops a trailing zero, and they differ for a missing
// rate.
test.each([
  [0.07, '7.0%', '7%'],
  [0.125, '12.5%', '12.5%'],
  [1, '100.0%', '100%'],
  [15, '15.0%', '15%'],
  [undefined, '0%', '-'],
])('the commission rate %s is shown as "%s" in the detail and as "%s" in the summary', (rate, ...texts) => {
  expect([detailRateText(rate), settledRateText(rate)]).toEqual(texts)
})

// Scores come on two scales: 47 is divided by ten, 4.7 is shown as it is. Zero is a score of its
// own and must not be treated as missing.
test.each([
  [47, '评分 4.7'],
  [4.7, '评分 4.7'],
  [0, '评分 0'],
])('the score %d is shown as "%s"', (avgScore, line) => expect(matchmakerLine({ avgScore })).toBe(line))

// The limits belong to the valid range: 300 yuan and 365 days pass. At 299.99 an explanation is
// required, and the single space in the remark does not count as one. 366 days is one too many,
// even with a fee at the upper limit of 800.
test.each([
  ['300', '365', undefined],
  ['299.99', '30', '超出建议区间需填写说明'],
  ['800', '366', '服务周期需在 1~365 天'],
  ['', '30', '请填写报价金额'],
])('a quote of "%s" yuan for %s days gives the message: %s', (fee, days, message) => {
  expect(quoteMessage({ fee, days, remark: ' ' }, { suggestMin: 300, suggestMax: 800 })).toBe(message)
})

// The rows fix an order of preference: state 2 comes before 1 and 4, state 1 before 4 and 6, and
// state 6 before 4. The expected index is never 0, so simply taking the first package would fail.
test.each([
  [[1, 2, 4], 1],
  [[4, 1, 6], 1],
  [[4, 6, 4], 1],
])('of packages in the states %j, the card shows the one at index %i', (states, shown) => {
  // The id equals the index, which lets the result be compared directly. The package at index 0
  // has no end time.
  const rights = states.map((rightsStatus, at) => ({
    rightsId: at,
    packageId: 1,
    packageName: '',
    rightsStatusDesc: '',
    rightsStatus,
    endTime: at ? '2026-01-01' : undefined,
  }))
  expect(membershipInForce(rights)?.rightsId).toBe(shown)
})
