import { expect, test, vi } from 'vitest'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { Cancelled } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { shownToast } from '@/platform/ui'
import { useResult } from './useResult'

const { pay, modal } = vi.hoisted(() => ({ pay: vi.fn(), modal: vi.fn(async () => false) }))
vi.mock('@/platform/payment', async (original) => ({ ...(await original<object>()), pay }))
vi.mock('@/platform/ui', async (original) => ({ ...(await original<object>()), modal }))
vi.mock('@/api/seller/seller/apply', () => ({
  mobileApplyProcess: async () => ({ code: 200, data: { applyStep: 2, paySn: '7', payAmount: '600' } }),
}))
vi.mock('@/api/seller/seller/pay', () => ({
  mobilePayRegisterPay: async () => ({ code: 200, data: { payData: 'signed' } }),
}))

test('the fee is paid again at once only when the payment was given up', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  const page = new Page('/seller_register/operate/index/registerResult', {})
  const { result, close } = onPage(useResult, page)
  await vi.waitFor(() => expect(result.step.value).toBe(2))

  pay.mockRejectedValueOnce(new Cancelled()).mockRejectedValueOnce({ msg: 'timeout' })
  for (let tries = 0; tries < 2; tries++) {
    await result.pay('alipay')
    expect(shownToast.value?.text).toBe('支付失败,请重试～')
  }
  expect(modal).not.toHaveBeenCalled()
  await result.pay('alipay')
  expect(modal).toHaveBeenCalledOnce()
  expect(pay).toHaveBeenCalledTimes(2)
  close()
})
