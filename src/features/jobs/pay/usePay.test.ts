/*
 * Checks when the panel for setting a pay password closes in `usePay`, with the wallet and payment
 * requests mocked. The two tests differ in why the panel opened: a refused payment, or a wallet
 * without a password.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { payByBalance, payWallet } from '@/api/workcore/wc'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { usePay } from './usePay'

vi.mock(import('@/api/workcore/wc'), async (original) => ({
  ...(await original()),
  payInfo: vi.fn(async () => ({ state: 200, data: { jobId: '7' } })),
  payWallet: vi.fn(),
  payByBalance: vi.fn(),
}))

const walletWith = (payPwdSet: boolean) =>
  vi.mocked(payWallet).mockResolvedValue({ state: 200, data: { needPay: 1, balanceAvailable: 5, payPwdSet } })
const openPage = () => onPage(() => usePay('7'), router.relaunch('/wc/pay/index?jobId=7')!).result

// The toast is shared by all tests, so one left over could satisfy the next test.
beforeEach(() => void (shownToast.value = null))

test('after a refusal asks for a new pay password, its panel stays open although the wallet reports a password', async () => {
  walletWith(true)
  // The message must contain both 支付密码 and 设置, or `pay` would open the failure page instead.
  vi.mocked(payByBalance).mockResolvedValue({ state: 255, msg: '支付密码已失效，请重新设置' } as never)
  const { wallet, payPwd, settingPassword, pay, passwordSet } = openPage()
  payPwd.value = '246810'
  await pay()
  expect(settingPassword.value).toBe(true)
  // The wallet reports a password again, which must not close the panel after a refusal.
  await wallet.reload()
  expect([settingPassword.value, shownToast.value?.text]).toEqual([true, '请先设置支付密码后再支付'])
  passwordSet()
  expect([settingPassword.value, wallet.data?.payPwdSet]).toEqual([false, true])
})

test('the panel for the first pay password closes once the wallet reports one, even if its response was lost', async () => {
  walletWith(false)
  const { wallet, settingPassword, pay } = openPage()
  await pay()
  expect(settingPassword.value).toBe(true)
  // Only the wallet's answer changes; `passwordSet` is not called here, so the watcher must close
  // the panel.
  walletWith(true)
  await wallet.reload()
  expect([settingPassword.value, shownToast.value?.text]).toEqual([false, '支付密码设置成功，请输入密码支付'])
})
