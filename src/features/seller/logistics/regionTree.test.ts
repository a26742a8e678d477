/*
 * Tests the region reader against a mocked request that records each call. The mock fails for 乙
 * while `isLost` is set, and the root's answer is replaced after the first read, so the reads meet
 * an empty root, then a lost province, then success.
 */
import { expect, test, vi } from 'vitest'
import type { RegionParent } from '@/api/system/front/region'
import { regionReader } from './regionTree'

const asked: string[] = []
const answers: Record<string, unknown[]> = {
  '': [],
  甲: [{ regionCode: 'CN001007000', regionName: '甲城', regionLevel: 2 }],
  乙: [],
}
let isLost = true
vi.mock('@/api/system/seller/region', () => ({
  mobileRegionGetRegionByParentCode: async ({ parentCode, regionLevel }: RegionParent) => {
    asked.push(`${parentCode}${regionLevel}`)
    if (parentCode === '乙' && isLost) throw new Error('lost')
    return { state: 200, data: answers[parentCode] }
  },
}))

test('after an error, only the missing regions are requested again; provinces without cities are left out', async () => {
  const read = regionReader()
  await expect(read()).rejects.toThrow()
  answers[''] = ['甲', '乙'].map((name) => ({ regionCode: name, regionName: name, regionLevel: 1 }))
  await expect(read()).rejects.toThrow('lost')
  isLost = false
  expect(await read()).toEqual([{ regionCode: '甲', regionName: '甲', children: answers.甲 }])
  // The first read asks only for the root, whose empty list counts as a failure. The second asks
  // for the root, 甲 and 乙, and the third only for 乙.
  expect(asked).toEqual(['', '', '甲1', '乙1', '乙1'])
})
