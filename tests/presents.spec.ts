import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { tapInDialog, fill, tapInOtherApp, loseResponse, expectToast, expectPath, logIn, tap } from './support/hand'

const umbrella = (page: Page) => front(page).locator('.gift-row', { hasText: '大号黑胶雨伞' }).first()

test('a member sends a gift to a friend, whose address stays hidden from the member', async ({
  page,
  enter,
  otherPhone,
  hook,
}) => {
  test.slow()
  const link = await test.step('the member shares a gift', async () => {
    await enter('/gift/lists')
    await umbrella(page).getByRole('button', { name: '赠送', exact: true }).tap()
    await tapInDialog(page)
    // The link must not be shared before the backend knows of it: the friend could not open the gift.
    await page.route('**/orderInfo/giftShare?*', (route) => route.abort(), { times: 1 })
    await tap(page, '微信')
    await expectToast(page, '网络不给力')
    await tap(page, '微信')
    const link = new URL(await page.getByText('/gift/openGift').innerText())
    await tapInOtherApp(page, '发送')
    await tap(page, /^取消$/)
    await expect(umbrella(page)).toContainText('剩余领取时间')
    return link
  })

  const friend = await otherPhone(link.pathname + link.search, { mobile: 'guest' })
  await test.step('the friend logs in and opens the gift', async () => {
    await tap(friend, '打开礼物')
    await tapInDialog(friend)
    await tap(friend, '密码登录')
    await logIn(friend, '13800138001')
    await expectPath(friend, '/gift/openGift')
    await friend.waitForURL(/openGift/)
    await friend.reload()
    await tap(friend, '打开礼物')
    await expectPath(friend, '/gift/giftDetail')
    await friend.goBack()
    await tap(friend, '打开礼物')
    await expectPath(friend, '/gift/giftDetail')
  })

  await test.step('the friend’s address is saved although the response is lost', async () => {
    await tap(friend, /扶沟县/)
    await front(friend).getByLabel('编辑').first().tap()
    await fill(friend, '详细地址', '晒谷场旁3号')
    await tap(friend, '提交')
    await expectPath(friend, '/expackage/address/list')
    await friend.goBack()
    await expect(front(friend)).toContainText('晒谷场旁3号')
    await loseResponse(friend, 'gift/updateAddress*')
    await tap(friend, '提交礼品订单')
    await expect(umbrella(friend)).toContainText('待付运费')
  })

  await test.step('the member pays the freight and does not see the address', async () => {
    await umbrella(page).getByText('大号黑胶雨伞').tap()
    await expect(front(page)).toContainText('已兑换待支付')
    await expect(front(page)).not.toContainText('扶沟县')
    const { search } = new URL(page.url())
    await page.goto(`/expackage/order/detail${search}`)
    await expect(front(page)).toContainText('大号黑胶雨伞')
    await expect(front(page)).not.toContainText('扶沟县')
    await page.goto(`/gift/details${search}`)
    await tap(page, '支付运费')
    await tap(page, '立即支付')
    await front(page).getByRole('radio', { name: '余额支付' }).tap()
    await tap(page, '立即支付')
    await fill(page, '支付密码', '246810')
    await tap(page, '确认支付')
    await expect(front(page)).not.toHaveAttribute('data-path', '/expackage/order/pay')
    await hook('ship', { orderSn: link.searchParams.get('orderGiftId') })
  })

  await test.step('the friend receives and reviews the gift', async () => {
    await umbrella(friend).getByText('大号黑胶雨伞').tap()
    await expect(front(friend)).toContainText('扶沟县')
    await expect(front(friend)).not.toContainText('支付方式')
    await tap(friend, '查看物流')
    await expect(front(friend)).toContainText('揽')
    await tap(friend, '返回')
    await tap(friend, '确认收货')
    await tapInDialog(friend)
    for (const offer of ['跳过', '关闭']) await tap(friend, offer)
    await tap(friend, '立即评价')
    await tap(friend, '发布')
    await expectPath(friend, '/gift/details')
  })
})
