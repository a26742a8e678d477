/*
 * Mounts the record card with a stubbed backend and a WeChat call that never settles, then taps
 * its button twice to show that the pending call does not block the second tap.
 */
import { createApp, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { requestMerchantTransfer } from '@/platform/wechat'
import RecordCard from './RecordCard.vue'

// WeChat reports nothing if the member leaves it by the phone's back key.
vi.mock('@/platform/wechat', () => ({ requestMerchantTransfer: vi.fn(() => new Promise(() => {})) }))

test('a member who has left WeChat by the back key can open it again to confirm the receipt', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: { canConfirm: true, packageInfo: 'p' } }))
  const place = document.createElement('div')
  const record = { cashId: 1, wxType: 'APP', canConfirm: true }
  const app = createApp(() => h(RecordCard, { record: record as never }))
  app.mount(place)
  // The call count is cumulative, so the second round passes only if the second tap made a call of
  // its own. The wait is needed because the call follows asynchronous work.
  for (const times of [1, 2]) {
    place.querySelector('button')!.click()
    await vi.waitFor(() => expect(requestMerchantTransfer).toHaveBeenCalledTimes(times))
  }
  app.unmount()
})
