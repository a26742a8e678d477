import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const DETAIL = '/expackage/order/detail'
const BALANCE = 5000

const button = (page: Page, name: string) => front(page).getByRole('button', { name, exact: true }).last()
const tap = (page: Page, name: string) => button(page, name).tap()
const fill = (page: Page, field: string, text: string) => front(page).getByLabel(field, { exact: true }).fill(text)
/** Answers a question that the app asks over its pages. */
const agreeButton = (page: Page) => page.getByRole('button', { name: '确定', exact: true }).last()
const agree = (page: Page) => agreeButton(page).tap()
const isThere = (page: Page, name: string) => button(page, name).isVisible()

/** Offers that lie over a page are closed before anything else is done. */
async function closeOffers(page: Page) {
  await page.waitForTimeout(1500)
  for (const name of ['关闭', '跳过']) {
    if (await isThere(page, name)) await tap(page, name)
  }
}

async function order(page: Page) {
  await expect(button(page, '提交订单')).toBeVisible()
  if (await front(page).getByText('+ 新建收货地址').isVisible()) return front(page).getByText('+ 新建收货地址').tap()
  await front(page).getByRole('button', { name: /^平台墟券/ }).tap()
  if (await isThere(page, '点击使用')) await tap(page, '点击使用')
  await expect(button(page, '已选择')).toBeVisible()
  await tap(page, '关闭')
  await tap(page, '提交订单')
}

async function writeAddress(page: Page) {
  await fill(page, '联系人', '林阿婆')
  await fill(page, '联系电话', '13905780099')
  await front(page).getByText('所在地区', { exact: true }).tap()
  for (const place of ['浙江省', '丽水市', '松阳县', '古市镇']) await front(page).getByText(place, { exact: true }).last().tap()
  for (const level of [4, 5]) await front(page).locator('.levels ul').nth(level).locator('li').nth(1).tap()
  await fill(page, '详细地址', '老祠堂 对面8号')
  await tap(page, '提交')
}

async function pay(page: Page) {
  await front(page).getByText('余额支付').tap()
  await tap(page, '立即支付')
  await fill(page, '支付密码', '246810')
  await tap(page, '确认支付')
}

async function evaluate(page: Page) {
  await front(page).getByLabel('评价内容').fill('很甜，包装也好')
  const album = page.waitForEvent('filechooser')
  await front(page).getByRole('button', { name: '添加图片' }).tap()
  await page.getByText('从相册选择').tap()
  await (await album).setFiles('public/icons/192.png')
  await expect(front(page).getByLabel('删除图片')).toBeVisible()
  await tap(page, '发布')
}

/** What a buyer does on each page to get on to the next one. */
const steps: Record<string, (page: Page) => Promise<unknown>> = {
  '/pages/iosPrivacy/iosPrivacy': (page) => tap(page, '同意'),
  '/pages/index/guidePage': async (page) => {
    for (const name of ['下一步', '下一步', '立即体验']) await tap(page, name)
  },
  '/pages/index/index': async (page) => {
    await closeOffers(page)
    await front(page).locator('.goods', { hasText: '贵妃芒' }).tap({ position: { x: 40, y: 40 } })
  },
  '/standard/product/detail': async (page) => {
    await tap(page, '立即购买')
    await tap(page, '增加')
    await tap(page, '立即购买')
    if (!(await page.evaluate(() => localStorage.USER_ACCESS_TOKEN))) await agree(page)
  },
  '/user_middle/public/loginMobile': (page) => tap(page, '密码登录'),
  '/user_middle/public/login': async (page) => {
    await fill(page, '账号或手机号', '13800138000')
    await fill(page, '密码', 'market2026')
    await front(page).getByRole('checkbox', { name: '同意协议' }).tap()
    await tap(page, '登录')
  },
  '/expackage/order/confirmOrder': order,
  '/expackage/address/list': async (page) => {
    const first = front(page).locator('article').first()
    await first.or(button(page, '新建地址')).tap()
  },
  '/expackage/address/operate': writeAddress,
  '/expackage/order/pay': pay,
  '/expackage/order/tradeSuccess': async (page) => {
    await closeOffers(page)
    if (await isThere(page, '立即评价')) return tap(page, '立即评价')
    await page.request.get('/demo/ship')
    await tap(page, '查看订单')
  },
  '/expackage/order/list': (page) => front(page).locator('article').first().tap({ position: { x: 40, y: 80 } }),
  [DETAIL]: async (page) => {
    await front(page).getByRole('button', { name: /^(立即支付|确认收货|评价)$/ }).tap()
    if (await agreeButton(page).isVisible()) await agreeButton(page).tap()
  },
  '/pages/no-network/index': (page) => tap(page, '刷新'),
  '/expackage/order/publishEvaluation': evaluate,
}

test.use({ known: false })

/** Goes from page to page until the order is evaluated; `retry` is what the buyer does when a page lets him down. */
async function walk(page: Page, retry?: (path: string) => Promise<void>) {
  const road: string[] = []
  const log: unknown[] = []
  for (;;) {
    const path = (await front(page).getAttribute('data-path'))!
    road.push(path)
    if (path === DETAIL && (await front(page).getByRole('status').getByText('已完成').isVisible())) { if (log.length) console.log(road.length, log.join('\n')); return road }
    try {
      await steps[path](page)
      await expect(front(page)).not.toHaveAttribute('data-path', path, { timeout: retry ? 5000 : 10_000 })
    } catch (error) {
      log.push(path, String(error).replace(/\n/g,' ').slice(0, 260), await page.locator('[role=status]').allInnerTexts())
      if (!retry || road.length > 45) { console.log('FAILED', log.join('\n')); throw error }
      await retry(path)
    }
  }
}

/** However often the buyer had to try: one order, paid once. */
async function checkBooks(page: Page) {
  await page.goto('/expackage/order/list')
  await expect(front(page).locator('article > .sum')).toHaveCount(1)
  const cost = Number((await front(page).locator('article > .sum .price').innerText()).replace(/[^\d.]/g, ''))
  await page.goto('/pages/user/user')
  await expect(front(page)).toContainText(`￥${(BALANCE - cost).toFixed(2)}`)
}

test('plain', async ({ page, world, faults }) => {
  await world({ state: 'no-orders,no-addresses' })
  page.setDefaultTimeout(10_000)
  await page.goto('/')
  await walk(page)
  await checkBooks(page)
  expect(faults).toEqual([])
})

for (const offset of (process.env.OFFSETS ?? '0').split(',').map(Number))
test(`rough ${offset}`, async ({ page, world, faults, context }) => {
  test.setTimeout(200_000)
  const knobs = { state: 'no-orders,no-addresses', delay: 300, fail: 10 }
  await world(knobs)
  for (let i = 0; i < offset; i++) await page.request.get('/v3/goods/front/goods/recommendList').catch(() => {})
  page.setDefaultTimeout(4_000)
  await page.goto('/')
  await walk(page, async () => {
    await page.waitForTimeout(500)
    const again = front(page).getByRole('button', { name: /^(重试|重新加载)$/ })
    if (await again.first().isVisible()) await again.first().tap()
    else if (await front(page).locator('.van-popup:visible').count()) await page.goBack()
  })
  await world({ delay: 0, fail: 0 })
  await checkBooks(page)
  expect(faults).toEqual([])
})
