import { beforeEach, expect, test, vi } from 'vitest'
import { device } from '@/platform/device'
import { parseAddress, router, safeDecode } from '@/platform/page'
import { storage } from '@/platform/storage'
import { checkUpdate, installedVersion, isNewer, type UpdateOffer } from './app-update-check'

test.each([
  ['1.0.9', '1.0.10', true],
  ['1.5', '1.05', true],
  ['1.2', '1.2.1', true],
  ['1.2.0', '1.2', false],
  ['2.0', '1.9', false],
  ['1.2', '1.2', false],
  ['', '1.2', false],
  ['1.2', undefined, false],
  ['9', 10, true],
])('isNewer(%s, %s) is %s', (current, offered, newer) => expect(isNewer(current, offered)).toBe(newer))

const offer: UpdateOffer = {
  version: '1.2.0',
  versionCode: '120',
  version_url: 'https://shop/app.apk',
  versionCode_url: 'https://shop/hot.wgt',
  now_url: '',
  silent: 0,
  force: 1,
  note: '修复 50% 的问题 & 更快#1',
  terminal_type: 'user',
}
const page = vi.spyOn(router, 'navigate').mockReturnValue(null)

beforeEach(() => {
  storage.clear()
  page.mockClear()
  Object.assign(device, { version: '1.1.0', versionCode: '110' })
  window.appShell = { installer: {} }
})

test.each([
  ['a newer package', {}, 0, { now_url: 'https://shop/app.apk', force: 0 }],
  ['a hot update for the installed version', { version: '1.1.0' }, 0, { now_url: 'https://shop/hot.wgt', force: 1 }],
  ['a skipped package, if the user checks for updates,', { version: '1.1.1' }, 1, { version: '1.1.1', force: 0 }],
] as const)('%s opens the update page', async (_, change, manual, expected) => {
  storage.set('update_ignore', '1.1.1')
  void checkUpdate({ ...offer, ...change }, manual)
  const { query } = parseAddress(page.mock.lastCall![0])
  expect(JSON.parse(safeDecode(query.updata_info))).toMatchObject({ note: offer.note, ...expected })
})

test.each([
  ['the installed version', { version: '1.1.0', versionCode: '110' }, 0, ''],
  ['a hot update for an older version', { version: '1.0.0' }, 0, ''],
  ['a skipped package', { version: '1.1.1' }, 0, ''],
  [
    'a silent hot update, if the user checks for updates,',
    { version: '1.1.0', silent: 1 as const },
    1 as const,
    '已是最新版本',
  ],
] as const)('%s opens no page', async (_, change, manual, msg) => {
  storage.set('update_ignore', '1.1.1')
  expect(await checkUpdate({ ...offer, ...change }, manual)).toEqual({ data: { msg } })
  expect(page).not.toHaveBeenCalled()
})

test('a browser cannot install updates, so none is offered', async () => {
  window.appShell = {}
  expect(await checkUpdate(offer)).toEqual({ data: { msg: '' } })
  expect(page).not.toHaveBeenCalled()
})

test.each([
  [{ version: '1.1.0', versionCode: '115' }, '115'],
  [{ version: '1.0.0', versionCode: '109' }, '110'],
  [{ version: '1.1.0', versionCode: '109' }, '110'],
  [{ version: '1.1.0' }, '110'],
])('after the hot update %o, the installed version code is %s', (hot, code) => {
  storage.set('appVersion', hot)
  expect(installedVersion().versionCode).toBe(code)
})
