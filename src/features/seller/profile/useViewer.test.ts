/*
 * Runs the shop record page on a stubbed `fetch` and checks two things a reload must not do: clear
 * the record after a refusal, or overwrite the regions of an open edit.
 */
import { expect, test, vi } from 'vitest'
import { storedSupport, storeSupport } from '@/features/seller/shared/profile/support'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useViewer } from './useViewer'

test('a refused background reload keeps the shop’s record on the screen', async () => {
  // The stub reads this on each call, so changing it later turns the next response into a refusal.
  let state = 200
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => Response.json({ state, data: { storeName: '秋月山货' } })),
  )
  router.relaunch('/seller_shops/info/index')
  const { page, result } = onPage(useViewer, router.current)
  await result.shop.reload()
  state = 255
  page.invalidate()
  await new Promise((resolve) => setTimeout(resolve, 20))
  // Shows that the second request really ran; without it the record would stay on the screen
  // anyway.
  expect(fetch).toHaveBeenCalledTimes(2)
  expect(result.shop).toMatchObject({ failed: false, data: { storeName: '秋月山货' } })
})

test('a seller who looks at the shop’s record during an edit keeps the regions that were just chosen', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: { helpProvince: ['浙江省'] } }))
  router.relaunch('/seller_shops/info/edit')
  storeSupport({ regionName: ['贵州省'] })
  // The edit page stays in `router.pages`, which keeps the loaded 浙江省 from replacing 贵州省.
  const { result } = onPage(useViewer, router.navigate('/seller_shops/info/index', { aside: true })!)
  await result.shop.reload()
  expect(storedSupport().regionName).toEqual(['贵州省'])
})
