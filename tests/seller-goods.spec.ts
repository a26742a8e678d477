import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const LIST = '/seller_goods/goodsList'
const PHOTO = 'public/icons/192.png'
const seller = { side: 'seller' } as const

const sheet = (page: Page) => front(page).locator('.van-popup:visible').last()
const tap = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name, exact: true }).last().tap()
const field = (page: Page, label: string) => front(page).getByLabel(label, { exact: true })
const item = (page: Page, name: string) => front(page).getByRole('article').filter({ hasText: name })
const closed = (page: Page) => expect(front(page).locator('.van-popup:visible')).toHaveCount(0)
const at = (page: Page, path: string) => expect(front(page)).toHaveAttribute('data-path', path)

async function confirm(page: Page) {
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  await closed(page)
}

async function choose(page: Page, row: RegExp, option: string) {
  await tap(page, row)
  await sheet(page).getByText(option, { exact: true }).tap()
  await confirm(page)
}

async function fillBasics(page: Page, name: string) {
  const [album] = await Promise.all([page.waitForEvent('filechooser'), tap(page, '添加图片')])
  await album.setFiles(PHOTO)
  await field(page, '商品名称').fill(name)
  await tap(page, /^商品分类/)
  for (const level of ['新鲜水果', '苹果/梨/桃', '梨'])
    await sheet(page).getByRole('button', { name: level, exact: true }).tap()
  await expect(sheet(page).getByRole('tab', { name: '请选择(0)', selected: true })).toBeVisible()
  await confirm(page)

  await tap(page, /^商品供货地/)
  for (const place of ['浙江省', '丽水市', '松阳县']) await sheet(page).getByText(place, { exact: true }).last().tap()
  await tap(page, '暂不选择')
  await closed(page)
  await field(page, '商品供货地详细地址').fill('西坑村8号')
  for (const same of await front(page).getByRole('button', { name: '同上' }).all()) await same.tap()

  await tap(page, '上传详情图片')
  const [details] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选择').tap()])
  await details.setFiles(PHOTO)
  await expect(field(page, '删除图片')).toHaveCount(2)
}

async function fillDelivery(page: Page) {
  for (const input of await front(page).getByRole('textbox', { name: /时间$/ }).all()) await input.fill('2')
  await field(page, '运费').fill('3')
  await choose(page, /^配送方式/, '送货上门')
}

/** Every product costs one yuan more than the one before. */
async function fillProducts(page: Page, specs: Record<string, string[]>, price: number) {
  await tap(page, /^商品规格/)
  for (const [name, values] of Object.entries(specs)) {
    await tap(page, /添加规格项/)
    await field(page, '规格名').fill(name)
    for (const [place, value] of values.entries()) {
      if (place) await tap(page, /添加规格值/)
      await field(page, '规格值').nth(place).fill(value)
    }
    await confirm(page)
  }
  for (const row of await front(page).locator('article .grow').all()) {
    await row.tap()
    await field(page, '价格（元）').fill(String(price++))
    await field(page, '库存（件）').fill('50')
    await field(page, '预警值（件）').fill('5')
    await confirm(page)
  }
  await front(page).getByRole('checkbox', { name: '设为默认' }).first().tap()
  await tap(page, '确定')
  await at(page, '/seller_goods/index/add')
}

interface Passed {
  goodsId: number
  products: { specValues: string; productPrice: number }[]
}

test.beforeEach(({ world }) => world({ state: 'manual-goods-audit,no-coupons' }))

test('a goods with two specifications is published, approved and bought, and the cart follows its price', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  test.slow()
  await enter(LIST, seller)
  await tap(page, /发布商品/)
  await fillBasics(page, '山坡雪梨')
  await fillProducts(page, { 净重: ['5斤', '10斤'], 包装: ['纸箱', '礼盒'] }, 21)
  await fillDelivery(page)
  await tap(page, '发布')
  await at(page, LIST)
  const { goodsId } = await hook<Passed>('goods-audit')

  const buyer = await otherPhone(`/standard/product/detail?goodsId=${goodsId}`, {})
  await tap(buyer, '加入购物车')
  await sheet(buyer).getByRole('button', { name: '加入购物车' }).tap()
  await closed(buyer)
  await tap(buyer, '立即购买')
  await sheet(buyer).getByRole('button', { name: '立即购买' }).tap()
  await expect(front(buyer).getByRole('button', { name: '提交订单' })).toBeVisible()
  await expect(front(buyer).locator('footer').last()).toContainText('24.00')
  await expect(async () => {
    await front(buyer)
      .getByRole('button', { name: '提交订单' })
      .tap({ timeout: 2000 })
      .catch(() => {})
    await expect(front(buyer)).toHaveAttribute('data-path', /pay/i, { timeout: 2000 })
  }).toPass()

  await page.reload()
  await expect(item(page, '山坡雪梨')).toContainText('库存:49')
  await item(page, '山坡雪梨').getByRole('button', { name: '编辑规格' }).tap()
  await field(page, '价格(元)').first().fill('19.5')
  await confirm(page)
  await expect(item(page, '山坡雪梨')).toContainText('¥19.5')

  await buyer.goto('/pages/cart/cart')
  await expect(item(buyer, '山坡雪梨')).toContainText('19.50')
})

test('a saved form is published with its own products, after another goods was edited and the app restarted', async ({
  page,
  enter,
  hook,
}) => {
  test.slow()
  await enter(LIST, seller)
  await tap(page, /发布商品/)
  await fillBasics(page, '秋月梨')
  await fillProducts(page, { 果径: ['中果', '大果'] }, 30)
  await tap(page, '保存')

  await front(page).getByRole('tab', { name: '仓库中' }).tap()
  await item(page, '水蜜桃').getByRole('button', { name: '编辑商品' }).tap()
  await field(page, '标题').fill('水蜜桃 明年再来')
  await tap(page, /^商品规格/)
  await expect(item(page, '12个')).toBeVisible()
  await tap(page, '确定')
  await tap(page, '提交')
  await at(page, LIST)

  await page.reload()
  await tap(page, /发布商品/)
  await expect(field(page, '商品名称')).toHaveValue('秋月梨')
  await fillDelivery(page)
  await tap(page, '发布')
  await at(page, LIST)
  expect((await hook<Passed>('goods-audit')).products).toMatchObject([
    { specValues: '中果', productPrice: 30 },
    { specValues: '大果', productPrice: 31 },
  ])
})

test('a goods is imported into the warehouse, recommended, put on the shelf and found by its name', async ({
  page,
  enter,
}) => {
  async function run(action: string) {
    await tap(page, '批量操作')
    await front(page).getByRole('menuitem', { name: action }).tap()
    const tick = front(page).getByRole('checkbox', { name: /山茶油/ })
    if (!(await tick.isChecked())) await tick.tap()
    await tap(page, action)
    await page.getByRole('button', { name: '确定' }).last().tap()
    await expect(tick).toBeHidden()
  }
  await enter(`${LIST}?navCurrent=2`, seller)
  await tap(page, /山茶油/)
  await tap(page, /^2升/)
  await tap(page, '添加到仓库')
  await field(page, '价格变动').fill('2')
  await field(page, '库存').fill('30')
  await field(page, '固定运费').fill('0')
  await tap(page, '确定')
  await front(page).getByRole('tab', { name: '商品管理' }).tap()
  await front(page).getByRole('tab', { name: '仓库中' }).tap()
  await expect(item(page, '山茶油').locator('b')).toHaveText(['¥90', '¥170'])
  await run('设置推荐')
  await run('上架')

  await tap(page, '搜索')
  await front(page).getByRole('searchbox').fill('山茶油')
  await tap(page, '确定')
  await expect(front(page).getByRole('heading')).toContainText(['待审核', '物理压榨山茶油'])
})

test('a booking gets another value and price in its editor, also when the app reloads there', async ({
  page,
  enter,
}) => {
  await enter('/seller_goods/index/edit?goodsId=2112&goodsType=1', seller)
  await tap(page, /^商品规格/)
  await expect(field(page, '规格名称')).toHaveValue('营位')
  await page.reload()
  await field(page, '价格(元)').first().fill('99')
  await tap(page, /新增规格值/)
  await field(page, '规格值').last().fill('竹林')
  await tap(page, '确定')
  await tap(page, '提交')
  await front(page).getByRole('tab', { name: '仓库中' }).tap()
  await expect(item(page, '帐篷营位').locator('b')).toHaveText(['¥99', '¥99', '¥99'])
})

test('a union shop only views', async ({ page, enter, world }) => {
  await world({ state: 'own-shop-type-3' })
  await enter(LIST, seller)
  await expect(front(page).getByRole('article').first()).toContainText('网店名称')
  await expect(front(page).getByRole('button', { name: /发布商品|批量操作|编辑|分享/ })).toHaveCount(0)
  await expect(front(page).getByRole('tab')).toHaveText(['商品管理'])
  await tap(page, '搜索')
  await front(page).getByRole('searchbox').fill('手编果篮')
  await tap(page, '确定')
  await front(page).getByRole('link').tap()
  await tap(page, /^商品规格/)
  await expect(item(page, '原色/大号')).toContainText('64')
  await expect(front(page).getByRole('checkbox')).toHaveCount(0)
})
