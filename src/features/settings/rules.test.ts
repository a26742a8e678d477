/*
 * Checks the size text around 1024 and beyond the largest unit, GB.
 */
import { expect, test } from 'vitest'
import { formatSize } from './rules'

test('a file size changes to the next unit at 1024', () => {
  const sizes = [0, 1023, 1024, 1536, 1024 ** 2, 1024 ** 4].map(formatSize)
  expect(sizes).toEqual(['0B', '1023B', '1.00KB', '1.50KB', '1.00MB', '1024.00GB'])
})
