/*
 * Drives the seller's shop-information pages and compares them with what the backend gives to
 * buyers. The first test is one chain on one shop: `savedSections` records the sections that no
 * edit touches, `edit` changes and submits the rest, and `hook` delivers the audit result, so the
 * steps cannot be reordered. The second test holds back a response to show that late data does not
 * overwrite the regions a seller has already chosen.
 */
import { expect, front, test } from './fixtures'
import { answerDialog, button, field, fill, uploadDocument, expectPath, tap, tick } from './support/hand'

const [SHOP, OWNER] = [102, '13900000102']
const ADDRESS = '西屏街道茶香路88号'
const INFO = '/seller_shops/info/'

test('a seller changes the company’s licence and address, is rejected, submits again and is approved', async ({
  page,
  enter,
  hook,
}) => {
  test.slow()
  const text = (words: string) => front(page).getByText(words, { exact: true })
  // Searches the raw response text, so the address is found in whichever field carries it.
  const forBuyers = async () => (await page.request.get(`/v3/seller/front/store/detail?storeId=${SHOP}`)).text()

  /** Returns the categories and bank accounts that the last two sections show. */
  async function savedSections() {
    const section = (words: string) => front(page).locator('.ui-card', { hasText: words })
    await tap(page, '下一步')
    await expect(text('法定代表人身份信息')).toBeVisible()
    await tap(page, '下一步')
    await expect(section('经营类目')).toBeVisible()
    // Sorted because only the set of categories has to match later; the bank accounts are compared
    // in the order shown.
    const categories = (await section('经营类目').locator('p').allInnerTexts()).sort()
    await tap(page, '下一步')
    // Waits for both cards first, because `allInnerTexts` reads what is there at once and does not
    // wait.
    await expect(section('银行开户名')).toHaveCount(2)
    return { categories, accounts: await section('银行开户名').allInnerTexts() }
  }

  async function edit(beforeSubmit?: () => Promise<void>) {
    await tap(page, '编辑')
    await fill(page, '详细地址', ADDRESS)
    await front(page).getByRole('button', { name: '删除图片' }).first().tap()
    await uploadDocument(page, '营业执照')
    await expect(field(page, '统一社会信用代码')).toHaveValue('91331124MA2E0X7K5R')
    // Reloads, because cheap phones end the app while the camera is open.
    await page.reload()
    await expect(field(page, '详细地址')).toHaveValue(ADDRESS)
    await page.goBack()
    await answerDialog(page, '确定要退出编辑？', '否')
    await tap(page, '下一步')
    await expectPath(page, `${INFO}edit2`)
    // Runs on the second page, before the checks that it is ready to submit, so each caller can
    // disturb or fill that page first.
    await beforeSubmit?.()
    await expect(text('经营类目')).toBeVisible()
    await expect(button(page, '提交')).not.toHaveClass(/is-asleep/)
    await tap(page, '提交')
    await expect(text('提交成功！请耐心等待管理员审核')).toBeVisible()
    await tap(page, '返回')
    await expectPath(page, `${INFO}index`)
  }

  await enter(`${INFO}index`, { mobile: OWNER, side: 'seller' })
  const before = await savedSections()

  await page.route('**/getCateList', (route) => route.fulfill({ json: { state: 255, msg: '稍后再试' } }), { times: 1 })
  await edit(async () => {
    await expect(button(page, '重试')).toBeVisible()
    // Submitting without the categories must not leave the page, because the retry button is
    // tapped next.
    await tap(page, '提交')
    await tap(page, '重试')
  })

  await hook('profile-audit', { storeId: SHOP, result: 'refused' })
  await tap(page, '编辑')
  await expect(text('联系地址不完整')).toBeVisible()
  // Waits, as a seller does while reading the reason.
  await page.waitForTimeout(1000)
  await tap(page, '返回')
  await expectPath(page, `${INFO}index`)

  await edit(async () => {
    await fill(page, '资产规模(万元)', '80')
    await page.reload()
    await expect(field(page, '资产规模(万元)')).toHaveValue('80')
  })
  // A submitted change stays hidden from buyers until the audit passes; the same request shows the
  // address two lines further on.
  expect(await forBuyers()).not.toContain(ADDRESS)
  await hook('profile-audit', { storeId: SHOP, result: 'passed' })
  expect(await forBuyers()).toContain(ADDRESS)

  await page.reload()
  await expect(text(ADDRESS)).toBeVisible()
  await expect(button(page, '查看营业执照').locator('img')).toHaveAttribute('src', /upload/)
  expect(await savedSections()).toEqual(before)
  await expect(text('资料齐全，予以通过')).toBeVisible()
})

test('a union shop (对口帮扶馆) submits its supported regions, or those that the seller has chosen', async ({
  page,
  enter,
}) => {
  // The response for the first page arrives after the seller has chosen the regions.
  let answer = () => {}
  // The promise callback runs at once, so `answer` is already the real resolver when the route
  // starts to wait for it.
  const isChosen = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/mobile/store/detail', (route) => isChosen.then(() => route.continue()), { times: 1 })
  await enter(`${INFO}index`, { mobile: '13900000114', side: 'seller' })
  await tap(page, '编辑')
  await tap(page, '下一步')
  await tap(page, '对口帮扶地 浙江省')
  await tick(page, '贵州省')
  await tap(page, '保存')
  const chosen = button(page, '对口帮扶地 浙江省,贵州省')
  await expect(chosen).toBeVisible()
  // Listens before `answer()` releases the held request, otherwise the response could be missed.
  await Promise.all([page.waitForResponse('**/mobile/store/detail'), answer()])
  // After a reload, the first step below loads its record again.
  await Promise.all([page.waitForResponse('**/mobile/store/detail'), page.reload()])
  await expect(chosen).toBeVisible()
  await expect(button(page, '提交')).not.toHaveClass(/is-asleep/)
  const [sent] = await Promise.all([page.waitForRequest('**/updateStore'), tap(page, '提交')])
  // Array lengths count in `toMatchObject`: exactly two regions are sent, the first with one child
  // and the second, newly ticked, with an empty list.
  expect(sent.postDataJSON().regionData).toMatchObject([{ children: [{}] }, { children: [] }])
})
