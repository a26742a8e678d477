import { expect, front, test } from './fixtures'

const [SHOP, OWNER] = [102, '13900000102']
const ADDRESS = '西屏街道茶香路88号'

test('a company changes licence and address, is refused, sends again and passes', async ({ page, enter, hook }) => {
  test.slow()
  const button = (name: string | RegExp) => front(page).getByRole('button', { name, exact: true })
  const text = (words: string) => front(page).getByText(words, { exact: true })
  const field = (name: string) => front(page).getByRole('textbox', { name, exact: true })
  const shows = (name: string) => expect(front(page)).toHaveAttribute('data-path', `/seller_shops/info/${name}`)
  const forBuyers = async () => (await page.request.get(`/v3/seller/front/store/detail?storeId=${SHOP}`)).text()

  /** The categories and accounts, as the last two sections show them. */
  async function kept() {
    const card = (words: string) => front(page).locator('.ui-card', { hasText: words })
    await button('下一步').tap()
    await expect(text('法定代表人身份信息')).toBeVisible()
    await button('下一步').tap()
    await expect(card('经营类目')).toBeVisible()
    const categories = (await card('经营类目').locator('p').allInnerTexts()).sort()
    await button('下一步').tap()
    await expect(card('银行开户名')).toHaveCount(2)
    return { categories, accounts: await card('银行开户名').allInnerTexts() }
  }

  async function edit(beforeSubmit?: () => Promise<void>) {
    await button('编辑').tap()
    await field('详细地址').fill(ADDRESS)
    await button('删除图片').first().tap()
    await button(/^\W*营业执照$/).tap()
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '从相册选择' }).tap()
    await (await chooser).setFiles('public/icons/192.png')
    await page.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '确定' }).tap()
    await expect(field('统一社会信用代码')).toHaveValue('91331124MA2E0X7K5R')
    await button('下一步').tap()
    await shows('edit2')
    await beforeSubmit?.()
    await expect(text('经营类目')).toBeVisible()
    await expect(button('提交')).not.toHaveClass(/is-asleep/)
    await button('提交').tap()
    await expect(text('提交成功！请耐心等待管理员审核')).toBeVisible()
    await button('返回').last().tap()
    await shows('index')
  }

  await enter('/seller_shops/info/index', { mobile: OWNER, side: 'seller' })
  const before = await kept()

  await page.route('**/getCateList', (route) => route.fulfill({ json: { state: 255, msg: '稍后再试' } }), { times: 1 })
  await edit(async () => {
    await expect(button('重试')).toBeVisible()
    await button('提交').tap()
    await button('重试').tap()
  })

  await hook('profile-audit', { storeId: SHOP, result: 'refused' })
  await button('编辑').tap()
  await expect(text('联系地址不完整')).toBeVisible()
  await button('返回').last().tap()
  await shows('index')

  await edit(async () => void (await page.reload()))
  expect(await forBuyers()).not.toContain(ADDRESS)
  await hook('profile-audit', { storeId: SHOP, result: 'passed' })
  expect(await forBuyers()).toContain(ADDRESS)

  await page.reload()
  await expect(text(ADDRESS)).toBeVisible()
  await expect(button('查看营业执照').locator('img')).toHaveAttribute('src', /upload/)
  expect(await kept()).toEqual(before)
  await expect(text('资料齐全，予以通过')).toBeVisible()
})
