import { expect, test, vi } from 'vitest'
import { question, shownToast } from '@/platform/ui'

test('while the bank login is running, requireLogin() asks the user to wait and opens no dialog', async () => {
  vi.stubGlobal('appShell', { bankApp: { ccbInfo: () => ({ ccbParamSJ: 'code' }) } })
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const { enterBankMode } = await import('./bank')
  const { requireLogin } = await import('./loginGate')
  enterBankMode()
  expect(requireLogin()).toBe(false)
  expect([shownToast.value?.text, question.value]).toEqual(['正在登录，请稍候', null])
})
