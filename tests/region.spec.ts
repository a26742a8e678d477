import { expect, front, test } from './fixtures'
import {
  tapInDialog,
  answerDialog,
  button,
  card,
  choose,
  field,
  fill,
  expectNoSheet,
  openTab,
  expectToast,
  sheet,
  expectPath,
  tap,
} from './support/hand'

test('a buyer opens a province’s goods from the home page and orders at the activity price', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/pages/index/index')
  await front(page).getByText('助农专场', { exact: true }).first().dispatchEvent('click')
  await tap(page, '陕西省')
  await expect(front(page).getByRole('heading', { name: '陕西省专区' })).toBeVisible()
  await card(page, '洛川红富士').tap()
  await expectPath(page, '/region/active/goods/detail')
  await expect(button(page, '购物车')).toHaveCount(0)

  await tap(page, '立即购买')
  await expect(sheet(page).locator('.price')).toHaveText('¥27.50')
  await sheet(page).locator('section').first().locator('button:enabled:not(.chosen)').last().tap()
  await expect(sheet(page).locator('.price')).toHaveText('¥53.00')

  await hook('usual', { promotionId: 23001, price: 50 })
  await tap(sheet(page), '立即购买')
  await expect(front(page).getByText(/最新价格：¥\s*50/)).toBeVisible()
  await tap(page, '继续下单')
  await expectPath(page, '/expackage/order/confirmOrder')
  await expect(front(page).getByText('50.00').first()).toBeVisible()
  await tap(page, /提交订单/)
  await expect(front(page)).not.toHaveAttribute('data-path', '/expackage/order/confirmOrder')
  await enter('/expackage/order/list')
  await expect(card(page, '洛川红富士')).toContainText('50.00')
})

test('a buyer sees that an activity has ended, and can then order at the normal price', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/region/active/index/index?active_id=1')
  await card(page, '洛川红富士').tap()
  await expect(button(page, '立即购买')).toBeVisible()
  await hook('usual', { promotionId: 23001 })
  const buy = async () => {
    await expectNoSheet(page)
    await tap(page, '立即购买')
    await tap(sheet(page), '立即购买')
  }
  await page.route('**/checkPreConfirmOrder*', (route) => route.fulfill({ json: { state: 255, msg: '活动已下线' } }), {
    times: 1,
  })
  await buy()
  await expectToast(page, '活动已下线')
  await buy()
  await answerDialog(page, '商品促销信息发生变化')
  await buy()
  await expectPath(page, '/standard/product/detail')
  await buy()
  await expectPath(page, '/expackage/order/confirmOrder')
})

test('a seller’s headline is rejected, corrected and approved; guests can read it until it is disabled', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  const LIST = '/seller_headlines/index'
  await enter(LIST, { side: 'seller' })
  await tap(page, '新增头条信息')
  await fill(page, '头条标题', '最甜的冬笋')
  await front(page).getByRole('textbox', { name: '头条内容' }).fill('后山现挖，当天发出')
  await front(page).getByLabel('排序').fill('0')
  await tap(page, '保存')
  await expectToast(page, '请选择头条标签')
  await choose(page, /^头条标签/, '墟市资讯')
  await tap(page, '保存')
  await expectPath(page, LIST)

  await hook('headline-audit', { reason: '请去掉绝对化用语' })
  await openTab(page, '审核记录')
  await expect(card(page, '最甜的冬笋')).toContainText('请去掉绝对化用语')
  await tap(card(page, '最甜的冬笋'), '重新提交')
  await expect(field(page, '头条标题')).toHaveValue('最甜的冬笋')
  await fill(page, '头条标题', '冬笋开挖了')
  await page.reload()
  await tap(page, '保存')
  await expectPath(page, LIST)
  await expect(card(page, '冬笋开挖了')).toContainText('待审核')
  await expect(card(page, '最甜的冬笋').getByRole('button')).toHaveText(['查看'])
  await hook('headline-audit')

  const buyer = await otherPhone('/standard/store/shopHomePage?vid=113', { mobile: 'guest' })
  await button(buyer, /^冬笋开挖了/).dispatchEvent('click')
  await card(buyer, '冬笋开挖了').tap()
  await expectPath(buyer, '/extra/headlines/details')
  await expect(front(buyer).getByText('后山现挖，当天发出')).toBeVisible()

  await openTab(page, '已发布头条')
  await tap(card(page, '冬笋开挖了'), '禁用')
  await tapInDialog(page)
  await expect(card(page, '冬笋开挖了').getByRole('button', { name: '启用' })).toBeVisible()
  await tap(buyer, '返回')
  await expect(card(buyer, '冬蜜')).toBeVisible()
  await expect(card(buyer, '冬笋开挖了')).toHaveCount(0)
})
