/*
 * Checks that the region sheet still offers towns when the region service has none to give. The
 * mocked service answers the first three levels with one place each, then fails or returns null
 * for the towns. Both cases must show a built-in town, but only the failure offers a retry.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { regionGetRegionByParentCode } from '@/api/system/front/region'
import { TransportFailure } from '@/platform/http'
import { Page, providePage } from '@/platform/page/page'
import RegionSheet from './RegionSheet.vue'

vi.mock('@/api/system/front/region')

const names = { province: '浙江省', city: '丽水市', district: '松阳县', town: '古市镇' }

test.each([
  ['lost', true],
  [null, false],
])('built-in towns replace a response "%s"; loading can be retried: %s', async (towns, expected) => {
  // `regionLevel` doubles as the index into `names`, so the key order there matters: level 1
  // answers 丽水市.
  vi.mocked(regionGetRegionByParentCode).mockImplementation(async (asked) => {
    const regionLevel = Number(asked.regionLevel)
    const regionName = Object.values(names)[regionLevel]
    if (regionLevel < 3) return { state: 200, data: [{ regionLevel, regionName, regionCode: regionName }] }
    if (towns) throw new TransportFailure(towns)
    return { state: 200, data: null as never }
  })
  const open = ref(false)
  const sheet = () => h(RegionSheet, { names, forWorker: true, modelValue: open.value })
  const box = document.createElement('div')
  createApp({ setup: () => (providePage(new Page('/wc/verify/index', {})), sheet) }).mount(box)
  open.value = true
  await nextTick()
  await vi.waitFor(() => expect(box.textContent).toContain('玉岩镇'))
  expect(box.textContent?.includes('重试')).toBe(expected)
})
