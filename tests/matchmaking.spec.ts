import { expect, front, test } from './fixtures'
import { expectText, expectToast, expectPath, tap } from './support/hand'
import { sendPicture } from './support/matchmaking'

test('a member opens a matchmaking account, and the profile is approved after a rejection', async ({
  page,
  enter,
  hook,
}) => {
  test.slow()
  const mobile = '13800138000'
  await test.step('the member opens an account and takes over data from the mall', async () => {
    await enter('/pages/index/index')
    // The entry is on the menu’s second page, where a tap would not reach it.
    await front(page).getByText('相亲角').dispatchEvent('click')
    await expectPath(page, '/ly/inherit/confirm')
    await expectText(page, '浙江省丽水市松阳县古市镇')
    await tap(page, '全选')
    // Leaves the ID number out: with it, the member’s identity would already be verified.
    await front(page).getByRole('switch', { name: '身份证号' }).tap()
    await tap(page, '确认带入')

    await front(page).getByRole('button', { name: '查看全文' }).first().tap()
    await expectText(page, '第十四条')
    await tap(page, /^我已阅读$/)
    for (const name of ['平台服务协议', '单身承诺书']) await front(page).getByRole('checkbox', { name }).tap()
    await tap(page, '确认并开通vu账号')
    await expectText(page, '还需补全 5 项基础资料')
  })

  await test.step('the member’s identity is verified', async () => {
    // The account is open, so "back" skips the confirmation and leads to the matchmaking home.
    await page.goBack()
    await tap(page, /完成实名认证/)
    await front(page).getByLabel('真实姓名').fill('陈秋月')
    await front(page).getByLabel('身份证号').fill('331124198609150020')
    await tap(page, /点击开始人脸核验/)
    await page.getByRole('button', { name: '通过', exact: true }).tap()
    await expectText(page, '人脸核验已完成')
    await tap(page, '提交实名核验')
    await expectToast(page, '身份证号校验未通过')
    await front(page).getByLabel('身份证号').fill('331124198609150026')
    await tap(page, '提交实名核验')
  })

  await test.step('the profile survives reloads and failed saves', async () => {
    await tap(page, '去补全基础资料')
    await tap(page, '下一步')
    await expectToast(page, '请上传头像')
    await sendPicture(page, /^上传头像/, '头像上传成功')
    await sendPicture(page, '身份证正面', '上传成功')
    await sendPicture(page, '身份证反面', '上传成功')
    await front(page).getByLabel('身高（cm）').fill('160')
    await front(page).getByLabel('体重（kg）').fill('53')
    await page.reload()
    await tap(page, '大专')
    await front(page).getByRole('checkbox', { name: '我承诺' }).tap()
    // Saving this step fails. Its values survive a reload, and are saved with the next try.
    await page.route('**/profile/save', (route) => route.abort(), { times: 2 })
    await tap(page, '下一步')
    await expectPath(page, '/ly/profile/personal')
    await page.reload()
    await page.goBack()
    await tap(page, '去补全基础资料')
    await expect(front(page).getByLabel('身高（cm）')).toHaveValue('160')
    await tap(page, '下一步')
    await front(page).getByLabel('兴趣爱好').fill('采茶')
    await tap(page, '下一步')
    await tap(page, '保存并提交审核')
    await expectPath(page, '/ly/home/index')
    await expectText(page, '审核中')
  })

  await test.step('the profile is rejected and corrected', async () => {
    await hook('ly-audit', { mobile, result: 3, reason: '职业请写具体' })
    await page.reload()
    await tap(page, /驳回原因：职业请写具体/)
    await expectText(page, '请按以下原因修改后重新提交：职业请写具体')
    await tap(page, '重新提交资料审核')
    await front(page).getByLabel('职业').fill('合作社理事')
    await tap(page, '保存并重新提交审核')
    await expectPath(page, '/ly/home/index')
  })

  await test.step('the member gets a message about the approval', async () => {
    await hook('ly-audit', { mobile, result: 2 })
    await tap(page, /消息中心$/)
    await expectText(page, '共 3 条未读消息')
    await tap(page, /资料审核通过/)
    await expectText(page, '已满足进入本周优选的条件')
    await page.goBack()
    await expectText(page, '共 2 条未读消息')
  })
})
