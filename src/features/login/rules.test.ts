/*
 * Checks the pure rules for typed accounts and for invitations, with the inputs next to the
 * expected results.
 */
import { expect, test } from 'vitest'
import { readInvitation, readScene } from './invitation'
import { checkedAccount } from './rules'

// A mobile number loses its spaces and invisible direction marks. Text that merely contains a
// number keeps its space.
test.each([
  ['li-ming=88', 'li-ming=88'],
  ['a\\b 李', 'a\\b 李'],
  ['li@example', ''],
  ['li.ming', ''],
  ['李·明', ''],
  ["o'neil", ''],
  ['a]b', ''],
  ['\u202a138 0013 8000\u202c ', '13800138000'],
  ['li 13800138000', 'li 13800138000'],
])('the typed account "%s" becomes "%s"', (typed, kept) => expect(checkedAccount(typed)).toBe(kept))

test('invitations are read from links and from posters', () => {
  expect(readInvitation({ isTuiShou: '1', u: 'MTIz%3D' })).toEqual({ isTuiShou: 1, u: 'MTIz=' })
  expect(readInvitation({ isTuiShou: '0', u: '0' })).toEqual({ isTuiShou: 0, u: '' })
  expect(readInvitation({})).toEqual({ isTuiShou: 0, u: '' })
  // Decoding twice turns `123%252C1` into `123%2C1` and then `123,1`, which splits into `u` and
  // `isTuiShou`.
  expect(readScene('123%252C1')).toEqual({ isTuiShou: 1, u: '123' })
  expect(readScene('123')).toEqual({ isTuiShou: 0, u: '123' })
})
