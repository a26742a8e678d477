/*
 * Lets the bank's login fail by a rejected `fetch()` after the lottery page has closed, and checks
 * that no dialog appears.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { bankApp } from '@/platform/host'
import { Page, providePage } from '@/platform/page/page'
import { question } from '@/platform/ui'
import { enterBankMode } from '@/utils/bank'
import Detail from './detail.vue'

test("if the bank's login fails after the user has left the lottery, the shop stays open", async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', () => Promise.reject(new Error('no network')))
  vi.spyOn(bankApp, 'ccbInfo').mockReturnValue({ ccbParamSJ: 'code' })
  enterBankMode()
  const page = new Page('/standard/lottery/detail', { drawId: '1' })
  const setup = () => (providePage(page), () => h(Detail))
  createApp({ setup }).mount(document.createElement('div'))
  // Nothing has been awaited since mounting, so a rejected request can't be handled before the
  // page is closed.
  page.close()
  // Runs ten seconds of timers at once, along with the promises between them.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(question.value).toBeNull()
})
