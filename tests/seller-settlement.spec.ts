/*
 * Takes applicants through opening a shop, from the agreement and two form pages to audit, payment
 * and the seller's side, and lets a seller apply for more categories. The long first test passes
 * through all stages in order, while the later ones use `world` to start at a rejected or approved
 * application. `sentTo` captures what the form submits, `stored` reads the draft in local storage,
 * and `holdRecognition` keeps a picture unrecognised so that early taps can be tried. Reloads and
 * "back" are placed between steps to check that drafts survive.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  tapInDialog,
  answerDialog,
  button,
  choose,
  field,
  fill,
  uploadDocument,
  pickPlace,
  expectToast,
  expectPath,
  logIn,
  tap,
  tick,
} from './support/hand'

const APPLICANT = '13800138020'
const PAGES = '/seller_register/operate/index/'

/**
 * Matches the whole name, because one category name can be part of another, as 蜂蜜 is of 茶酒蜂蜜.
 */
const box = (page: Page, name: string) => front(page).getByRole('checkbox', { name, exact: true })
/**
 * Starts listening when it is called and resolves with the JSON body of the next matching request.
 * Call it before the tap that sends the request, and await the result afterwards.
 */
const sentTo = (page: Page, path: string) => page.waitForRequest(`**/${path}`).then((request) => request.postDataJSON())
/**
 * Passes `key` as an argument because the inner function runs in the browser and cannot see
 * variables of the test. The result is null when nothing is stored.
 */
const stored = (page: Page, key: string) => page.evaluate((key) => localStorage.getItem(key), key)

/** Delays the next picture recognition until the returned function is called. */
async function holdRecognition(page: Page) {
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  // Must be in place before the upload. Only one request is held, so later pictures are recognised
  // without delay.
  await page.route('**/ocr/imgInfo', (route) => held.then(() => route.continue()), { times: 1 })
  return release
}

test('a member applies for a shop, is rejected, corrects the application, pays and enters the shop', async ({
  page,
  enter,
  hook,
}) => {
  test.slow()
  await test.step('the member must accept the agreement', async () => {
    await enter('/pages/user/user', { mobile: APPLICANT })
    await front(page).getByText('切换').tap()
    await tapInDialog(page)
    await tap(page, '入驻平台')
    await expectPath(page, `${PAGES}readAgreement`)
    await tap(page, '下一步')
    await expectToast(page, '请先勾选同意协议!')
    await tick(page, '我已阅读并同意以上协议内容')
    await tap(page, '下一步')
  })

  await test.step('the first page takes data from the documents, and keeps its input after a reload', async () => {
    await expectPath(page, `${PAGES}companySettled`)
    await choose(page, /^入驻类型 /, '企业入驻')
    await tap(page, '下一步')
    await expect(front(page).getByText('请填写公司名称')).toBeVisible()
    await fill(page, '经营店铺名称', '松阳春兰茶业')
    await pickPlace(page, /^经营所在地/)
    await fill(page, '详细地址', '古市镇水口12号')
    await fill(page, '联系人', '叶春兰')
    await fill(page, '联系人手机号', APPLICANT)
    await fill(page, '法定代表人手机号', APPLICANT)
    await uploadDocument(page, '营业执照')
    await expect(field(page, '统一社会信用代码')).toHaveValue('91331124MA2E0X7K5R')
    // Typing replaces the recognised number, and the spaces are removed: five groups become one
    // string of 18 characters.
    await fill(page, '统一社会信用代码', '9133 1124 MA2E 0X7K 6L')
    await expect(field(page, '统一社会信用代码')).toHaveValue('91331124MA2E0X7K6L')
    await page.reload()
    await expect(field(page, '联系人')).toHaveValue('叶春兰')
    await fill(page, '详细地址', '古市镇水口14号')
    // Goes back to the agreement, which has to be ticked again, while the address changed just
    // before, from 12号 to 14号, must still be in the form.
    await page.goBack()
    await tick(page, '我已阅读并同意以上协议内容')
    await tap(page, '下一步')
    await expect(field(page, '详细地址')).toHaveValue('古市镇水口14号')
    await uploadDocument(page, '身份证头像面')
    await expect(field(page, '法定代表人姓名')).toHaveValue('叶春兰')
    // Sets the result of the next recognition, so it has to come before the upload of the card's
    // other side.
    await hook('ocr', { next: '长期' })
    const recognise = await holdRecognition(page)
    await uploadDocument(page, '身份证国徽面')
    // The page must not be left while recognition is running, since the validity period is still
    // missing. After `recognise()` the same tap succeeds.
    await tap(page, '下一步')
    await expectToast(page, '请等待图片识别完成')
    recognise()
    await expect(front(page).getByRole('radio', { name: '长期' }).last()).toBeChecked()
    await tap(page, '下一步')
  })

  await test.step('the input on the second page survives a reload and an expired login', async () => {
    await expectPath(page, `${PAGES}index`)
    await fill(page, '网店名称', '春兰山货')
    await choose(page, /^网店类型 /, '普通网店')
    await choose(page, /^开店时长 /, '2年')
    await front(page).getByRole('searchbox').fill('蜂蜜')
    await tap(page, '搜索')
    await tick(page, '蜂蜜')
    await uploadDocument(page, '食品经营许可证')
    await expect(button(page, '证件有效期 2040-01-04')).toBeVisible()
    await tick(page, '米酒果酒')
    // Polls because a value in local storage has no locator that could be waited for, and the
    // draft may be written a little after the date appears on the page.
    await expect.poll(() => stored(page, 'cacheRegisterFrm2')).toContain('2040-01-04')
    await fill(page, '银行开户名', '叶春兰')
    await tap(page, '提交')
    await expectToast(page, '请选择结算日！')
    // The order of the taps is kept: 15 and then 1 is submitted below as `15,1`, not sorted.
    for (const day of ['15', '1']) await tap(page, day)
    await front(page).getByText('销售自产农副产品').tap()
    await page.reload()
    await expect(box(page, '米酒果酒')).toBeChecked()
    await expect(field(page, '银行开户名')).toHaveValue('叶春兰')
    await expect(front(page).getByRole('radio', { name: /销售自产农副产品/ })).toBeChecked()
    await expect(box(page, '粮油干货')).toBeVisible()
    // Answers one submission with state 266, after which the page leads to the login. The input
    // must be there again once the member has logged in.
    await page.route('**/saveApply', (route) => route.fulfill({ json: { state: 266 } }), { times: 1 })
    await tap(page, '提交')
    await tap(page, '密码登录')
    await logIn(page, APPLICANT)
    await expect(field(page, '银行开户名')).toHaveValue('叶春兰')
  })

  // Created after the submission that was answered with 266, so that it captures the next one. The
  // correction step awaits it again and compares the second application with the same body.
  const first = sentTo(page, 'saveApply')
  await test.step('the application is submitted', async () => {
    await tap(page, '提交')
    expect(await first).toMatchObject({
      enterType: '1',
      billDays: '15,1',
      personCardUp: expect.stringMatching(/^upload\//),
      bindInfoList: [{ aptitudeName: '食品经营许可证', validityDateStart: '2020-01-05' }],
    })
    await expect(front(page).getByText('申请已提交，请等待管理员审核')).toBeVisible()
    // A draft left behind after a successful submission could fill a later form with old input.
    expect(await stored(page, 'cacheRegisterFrm1')).toBeNull()
  })

  await test.step('the application is rejected and corrected', async () => {
    await hook('audit', { result: 'refused' })
    await page.reload()
    await expect(front(page).getByText('网店名称不规范')).toBeVisible()
    await tap(page, '修改信息')
    await expect(field(page, '经营店铺名称')).toHaveValue('松阳春兰茶业')
    await page.route('**/getCateList', (route) => route.fulfill({ json: { state: 255, msg: '稍后再试' } }), {
      times: 1,
    })
    await tap(page, '下一步')
    await fill(page, '网店名称', '春兰山货店')
    // Listens before the tap that comes too early. If that tap sent an application without
    // categories, this request would be captured and the comparison below would fail.
    const second = sentTo(page, 'saveApply')
    // The categories have not loaded yet.
    await tap(page, '提交')
    await tap(page.locator('footer'), '重试')
    await expect(box(page, '茶酒蜂蜜')).toBeChecked()
    await tap(page, '提交')
    const { goodsCategoryIds, bindInfoList, billAccountList } = await first
    // The corrected application refers to the existing one by `applyId`. Categories, documents and
    // accounts must equal those first sent, although the applicant has not entered them again.
    expect(await second).toMatchObject({ applyId: expect.any(Number), goodsCategoryIds, bindInfoList, billAccountList })
    await expect(front(page).getByText('申请已提交，请等待管理员审核')).toBeVisible()
  })

  await test.step('the applicant pays and enters the shop', async () => {
    await hook('audit', { result: 'passed' })
    await page.reload()
    await expect(front(page).getByText('600.00元')).toBeVisible()
    await tap(page, '立即付款')
    await tap(page, '立即支付')
    // The first payment is refused in the payment dialog. The next attempt first warns that the
    // fee may already have been paid, and only 仍要提交 leads to the dialog again.
    await tapInDialog(page, '拒绝')
    await expectToast(page, '支付失败,请重试～')
    await tap(page, '立即支付')
    await answerDialog(page, '可能已经支付', '仍要提交')
    await tapInDialog(page, '支付')
    await tap(page, '进入商户后台')
    await expect(front(page).getByRole('heading', { name: '春兰山货店' })).toBeVisible()
    await expect(button(page, '客服')).toBeVisible()
    const found = await page.request.get('/v3/seller/front/store/list?keyword=春兰山货店')
    // Exactly one shop may be found under this name, although the application was submitted twice
    // and payment was tried twice.
    expect((await found.json()).data.list).toHaveLength(1)
  })
})

test('a rejected applicant’s corrections survive a reload, and "back" asks before it discards them', async ({
  page,
  enter,
  world,
}) => {
  // Must run before `enter`, so that the page opens on an application that is already rejected.
  await world({ state: 'apply-refused' })
  await enter(`${PAGES}transit`, { mobile: APPLICANT })
  await tap(page, '修改信息')
  await field(page, '联系人').tap()
  await fill(page, '联系人', '叶秋菊')
  await page.goBack()
  await answerDialog(page, '确定要退出编辑？', '否')
  await tap(page, '下一步')
  await expectPath(page, `${PAGES}index`)
  await page.reload()
  // Going from the second page to the first discards nothing, so no question is expected here,
  // unlike "back" on the first page above.
  await page.goBack()
  await expect(field(page, '联系人')).toHaveValue('叶秋菊')
  await tap(page, '下一步')
  await field(page, '网店名称').tap()
  await fill(page, '网店名称', '秋菊山货店')
  await tick(page, '米酒果酒')
  await page.goBack()
  await answerDialog(page, '确定要退出编辑？', '否')
  await page.reload()
  await expect(box(page, '米酒果酒')).toBeChecked()
  const sent = sentTo(page, 'saveApply')
  await tap(page, '提交')
  // The pattern for `goodsCategoryIds` needs two commas, so at least three entries: `a,b,c` would
  // pass and `a,b` would not. This shows that the newly ticked category is added to the earlier
  // ones.
  expect(await sent).toMatchObject({
    contactName: '叶秋菊',
    storeName: '秋菊山货店',
    goodsCategoryIds: expect.stringMatching(/,.*,/),
  })
  await expect(front(page).getByText('申请已提交，请等待管理员审核')).toBeVisible()
})

test('a rejected applicant for a union shop (对口帮扶馆) can change the regions that the shop supports', async ({
  page,
  enter,
  world,
}) => {
  await world({ state: 'apply-refused-union' })
  await enter(`${PAGES}transit`, { mobile: APPLICANT })
  await tap(page, '修改信息')
  await expect(field(page, '联系人')).toHaveValue('叶春兰')
  await tap(page, '下一步')
  await expectPath(page, `${PAGES}index`)
  // Reloads before the regions are opened, so the second page has to restore them without the
  // first page having run.
  await page.reload()
  await tap(page, '对口帮扶地 浙江省')
  await expect(box(page, '浙江省')).toBeChecked()
  await tick(page, '贵州省')
  await tap(page, '保存')
  await expect(button(page, '对口帮扶地 浙江省,贵州省')).toBeVisible()
  await page.goBack()
  await expect(field(page, '联系人')).toHaveValue('叶春兰')
  await page.reload()
  await tap(page, '下一步')
  await expectPath(page, `${PAGES}index`)
  await page.reload()
  await expect(button(page, '对口帮扶地 浙江省,贵州省')).toBeVisible()
  await page.route('**/saveApply', (route) => route.abort(), { times: 1 })
  await tap(page, '提交')
  await answerDialog(page, '保存错误')
  // Listens only after the aborted attempt, because `waitForRequest` also reports requests that
  // fail, and would have returned that one.
  const sent = sentTo(page, 'saveApply')
  await tap(page, '提交')
  // Regions that the applicant has not opened are sent as the backend returned them.
  expect((await sent).regionData).toMatchObject([{ children: [{ children: null }] }, { children: [] }])
  await expect(front(page).getByText('付费清单')).toBeVisible()
  await expect(front(page).getByText('类目信息')).toHaveCount(0)
  // After a submission, "back" must lead to the home page and not into the form that has just been
  // sent.
  await page.goBack()
  await expectPath(page, '/pages/index/index')
})

test('an applicant who has only changed the supported regions (对口帮扶地) is asked before leaving', async ({
  page,
  enter,
  world,
}) => {
  await world({ state: 'apply-refused-union' })
  await enter(`${PAGES}transit`, { mobile: APPLICANT })
  await tap(page, '修改信息')
  await tap(page, '下一步')
  await tap(page, '对口帮扶地 浙江省')
  await tick(page, '贵州省')
  await tap(page, '保存')
  await expect(button(page, '对口帮扶地 浙江省,贵州省')).toBeVisible()
  // The first "back" only changes to the previous page and keeps the regions. The second one would
  // leave the application, so it has to ask even though no text field was changed.
  await page.goBack()
  await expect(field(page, '联系人')).toHaveValue('叶春兰')
  await page.goBack()
  await answerDialog(page, '确定要退出编辑？', '是')
  await expect(button(page, '修改信息')).toBeVisible()
})

test('an applicant whose payment seemed to fail can enter the shop if the fee has arrived', async ({
  page,
  enter,
  world,
  hook,
}) => {
  await world({ state: 'apply-approved' })
  await enter(`${PAGES}registerResult`, { mobile: APPLICANT })
  await tap(page, '立即付款')
  // Keeps the response to the payment request, because its `payData` is needed below to report the
  // fee as received for exactly this payment.
  const answered = page.waitForResponse('**/registerPay')
  await tap(page, '立即支付')
  await tapInDialog(page, '拒绝')
  await expectToast(page, '支付失败,请重试～')
  await hook('pay-notice', { orderInfo: (await (await answered).json()).data.payData })
  // The backend may still refuse the switch to the seller’s side although `applyState` 4 says that the shop is open.
  const json = { state: 267, msg: '您还没有开通网店', data: { applyState: 4 } }
  // Without `times`, each attempt to switch is refused, so the seller's side has to open on the
  // strength of `applyState` alone.
  await page.route('**/memberSwitchSeller', (route) => route.fulfill({ json }))
  await tap(page, '进入商户后台')
  await expect(button(page, '客服')).toBeVisible()
})

test('an applicant for a free shop needs no payment app, and is registered for order messages at once', async ({
  page,
  enter,
  world,
}) => {
  await world({ state: 'apply-approved-free' })
  await enter(`${PAGES}registerResult`, { mobile: APPLICANT })
  await tap(page, '立即付款')
  await tap(page, '立即支付')
  // The backend has not opened the shop yet.
  const json = { state: 267, msg: '您还没有开通网店', data: { applyState: 2 } }
  // Refuses only the first attempt, so the second tap on the same button reaches the backend.
  await page.route('**/memberSwitchSeller', (route) => route.fulfill({ json }), { times: 1 })
  await tap(page, '进入商户后台')
  await expectToast(page, '网店正在开通')
  // Listens before the tap, since the registration may be sent while the seller's side is still
  // opening.
  const registered = page.waitForRequest('**/seller/mobile/client/saveClient')
  await tap(page, '进入商户后台')
  await registered
  await expect(button(page, '客服')).toBeVisible()
})

test('a seller can apply for more categories only after the list of required documents has loaded', async ({
  page,
  enter,
  hook,
}) => {
  await enter(`${PAGES}index?fromPage=shop`, { side: 'seller' })
  // The button looks disabled until the categories have loaded.
  await expect(button(page, '保存')).not.toHaveClass(/is-asleep/)
  await tap(page, '保存')
  await expectToast(page, '请选择经营类目！')
  // The first load of the required documents fails as soon as the category is ticked. Saving must
  // still name the missing licence, so the list has to be requested again by then.
  await page.route('**/getAptitudeList', (route) => route.abort(), { times: 1 })
  await tick(page, '茶酒蜂蜜')
  await answerDialog(page, '经营资质信息')
  await tap(page, '保存')
  await expectToast(page, '请上传食品经营许可证')
  const recognise = await holdRecognition(page)
  await uploadDocument(page, '食品经营许可证')
  await tap(page, '保存')
  await expectToast(page, '请等待图片识别完成')
  recognise()
  await expect(button(page, '证件有效期 2040-01-04')).toBeVisible()
  // A new document without an end date must replace the old end date.
  await hook('ocr', { next: '长期' })
  await uploadDocument(page, '食品经营许可证')
  await expect(button(page, '证件有效期 2099-12-31')).toBeVisible()
  await page.goBack()
  await answerDialog(page, '确定要退出编辑？', '否')
  await page.reload()
  await expect(box(page, '茶酒蜂蜜')).toBeChecked()
  await expect(button(page, '证件有效期 2099-12-31')).toBeVisible()
  // Two failures are needed: the first answers the tick on 绿茶, the second the first tap on 保存.
  // Only the tap after that can load the list and send the application.
  await page.route('**/getAptitudeList', (route) => route.fulfill({ json: { state: 255, msg: '稍后再试' } }), {
    times: 2,
  })
  await tick(page, '绿茶')
  await expectToast(page, '稍后再试')
  const asked = page.waitForResponse('**/getAptitudeList')
  await tap(page, '保存')
  await asked
  // Waits until the failed attempt has ended, because a tap on a busy button might be ignored. The
  // uploaded document must have survived the failures.
  await expect(button(page, '保存')).not.toHaveAttribute('aria-busy')
  await expect(button(page, '证件有效期 2099-12-31')).toBeVisible()
  const sent = sentTo(page, 'bindCate/apply')
  await tap(page, '保存')
  // `toEqual` allows no further fields. The comma after the first entry shows that more than one
  // category is sent, while one document is enough for them.
  expect(await sent).toEqual({
    goodsCateIds: expect.stringMatching(/^\d+-\d+-\d+,/),
    bindInfoList: [expect.anything()],
  })
  await expectPath(page, '/seller_shops/operate/index')
})
