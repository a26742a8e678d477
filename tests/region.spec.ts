import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const button = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name, exact: true })
const tap = (page: Page, name: string | RegExp) => button(page, name).last().tap()
const sheet = (page: Page) => front(page).locator('.van-popup:visible')
const at = (page: Page, path: string) => expect(front(page)).toHaveAttribute('data-path', path)
const card = (page: Page, text: string) => front(page).getByRole('article').filter({ hasText: text })

test('from the home through a province to an order at the activity price', async ({ page, enter, hook }) => {
  await enter('/pages/index/index')
  await front(page).getByText('助农专场', { exact: true }).first().dispatchEvent('click')
  await tap(page, '陕西省')
  await expect(front(page).getByRole('heading', { name: '陕西省专区' })).toBeVisible()
  await card(page, '洛川红富士').tap()
  await at(page, '/region/active/goods/detail')
  await expect(button(page, '购物车')).toHaveCount(0)

  await tap(page, '立即购买')
  await expect(sheet(page).locator('.price')).toHaveText('￥27.50')
  await sheet(page).locator('section').first().locator('button:enabled:not(.chosen)').last().tap()
  await expect(sheet(page).locator('.price')).toHaveText('￥53.00')

  await hook('usual', { promotionId: 23001, price: 50 })
  await sheet(page).getByRole('button', { name: '立即购买' }).tap()
  await expect(front(page).getByText(/最新价格：￥\s*50/)).toBeVisible()
  await tap(page, '继续下单')
  await at(page, '/expackage/order/confirmOrder')
  await expect(front(page).getByText('50.00').first()).toBeVisible()
  await tap(page, /提交订单/)
  await expect(front(page)).not.toHaveAttribute('data-path', '/expackage/order/confirmOrder')
  await enter('/expackage/order/list')
  await expect(card(page, '洛川红富士').first()).toContainText('50.00')
})

test('a headline is refused, sent in anew, passed, read in the shop and disabled', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  const LIST = '/seller_headlines/index'
  const title = () => front(page).getByLabel('头条标题', { exact: true })
  await enter(LIST, { side: 'seller' })
  await tap(page, '新增头条信息')
  await title().fill('最甜的冬笋')
  await front(page).getByRole('textbox', { name: '头条内容' }).fill('后山现挖，当天发出')
  await front(page).getByLabel('排序').fill('0')
  await tap(page, '保存')
  await expect(page.locator('.van-toast, [role=status]').getByText('请选择头条标签')).toBeVisible()
  await tap(page, /^头条标签/)
  await page.getByText('墟市资讯', { exact: true }).last().tap()
  await tap(page, '保存')
  await at(page, LIST)

  await hook('headline-audit', { reason: '请去掉绝对化用语' })
  await front(page).getByRole('tab', { name: '审核记录' }).tap()
  await expect(card(page, '最甜的冬笋')).toContainText('请去掉绝对化用语')
  await card(page, '最甜的冬笋').getByRole('button', { name: '重新提交' }).tap()
  await expect(title()).toHaveValue('最甜的冬笋')
  await title().fill('冬笋开挖了')
  await tap(page, '保存')
  await at(page, LIST)
  await expect(card(page, '冬笋开挖了')).toContainText('待审核')
  await expect(card(page, '最甜的冬笋').getByRole('button')).toHaveText(['查看'])
  await hook('headline-audit')

  const buyer = await otherPhone('/standard/store/shopHomePage?vid=113', { mobile: 'guest' })
  await button(buyer, /^冬笋开挖了/).dispatchEvent('click')
  await card(buyer, '冬笋开挖了').tap()
  await at(buyer, '/extra/headlines/details')
  await expect(front(buyer).getByText('后山现挖，当天发出')).toBeVisible()

  await front(page).getByRole('tab', { name: '已发布头条' }).tap()
  await card(page, '冬笋开挖了').getByRole('button', { name: '禁用' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(card(page, '冬笋开挖了').getByRole('button', { name: '启用' })).toBeVisible()
  await tap(buyer, '返回')
  await expect(card(buyer, '冬蜜')).toBeVisible()
  await expect(card(buyer, '冬笋开挖了')).toHaveCount(0)
})
