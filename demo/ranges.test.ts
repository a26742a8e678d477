// @vitest-environment node
import { expect, test } from 'vitest'
import { rangeOf } from './ranges'

// Ends past the file are cut to byte 99, a suffix of 10 starts at 90, and a start of 100 exceeds
// the last byte, which gives null.
test.each([
  [undefined, undefined],
  ['bytes=0-1,5-6', undefined],
  ['bytes=0-0', { first: 0, last: 0 }],
  ['bytes=40-', { first: 40, last: 99 }],
  ['bytes=40-500', { first: 40, last: 99 }],
  ['bytes=-10', { first: 90, last: 99 }],
  ['bytes=100-', null],
])('the Range header "%s" for 100 bytes selects %o', (header, range) => expect(rangeOf(header, 100)).toEqual(range))
