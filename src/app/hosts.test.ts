import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { exposeToHosts } from './hosts'

const update = vi.hoisted(() => ({ exists: async () => true, ready: vi.fn(), apply: vi.fn() }))
vi.mock('@/platform/miniProgram', () => ({ miniRuntime: { update } }))
vi.mock('@/platform/ui', async (original) => ({ ...(await original<object>()), modal: vi.fn() }))

beforeEach(() => vi.resetAllMocks())

test.each([
  ['is taken', true, async () => {}, 1],
  ['is put off', false, async () => {}, 0],
  ['does not load', true, () => Promise.reject(new Error('offline')), 0],
])('a new version of the mini program that %s', async (_, confirmed, ready, restarts) => {
  storage.set('osAgree', 1)
  vi.mocked(modal).mockResolvedValue(confirmed)
  update.ready.mockImplementation(ready)
  exposeToHosts()
  await (window as unknown as { updataMpWeiXin(): Promise<void> }).updataMpWeiXin()
  expect([update.apply.mock.calls.length, storage.get('osAgree')]).toEqual(restarts ? [1, undefined] : [0, 1])
})
