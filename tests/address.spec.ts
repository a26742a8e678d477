/*
 * Takes one address through its whole life in the member's address book: drafts that are refused,
 * creation, an edit that makes it the default, and deletion. The steps depend on each other, since
 * the list starts with three rows, grows to four and must end at three again. The recorded
 * `faults` must still be empty after the last step.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { answerDialog, field, fill, expectToast, expectPath, tap } from './support/hand'
import { swipeLeft } from './support/swipe'

const rows = (page: Page) => front(page).locator('article')

test('a member adds an address with its natural village (自然村), makes it the default, edits and deletes it', async ({
  page,
  faults,
}) => {
  await page.goto('/demo/enter?to=/pages/user/user')
  await front(page).getByText('我的地址').tap()
  await expect(rows(page)).toHaveCount(3)

  await tap(page, '+ 新建收货地址')
  await tap(page, '提交')
  await expectToast(page, '请填写收货人姓名')
  await fill(page, '联系人', '林阿婆')
  await fill(page, '联系电话', '0578-8012315')
  await tap(page, '提交')
  await expectToast(page, '请改填手机号')
  await fill(page, '联系电话', '139 0578 0099')
  await tap(page, '提交')
  await expectToast(page, '请选择所在地区')
  await front(page).getByText('所在地区', { exact: true }).tap()
  for (const place of ['浙江省', '丽水市', '松阳县', '古市镇'])
    await front(page).getByText(place, { exact: true }).last().tap()
  const chosen: string[] = []
  // The indexes count from zero, so these are the fifth and sixth lists, and the second entry of
  // each is tapped. Their names are read from the screen to build the expected region.
  for (const level of [4, 5]) {
    const place = front(page).locator('.levels ul').nth(level).locator('li').nth(1)
    chosen.push((await place.innerText()).trim())
    await place.tap()
  }
  const region = `浙江省丽水市松阳县古市镇${chosen.join('')}`
  await expect(front(page).getByRole('button', { name: region })).toBeVisible()
  await fill(page, '详细地址', '老祠堂，对面')
  await tap(page, '提交')
  await expectToast(page, '详细地址不能输入特殊字符')
  await page.goBack()
  await answerDialog(page, '确定要退出编辑？', '否')
  // Only the detailed address is typed again afterwards, so the name, phone number and region must
  // survive the reload for the submission to pass.
  await page.reload()
  await fill(page, '详细地址', '老祠堂 对面8号')
  await tap(page, '提交')

  await expectPath(page, '/expackage/address/list')
  await expect(rows(page)).toHaveCount(4)
  // The locator is evaluated again at each use, which lets the last check count zero matches after
  // the deletion.
  const own = rows(page).filter({ hasText: '林阿婆' })
  await expect(own).toContainText(`13905780099`)
  await expect(own).toContainText(`${region} 老祠堂 对面8号`)

  await own.getByLabel('编辑').tap()
  await expect(field(page, '详细地址')).toHaveValue('老祠堂 对面8号')
  await front(page).getByRole('switch').tap()
  await fill(page, '详细地址', '老祠堂 对面9号')
  await tap(page, '提交')
  await expect(rows(page).first()).toContainText('林阿婆')
  await expect(rows(page).first()).toContainText('默认')
  await expect(rows(page).first()).toContainText(`${region} 老祠堂 对面9号`)

  await swipeLeft(rows(page).first())
  await front(page).getByRole('button', { name: '删除' }).first().tap()
  await front(page).getByRole('button', { name: '确定' }).tap()
  await expectToast(page, '删除成功')
  await expect(rows(page)).toHaveCount(3)
  await page.reload()
  await expect(rows(page).first()).toContainText('默认')
  await expect(own).toHaveCount(0)
  expect(faults).toEqual([])
})
