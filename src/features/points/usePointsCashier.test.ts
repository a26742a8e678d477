/*
 * Checks how the points cashier treats the balance password when taps, blurs and awaited checks
 * overlap. The mocked `http` answers by the last part of the address and passes the body of a
 * payment to `paid`, so the tests see whether a payment was sent and with which password.
 */
import { expect, test, vi } from 'vitest'
import type { HttpOptions } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { usePointsCashier } from './usePointsCashier'

const paid = vi.hoisted(() => vi.fn())
const rows = ['wx', 'balance'].map((payMethod) => ({ payMethod, payMethodName: '', payType: '' }))
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  async http({ url, data: sent }: HttpOptions) {
    if (url.endsWith('doPay')) paid(sent)
    const data = {
      payMethod: rows,
      payInfo: { paySn: 'P', needPay: '5.00', balanceAvailable: '9.00' },
      payPwdCheck: true,
    }
    return { status: 200, data: { state: 200, data: data[url.split('/').at(-1) as keyof typeof data] ?? null } }
  },
}))
/**
 * A timer fires after the promise callbacks already queued, so the mocked answers have been
 * handled by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('paying right after choosing the balance asks for the password, whose field was not there yet', async () => {
  const page = router.relaunch({ path: '/standard/point/product/pay', query: { paySn: 'P' } })!
  const { result: cashier, close } = onPage(usePointsCashier, page)
  await settled()
  // Neither call is awaited: the tap on pay comes while the balance is still being checked.
  void cashier.selectPayMethod(rows[1])
  void cashier.clickPay()
  await settled()
  expect([cashier.chosen.value, shownToast.value?.text]).toEqual([rows[1], '请输入支付密码'])
  expect(paid).not.toHaveBeenCalled()
  // Leaving the field clears a password that is too short, and the same tap pays nothing.
  cashier.payPwd.value = '24681'
  // The blur empties the five characters. The next `clickPay` returns early, and the one after it
  // sends an empty password.
  cashier.passwordBlur()
  await cashier.clickPay()
  expect(paid).not.toHaveBeenCalled()
  // Small amounts may need no password.
  await cashier.clickPay()
  expect(paid).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ payPwd: '' }))
  close()
})

test('a password that is cleared while the payment waits is still sent as it was at the tap', async () => {
  paid.mockClear()
  const page = router.relaunch({ path: '/standard/point/product/pay', query: { paySn: 'P' } })!
  const { result: cashier, close } = onPage(usePointsCashier, page)
  await settled()
  await cashier.selectPayMethod(rows[1])
  cashier.payPwd.value = '24681'
  const paying = cashier.clickPay()
  // `clickPay` copied the password before its first await, so this blur comes too late to change
  // the request.
  cashier.passwordBlur()
  await paying
  expect(paid).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ payPwd: '24681' }))
  close()
})
