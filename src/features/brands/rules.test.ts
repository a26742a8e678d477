/*
 * Checks the grouping of brands by initial.
 */
import { expect, test } from 'vitest'
import { indexed } from './rules'

test('empty groups are left out, and two groups with the same initial get different index texts', () => {
  const goodsBrandInfoList = [{ brandId: 1, brandName: '老梁家' }]
  const groups = indexed([
    { brandInitial: 'G', goodsBrandInfoList: [] },
    { brandInitial: 'L', goodsBrandInfoList },
    { brandInitial: 'L', goodsBrandInfoList },
  ])
  // Compares first characters only, because the second "L" has an invisible character after it.
  expect(groups.map(({ index }) => index[0])).toEqual(['L', 'L'])
  expect(groups[0].index).not.toBe(groups[1].index)
})
