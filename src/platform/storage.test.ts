/*
 * Checks that refused writes are kept in memory and that clearing member data reaches them too.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { clearMemberStorage, memberStorage, storage } from './storage'

afterEach(() => {
  // The mocks go first, so that `clear` reaches the real storage.
  vi.restoreAllMocks()
  storage.clear()
})

function refuse(): never {
  throw new DOMException('refused', 'QuotaExceededError')
}

it.each([
  ['full', () => vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)],
  ['forbidden', () => vi.spyOn(window, 'localStorage', 'get').mockImplementation(refuse)],
])('values that a %s storage refuses stay available until the app closes', (_, happen) => {
  // This older value stays in the real storage; the refused [1, 2] must hide it.
  storage.set('cart', [1])
  happen()
  storage.set('cart', [1, 2])
  storage.set(memberStorage('token'), 'abc')
  expect([storage.get('cart'), storage.get('token')]).toEqual([[1, 2], 'abc'])
  clearMemberStorage()
  expect([storage.get('cart'), storage.get('token')]).toEqual([[1, 2], undefined])
})
