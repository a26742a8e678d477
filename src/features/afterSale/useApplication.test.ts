/*
 * Drives the application form against a fake backend, from opening the page to the data that is
 * submitted. Price requests stay pending until a test answers them through `backend.prices`, in
 * whatever order it likes. The fake submit answers with state 255, unlike the 200 of the other
 * calls, and `sent` returns what it last received.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { batchRows } from './batch'
import { useApplication } from './useApplication'

const backend = vi.hoisted(() => ({
  prices: [] as ((data: number) => void)[],
  submit: vi.fn(async (_sent: object) => ({ state: 255, msg: '稍后再试' })),
  ok: async (data: unknown) => ({ state: 200, data }),
}))
vi.mock('@/api/business/front/afterSale', () => ({
  afterSaleApplyGetOrderProductDetail: () =>
    backend.ok({ orderSn: 'A', orderProductId: 1, productNum: 3, isShowMoneyAmount: 1 }),
  afterSaleApplyCountReturnMoney: () => backend.ok({ maxReturnMoney: 30, number: 3 }),
  // Keeps the function that answers each request, in the order of asking. The number passed to it
  // then becomes the data of a normal response.
  afterSaleApplyGetReturnMoney: () => new Promise((answer) => backend.prices.push(answer)).then(backend.ok),
  afterSaleApplySubmit: backend.submit,
}))
vi.mock('@/api/business/front/orderInfo', () => ({ orderInfoDetail: () => backend.ok({ childOrdersVOS: [] }) }))
vi.mock('@/api/system/front/reason', () => ({
  // The text carries the requested type, so a test can tell which list was loaded.
  reasonList: ({ type }: { type: number }) => backend.ok([{ reasonId: type, content: `原因${type}` }]),
}))
const modal = vi.hoisted(() => vi.fn(async (_question: object) => true))
// Replaces only `modal`, which confirms each question. The rest of the module stays real.
vi.mock('@/platform/ui', async (original) => ({ ...(await original<object>()), modal }))
/**
 * A timer runs after the promise callbacks that are already waiting, so the fake responses have
 * arrived by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))
afterEach(() => void backend.submit.mockClear())

async function open(serviceType: string) {
  const query = { orderProductId: '1', sourceType: 'selecTService', serviceType }
  const { result: form, page } = onPage(
    useApplication,
    router.relaunch({ path: '/expackage/order/applyRefund', query })!,
  )
  // Picks the first reason once the list is there. Call it again after a change of the goods
  // state, which clears the reason.
  const pickReason = () => settled().then(() => (form.reason.value = form.reasons.data![0]))
  await pickReason()
  return { form, page, pickReason }
}
const sent = () => backend.submit.mock.lastCall?.[0]

test('a return submits the refund for the chosen quantity, not a late response for an earlier quantity', async () => {
  const { form } = await open('1')
  form.setPieces(2)
  form.setPieces(1)
  const submitting = form.submit()
  // The later request, for one piece, is answered first. The 20 for two pieces comes after it and
  // must not replace the 10.
  backend.prices[1](10)
  backend.prices[0](20)
  await submitting
  expect(sent()).toMatchObject({ finalReturnAmount: '10.00', productList: [{ orderProductId: 1, afsNum: 1 }] })
})

test('a refund submits the amount and the reason that the form shows', async () => {
  const { form, pickReason } = await open('0')
  form.pickGoodsState(1)
  await pickReason()
  form.typeAmount('abc')
  // Neither submit may reach the backend, since "abc" leaves no amount.
  await form.submit()
  await form.submit()
  expect(sent()).toBeUndefined()

  form.typeAmount('')
  await form.submit()
  expect(modal).toHaveBeenLastCalledWith(expect.objectContaining({ content: '确定退款¥0.01?' }))

  form.typeAmount('7.126')
  await form.submit()
  expect(sent()).toMatchObject({ finalReturnAmount: '7.13', goodsState: 1, applyReasonContent: '原因106' })

  form.pickGoodsState(0)
  expect(form.reason.value).toBeUndefined()
  await pickReason()
  // No amount was typed since the goods state changed, so the full 30.00 is sent and not the
  // earlier 7.13.
  await form.submit()
  expect(sent()).toMatchObject({ finalReturnAmount: '30.00', goodsState: 0, applyReasonContent: '原因105' })
})

test('after a refused submit, the form reloads the amount that can be refunded', async () => {
  const { form, page } = await open('1')
  page.invalidate()
  page.renew()
  backend.prices.at(-1)!(22)
  await settled()
  expect(form.amount.value).toBe('22.00')
})

test('the chosen quantity is kept when the buyer adds other goods of the order', async () => {
  const { form } = await open('1')
  form.setPieces(2)
  // Keeps the selection from opening, while the call still records its query.
  const opens = vi.spyOn(router, 'navigate').mockReturnValue(null)
  form.openBatch(form.load.data!.line)
  const { batchGoods } = (opens.mock.lastCall![0] as { query: Record<string, string> }).query
  expect(batchRows([form.load.data!.line], batchGoods)).toMatchObject([{ currNum: 2, sel: true }])
})

test('a form that is restored after a reload is limited to what can still be refunded', async () => {
  const query = { orderProductId: '1', sourceType: 'selecTService', serviceType: '0' }
  const page = router.relaunch({ path: '/expackage/order/applyRefund', query })!
  // The saved form allows 50 for 5 pieces, but the backend now reports 30 for 3. The newer limits
  // must win over both the saved number and the saved batch.
  const refundInfos = { maxReturnMoney: 50, number: 5 }
  page.form = {
    applyNum: 5,
    returnAmount: '',
    goodsState: 1,
    batch: { refundInfos, batchSelList: [{}], batchGoods: [] },
  }
  const { result: form } = onPage(useApplication, page)
  await settled()
  expect([form.applyNum.value, form.most.value, form.amount.value]).toEqual([3, '30.00', '30.00'])
})
