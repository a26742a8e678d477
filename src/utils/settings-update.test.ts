import { beforeEach, expect, test, vi } from 'vitest'
import { device } from '@/platform/device'
import { installPackage } from '@/platform/installer'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { checkUpdate } from './settings-update'

vi.mock('@/platform/ui', () => ({ modal: vi.fn(async () => true), toast: vi.fn() }))
vi.mock('@/platform/device', () => ({
  device: { platform: 'ios', version: '102', versionCode: '7', restart: vi.fn() },
}))
vi.mock('@/platform/installer', () => ({ downloadPackage: vi.fn(async () => ({})), installPackage: vi.fn() }))

const link = 'https://example.com/app'
const open = vi.spyOn(window, 'open').mockReturnValue(null)
/** Sets the iOS settings: version, link and text of the hot update, then version and link of the package. */
const offer = (...ios: string[]) =>
  vi.stubGlobal(
    'fetch',
    async () => new Response(JSON.stringify({ state: 200, data: [...Array(5).fill('999'), ...ios] })),
  )

beforeEach(() => {
  storage.clear()
  vi.clearAllMocks()
})

test.each([
  ['a newer package opens its link', ['8', link, '新功能', '103', link], 1, 0],
  ['a newer hot update for the installed package is installed', ['8', link, '新功能', '102', link], 0, 1],
  ['without a newer version no dialog opens', ['7', link, '新功能', '102', link], 0, 0],
  ['a hot update for an older package is ignored', ['9', link, '新功能', '101', link], 0, 0],
])('%s', async (_, settings, opened, installed) => {
  offer(...settings)
  await checkUpdate()
  expect([open.mock.calls.length, vi.mocked(installPackage).mock.calls.length]).toEqual([opened, installed])
  expect(modal).toHaveBeenCalledTimes(opened + installed)
  expect(device.restart).toHaveBeenCalledTimes(installed)
  await checkUpdate()
  expect(installPackage).toHaveBeenCalledTimes(installed)
})
