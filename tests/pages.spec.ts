import { readdirSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { TOKEN } from '../demo/areas/login/signIn'
import { expect, front, test } from './fixtures'

const HOME = '/pages/index/index'
const BUY = 'goodsId=1001&productId=100101&numbers=1&ifcart=2'

/** The serial of the member's first order in that state. */
const ofOrder = (orderState: number, field: 'orderSn' | 'paySn') => async (page: Page) => {
  const answer = await page.request.get('/v3/business/front/orderInfo/list', {
    params: { orderState },
    headers: { Authorization: `Bearer ${TOKEN}` },
  })
  return `${field}=${(await answer.json()).data.list[0][field]}`
}

/** What a page needs to be told; all others open without a query. */
const queries: Record<string, string | ((page: Page) => Promise<string>)> = {
  '/expackage/order/confirmOrder': BUY,
  '/expackage/order/detail': ofOrder(20, 'orderSn'),
  '/expackage/order/lookLogistics': ofOrder(30, 'orderSn'),
  '/expackage/order/pay': ofOrder(10, 'paySn'),
  '/expackage/order/publishEvaluation': ofOrder(40, 'orderSn'),
  '/expackage/order/tradeSuccess': ofOrder(40, 'orderSn'),
  '/pages/index/topic': 'id=22',
  '/pages/privacyPolicy/privacyPolicy': 'type=register_agreement',
  '/standard/product/detail': 'goodsId=1001',
  '/standard/product/evaluation': 'productId=100101',
  '/standard/product/gift': `${BUY}&giftBuy=1`,
  '/zizhi/index/xieyi': 'id=register_agreement',
}

/** Pages that only pass a signed-in member on. */
const leadsTo: Record<string, string> = {
  '/pages/index/guidePage': HOME,
  '/pages/iosPrivacy/iosPrivacy': HOME,
  '/pages/transfer/index': HOME,
}

const built = readdirSync('src/routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.vue'))
  .map((file) => `/${file.slice(0, -4)}`)
  .filter((path) => process.env.TEST_PAGES?.split(',').includes(path) ?? true)
  .sort()

for (const [answers, fail] of [
  ['normal answers', 0],
  ['failing answers', 1],
] as const) {
  test.describe(answers, () => {
    for (const path of built) {
      test(path, async ({ page, world, faults }) => {
        await world({ state: 'signed-in' })
        const given = queries[path]
        const query = typeof given === 'function' ? await given(page) : given
        await world({ fail })
        await page.goto(`/demo/enter?to=${encodeURIComponent(query ? `${path}?${query}` : path)}`)
        await expect(front(page)).toBeVisible()
        await page.waitForLoadState('networkidle')
        await page.waitForTimeout(200)
        if (!fail) await expect(front(page)).toHaveAttribute('data-path', leadsTo[path] ?? path)
        await expect(page.locator('.page-failed, .page-loading')).toHaveCount(0)
        expect(faults).toEqual([])
      })
    }
  })
}
