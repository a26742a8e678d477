import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question, refuseQuestions } from '@/platform/ui'
import { useCashier } from './useCashier'

const backend = vi.hoisted(() => ({
  tellPassword: (_known: boolean) => {},
  freeUpTo: 0,
  doPay: vi.fn(async () => ({ state: 255 })),
}))
const [wx, balance] = ['wx', 'balance'].map((payMethod) => ({
  payMethod,
  payMethodName: payMethod,
  payType: payMethod,
}))

vi.mock('@/api/business/front/orderPay', () => ({
  orderPayPayMethod: async () => ({ state: 200, data: [wx, balance] }),
  orderPayPayInfo: async () => ({ state: 200, data: { paySn: '1', orderAmount: 5, balanceAvailable: 9 } }),
  orderPayPayPwdCheck: () => new Promise((resolve) => (backend.tellPassword = (data) => resolve({ state: 200, data }))),
  orderPayDoPay: backend.doPay,
}))
vi.mock('@/api/member/front/member', async (original) => ({
  ...(await original<object>()),
  memberGetFreePayInfo: async () => ({ state: 200, data: { id: 1, amount: backend.freeUpTo } }),
}))
vi.mock('@/platform/http', async (original) => ({ ...(await original<object>()), http: () => new Promise(() => {}) }))
const settled = () => new Promise((resolve) => setTimeout(resolve))

async function open() {
  const opened = onPage(useCashier, router.relaunch({ path: '/expackage/order/pay', query: { paySn: '1' } })!)
  await settled()
  return opened
}

test.each([true, false])(
  'paying right after a tap on the balance never uses the previous method (pay password set: %s)',
  async (isSet) => {
    const { result: cashier, close } = await open()
    void cashier.selectPayMethod(balance)
    void cashier.clickPay()
    await settled()
    backend.tellPassword(isSet)
    await settled()
    expect([cashier.isPasswordOpen.value, cashier.selData.value.payMethod]).toEqual(
      isSet ? [true, 'balance'] : [false, 'wx'],
    )
    expect(backend.doPay).not.toHaveBeenCalled()
    close()
  },
)

test.each([true, false])(
  'if the buyer leaves during the check for a pay password, nothing is paid and no dialog opens (password set: %s)',
  async (isSet) => {
    refuseQuestions()
    backend.freeUpTo = 10
    const { result: cashier, close } = await open()
    void cashier.selectPayMethod(balance)
    void cashier.clickPay()
    await settled()
    router.navigate('/user_middle/set/set')
    backend.tellPassword(isSet)
    await settled()
    expect(backend.doPay).not.toHaveBeenCalled()
    expect(question.value).toBeNull()
    close()
  },
)

test('two quick taps on the balance ask only once to set a password', async () => {
  refuseQuestions()
  const { result: cashier, close } = await open()
  void cashier.selectPayMethod(balance)
  void cashier.selectPayMethod(balance)
  backend.tellPassword(false)
  await settled()
  expect(question.value).toMatchObject({ content: '未设置支付密码' })
  question.value!.answer(false)
  expect(question.value).toBeNull()
  close()
})
