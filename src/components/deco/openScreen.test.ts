import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { mayOpenScreen } from './openScreen'

const HOUR = 3_600_000
const NOW = 1_800_000_000_000
const picture = { imgUrl: 'a.png' }

beforeEach(() => storage.clear())

// [hours since the last showing, pictures, whether one may be shown, whether the time of showing is updated]
test.each([
  [undefined, [picture], true, true],
  [undefined, [], true, true],
  [23, [picture], false, false],
  [25, [picture], true, true],
  [1, [{ ...picture, rate: 2 }], true, false],
  [25, [], false, false],
])('%s hours after the last showing, the opening pictures %j may be shown: %s', (hours, pictures, shown, renewed) => {
  const last = hours && NOW - hours * HOUR
  if (last) storage.set('homeCookiehome', last)
  expect(mayOpenScreen('home', pictures, NOW)).toBe(shown)
  expect(storage.get('homeCookiehome')).toBe(renewed ? NOW : last)
})
