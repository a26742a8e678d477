/*
 * Tests the promoter pages by holding back every call to the mocked `request` until a test answers
 * it. That lets a test tap, switch goods or change a period while a call is running, and then
 * deliver the answers late or in another order. `asked` collects the calls, `callsTo` picks them
 * by the end of their address and `answer` settles one of them. The composables run inside a test
 * page from `onPage`, and most tests close it at the end.
 */
import { nextTick, ref } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { SpreaderInfo } from '@/api/spreader/front/spreader'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { unavailable } from '@/platform/shell'
import { shownToast } from '@/platform/ui'
import type { RequestOptions } from '@/utils/request'
import { joiningOf } from './joining'
import { useZoneShare } from './share'
import { CUSTOM, useCommission } from './useCommission'
import { useGiftCashier } from './useGiftCashier'
import { useGoodsList } from './useGoodsList'

/**
 * Hoisted because vitest moves `vi.mock` above the other statements, and its factory uses this
 * array.
 */
const asked: (RequestOptions & { answer: (answer: unknown) => void })[] = vi.hoisted(() => [])
vi.mock('@/utils/request', async (original) => ({
  ...(await original<object>()),
  request: (options: RequestOptions) => new Promise((answer) => asked.push({ ...options, answer })),
}))
const phone = vi.hoisted(() => {
  const phone = { pay: (): Promise<void> => Promise.reject(new Error('closed')) }
  // `phone.pay` is looked up at each call, so a spy set by a later test takes effect.
  window.appShell = { payment: { pay: () => phone.pay() } }
  return phone
})
// Emptied in place, since the mock keeps pushing to this same array.
beforeEach(() => void (asked.length = 0))

const callsTo = (end: string) => asked.filter(({ url }) => url?.endsWith(end))
/**
 * Answers the latest matching call unless `at` picks another. A plain object counts as a success
 * unless it brings its own `state`; binary data is passed unchanged. The timer lets the code under
 * test handle the answer before the test goes on.
 */
async function answer(end: string, given: object, at = -1) {
  callsTo(end)
    .at(at)!
    .answer(given instanceof ArrayBuffer ? given : { state: 200, ...given })
  await new Promise((done) => setTimeout(done))
}

// The expected object lists only the properties that matter in that case. Undefined means that the
// member sees neither a button nor progress.
test.each<[Partial<SpreaderInfo>, boolean, object | undefined]>([
  [{ type: null }, false, undefined],
  [{ type: 1, isSpreader: true }, false, undefined],
  [{ type: 2, buyAmount: '99.5', minAmount: '100' }, false, { figures: '99.5/100' }],
  [{ type: 2, buyAmount: 100, minAmount: 100 }, false, { button: '立即申请' }],
  [{ type: 3, buyNum: 1, minNum: 3 }, false, { percent: 33 }],
  [{ type: 4 }, false, { button: '购买礼包' }],
  [{ type: 3, buyNum: 0, minNum: 3, state: 1, stateValue: '审核中' }, true, { button: '审核中', inert: true }],
  [{ type: 4, state: 3, stateValue: '未通过' }, false, { button: '未通过', inert: true }],
  [{ type: 4, state: 3 }, true, { button: '立即申请' }],
])('a member with the promoter record %o (applies again: %s) sees %o', (info, again, expected) => {
  expect(joiningOf({ isSpreader: false, ...info }, again)).toEqual(expected && expect.objectContaining(expected))
})

/**
 * Brings a gift bag payment to the point where the phone's payment has been called. How that call
 * ends depends on `phone.pay`, which rejects by default.
 */
async function payGiftBag() {
  const { result: cashier, close } = onPage(useGiftCashier)
  await answer('buyGiftBag', { data: { paySn: '1', needPay: '99.00' } })
  await answer('payMethod', { data: [{ payMethod: 'alipay', payType: 'MWEB' }] })
  shownToast.value = null
  // Not awaited, because the payment cannot finish before the test has answered `doPay`.
  void cashier.doPay()
  await vi.waitFor(() => expect(callsTo('doPay')).toHaveLength(1))
  await answer('doPay', { data: { payData: 'signed' } })
  return { cashier, close }
}

test('if the payment app reports a failure but the gift bag was paid, the page reports a success', async () => {
  const { cashier, close } = await payGiftBag()
  await answer('getInfo', { data: { isSpreader: false } })
  // One answer without promoter status is not taken as a failure: the button stays busy and no
  // message appears until the second `getInfo` is answered.
  expect([cashier.doPay.busy.value, shownToast.value]).toEqual([true, null])
  await vi.waitFor(() => expect(callsTo('getInfo')).toHaveLength(2), 3000)
  await answer('getInfo', { data: { isSpreader: true } })
  expect(shownToast.value).toMatchObject({ text: '支付成功!' })
  close()
})

test('paying right after a tap on the balance never uses the previous method', async () => {
  const { result: cashier, close } = onPage(useGiftCashier, router.relaunch('/extra/tshou/tsGift/giftPay')!)
  const rows = ['alipay', 'balance'].map((payMethod) => ({ payMethod, payMethodName: '', payType: '' }))
  await answer('buyGiftBag', { data: { paySn: '1', needPay: '99.00', balanceAvailable: '100.00' } })
  await answer('payMethod', { data: rows })
  void cashier.choose(rows[1])
  // This tap comes before `payPwdCheck` is answered, while the balance is still only being
  // considered.
  void cashier.doPay()
  await answer('payPwdCheck', { data: true })
  // No payment was sent, neither with alipay nor with the balance, because the password field had
  // not been shown at the tap.
  expect([callsTo('doPay').length, cashier.chosen.value, shownToast.value?.text]).toEqual([
    0,
    rows[1],
    '请输入支付密码',
  ])
  cashier.password.value = '24681'
  cashier.checkPassword()
  // The check has just cleared five characters, so this tap sends nothing. The next one counts as
  // a deliberate payment without a password.
  await cashier.doPay()
  expect(callsTo('doPay')).toHaveLength(0)
  void cashier.doPay()
  await vi.waitFor(() => expect(callsTo('doPay')).toMatchObject([{ data: { payPwd: '' } }]))

  // Each round answers the payment left open before it and then starts another. State 502 keeps
  // the typed password for the next attempt, while 255 clears it, and the request that follows
  // shows which one was used.
  for (const [state, kept] of [
    [502, '246810'],
    [255, ''],
  ] as const) {
    cashier.password.value = '246810'
    await answer('doPay', { state })
    await answer('getInfo', { data: { isSpreader: false } })
    expect(cashier.password.value).toBe(kept)
    void cashier.doPay()
    await vi.waitFor(() => expect(callsTo('doPay').at(-1)).toMatchObject({ data: { payPwd: kept } }))
  }
  close()
})

test('a browser, which cannot pay a gift bag, only says that the payment needs the app', async () => {
  vi.spyOn(phone, 'pay').mockImplementationOnce(async () => unavailable('请在手机 App 中完成支付'))
  const { cashier, close } = await payGiftBag()
  // The button is free again without any answer to `getInfo`, unlike after the failure in the
  // earlier test.
  expect([cashier.doPay.busy.value, shownToast.value?.text]).toEqual([false, '请在手机 App 中完成支付'])
  close()
})

test('the field for the pay password keeps every valid password, and clears others', () => {
  const { result: cashier, close } = onPage(useGiftCashier)
  // 'abc12' is one character short and 'abc 123' contains a space, so both are cleared. The sign #
  // is allowed.
  const kept = ['abc#12!', 'abc12', 'abc 123'].map((typed) => {
    cashier.password.value = typed
    cashier.checkPassword()
    return cashier.password.value
  })
  expect(kept).toEqual(['abc#12!', '', ''])
  close()
})

test('late responses for other goods change neither the shared link nor the poster', async () => {
  const { result: share } = onPage(() => useZoneShare({ isJinGang: 1, zhuangTiIds: '1,2,3,4,5', navigationId: '7' }))
  share.open({ productId: 1, goodsName: '甲' })
  share.open({ productId: 2, goodsName: '乙' })
  // Five ids were given, but only the first four are sent.
  expect(callsTo('sharePosters')[1].data).toMatchObject({ productId: 2, zhuangTiIds: '1,2,3,4' })
  // Index 0 is the call for product 1, which is answered after product 2 was opened.
  await answer('spreaderGoods/share', { data: { shareLink: 'https://a/?productId=1' } }, 0)
  await answer('sharePosters', Uint8Array.from(atob('iVBORw0KGgoAAAAN'), (sign) => sign.charCodeAt(0)).buffer, 0)
  await answer('sharePosters', new Uint8Array([0xff, 0xd8, 0xff, 0xe0]).buffer)
  expect([share.link, share.card, share.poster?.load.data]).toEqual([undefined, undefined, undefined])

  await answer('spreaderGoods/share', { data: { shareLink: 'https://a/?productId=2' } })
  expect(share.card).toMatchObject({ title: '乙', path: '/standard/product/detail?productId=2' })
  // Goods that bring their own link need no call for it and get no poster. The query of the link
  // is carried over to the path of the card.
  share.open({ goodsName: '小店', shareLink: 'https://a/?u=9' })
  expect(share).toMatchObject({ poster: undefined, card: { title: '小店', path: '/extra/tshou/mShop/shareShop?u=9' } })
})

test('goods load even if labels fail; price and commission share a sort arrow; a batch skips added goods', async () => {
  const name = ref('')
  const { result: goods } = onPage(() => useGoodsList(true, name))
  await answer('spreaderGoods/list', { state: 255 })
  ;[2, 1, 2, 3].forEach(goods.changeNav)
  // The first call, with sort 0, comes from no tap. The taps on 2, 1, 2 and 3 give 3, 1, 2 and 5:
  // tab 2 sorts the other way the second time, although tab 1 was tapped in between, so both share
  // one direction.
  expect(callsTo('searchList').map(({ data }) => data)).toEqual([0, 3, 1, 2, 5].map((sort) => ({ current: 1, sort })))

  await answer('searchList', {
    data: { list: [1, 2, 3].map((id) => ({ spreaderGoodsId: id, isJoinStore: id === 2 })) },
  })
  goods.setBatch(true)
  // In batch mode a tap on a tab loads nothing, which is why the count below is still five.
  goods.changeNav(1)
  goods.tickAll()
  void goods.addToOwn([...goods.ticked])
  await answer('edit', {})
  // Product 2 had already been added, so `tickAll` left it out.
  expect(callsTo('edit')[0].data).toEqual({ spreaderGoodsIds: '1,3', isCollect: true })
  // Success ends batch mode and marks the rows as added without loading the list again.
  expect([goods.isCheck, goods.list.rows.every(goods.isJoined), callsTo('searchList').length]).toEqual([false, true, 5])
  name.value = '笋'
  // Vue runs watchers after the current code by default, so the search for the new name is sent
  // only after this tick.
  await nextTick()
  expect(callsTo('searchList')[5].data).toMatchObject({ current: 1, goodsName: '笋' })
})

test('a custom period cancels the running request, and loads only with both dates', async () => {
  const { page, result } = onPage(useCommission)
  const { period, start, end, figures, load } = result
  period.value = CUSTOM
  // Without dates this sends nothing, and neither does renewing the page. The only call is the one
  // made at the start, and its late income of 9 must not appear.
  load()
  page.invalidate()
  page.renew()
  await answer('list', { data: { income: 9 } })
  expect([figures.value[0].value, callsTo('list').length]).toEqual(['¥0', 1])
  start.value = '2026-03-01'
  end.value = '2026-03-31'
  load()
  // The end is set to the last second of its day, so that 31 March is included.
  expect(callsTo('list')[1].data).toEqual({
    current: 1,
    pageSize: 10000,
    startTime: '2026-03-01 00:00:00',
    endTime: '2026-03-31 23:59:59',
  })
})
