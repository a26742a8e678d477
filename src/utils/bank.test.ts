import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { payCcb } from './bank'

const data = { sellerCode: 'S', payData: 'signed', paySn: '7' }
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  http: async () => ({ status: 200, data: { state: 200, data } }),
}))

test.each([true, false])("the bank's payment opens only if the user stays on the page (stays: %s)", async (stays) => {
  const directpay = vi.fn()
  Object.assign(window, { CCBBridge: { requestNative: vi.fn() }, mbspay: { directpay } })
  router.relaunch('/expackage/order/list')
  const paying = payCcb({ paySn: '7' })
  if (!stays) router.navigate('/expackage/order/detail')
  await paying
  expect(directpay.mock.calls).toEqual(stays ? [['signed']] : [])
})
