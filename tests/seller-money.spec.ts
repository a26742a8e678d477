import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { button, openTab, expectToast, expectPath, tap } from './support/hand'

const HOME = '/seller_pages/index/index'
const MONEY = '/seller_account/index/index'

const tab = (page: Page, name: string) => front(page).getByRole('tab', { name })

async function passBank(page: Page) {
  const bank = front(page).frameLocator('iframe')
  await bank.getByText('确认', { exact: true }).tap({ timeout: 20_000 })
  await bank.getByText('返回商家').tap()
  await expect(tab(page, '银行账户')).toHaveAttribute('aria-selected', 'true', { timeout: 20_000 })
}

test('a seller registers at the bank, is approved, completes the bank account and confirms a bill', async ({
  page,
  world,
  enter,
  hook,
}) => {
  await world({ state: 'lcg-none' })
  await enter(HOME, { side: 'seller' })
  await front(page).getByText('财务管理').tap()
  await openTab(page, '银行账户')
  await page.route('**/uploadLcgImg', (route) => route.abort(), { times: 1 })
  await tap(page, '去注册')
  await tap(page, '确认')
  await expectToast(page, '网络不给力')
  await tap(page, '去注册')
  await tap(page, '确认')
  await passBank(page)
  await expect(front(page).getByText('待激活')).toBeVisible()
  expect(await page.evaluate(() => localStorage.getItem('isMemberType'))).toContain('storeMember')

  await hook('lcg', { userSts: 0, popState: 1 })
  await openTab(page, '结算账单')
  await tap(page, '筛选')
  await tap(page, '待确认')
  await tap(page, '确认')
  const bills = front(page).getByRole('button', { name: '结算单号：' })
  await expect(bills).toHaveCount(2)
  await bills.first().tap()
  await expectPath(page, '/seller_account/index/bill_detail')
  // The shop’s record is missing on the phone, as after a failed load.
  await page.evaluate(() => localStorage.removeItem('SELLER_INFO'))
  await tap(page, '确认结算单')
  await tap(page, '确定')
  await expectPath(page, '/seller_account/index/new_add_account')
  await tap(page, '提交')
  await expectPath(page, '/seller_account/index/bill_detail')

  await hook('account-audit')
  await tap(page, '确认结算单')
  await front(page).getByRole('alertdialog').getByText('确定').tap()
  await expectPath(page, MONEY)
  await expect(bills).toHaveCount(1)
})

test('a seller authorises withdrawals, withdraws once despite two taps, and exports the transactions', async ({
  page,
  enter,
}) => {
  await enter(HOME, { side: 'seller' })
  await expect.poll(() => page.evaluate(() => localStorage.getItem('LCGUSERSTRS'))).not.toBeNull()
  const openBalances = async () => {
    await front(page).getByText('财务管理').tap()
    await openTab(page, '账户管理')
  }
  await openBalances()
  await tap(page, '提现')
  await tap(page, '授权')
  await passBank(page)
  await openTab(page, '账户管理')
  await tap(page, '提现')
  await front(page).getByLabel('提现金额').fill('333.339')
  await expect(front(page).getByText('到账金额：331.33元')).toBeVisible()
  await button(page, '确认提现').evaluate((confirm: HTMLElement) => [confirm.click(), confirm.click()])
  await expectPath(page, HOME)

  await openBalances()
  await expect(front(page).getByText('-333.33')).toHaveCount(1)
  const saving = page.waitForEvent('download')
  await front(page).getByText('导出').tap()
  const file = await saving
  expect(file.suggestedFilename()).toMatch(/^商户流水账单_\d{14}\.xlsx$/)
  expect(await readFile(await file.path(), 'latin1')).toContain('xl/worksheets/sheet1.xml')
})
