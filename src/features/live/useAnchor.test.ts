import { expect, test, vi } from 'vitest'
import { http } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question } from '@/platform/ui'
import { useAnchor } from './useAnchor'

vi.mock(import('@/platform/http'), async (original) => ({ ...(await original()), http: vi.fn() }))

test('an anchor is told about a ban that came while the connection was down', async () => {
  const ban = { msg: '该直播已被禁止', remark: '涉嫌违规' }
  let record: object = { state: 200, data: { liveState: 2 } }
  vi.mocked(http).mockImplementation(async ({ url }) => ({
    status: 200,
    data: url.includes('playingPage') ? record : { state: 255, msg: '' },
  }))
  const { page, result } = onPage(useAnchor, router.relaunch('/extra/live/livePush?live_id=7')!)
  await vi.waitFor(() => expect(result.detail.data).toBeTruthy())
  record = { state: 267, msg: ban }
  page.invalidate()
  await vi.waitFor(() => expect(question.value).toMatchObject({ title: ban.msg, content: ban.remark }))
})
