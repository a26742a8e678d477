import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const APPLICANT = '13800138020'
const PAGES = '/seller_register/operate/index/'
const PHOTO = 'public/icons/192.png'

const shows = (page: Page, route: string) => expect(front(page)).toHaveAttribute('data-path', route)
const button = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name, exact: true })
const tap = (page: Page, name: string | RegExp) => button(page, name).tap()
const box = (page: Page, name: string) => front(page).getByRole('checkbox', { name, exact: true })
const field = (page: Page, name: string) => front(page).getByRole('textbox', { name, exact: true })
const says = (page: Page, text: string) => expect(page.getByRole('status').getByText(text)).toBeVisible()
const sentTo = (page: Page, path: string) => page.waitForRequest(`**/${path}`).then((request) => request.postDataJSON())
const stored = (page: Page, key: string) => page.evaluate((key) => localStorage.getItem(key), key)

async function choose(page: Page, row: string, choice: string) {
  await tap(page, new RegExp(`^${row} `))
  await page.getByRole('button', { name: choice, exact: true }).tap()
}

async function photograph(page: Page, slot: string) {
  await tap(page, new RegExp(`^\\W*${slot}$`))
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册选择' }).tap()
  await (await chooser).setFiles(PHOTO)
  await page.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '确定' }).tap()
  await expect(button(page, `查看${slot}`)).toBeVisible()
}

test('a member applies, is refused, corrects, pays and enters her shop', async ({ page, enter, hook }) => {
  test.slow()
  await enter('/pages/user/user', { mobile: APPLICANT })
  await front(page).getByText('切换').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await tap(page, '入驻平台')
  await shows(page, `${PAGES}readAgreement`)
  await tap(page, '下一步')
  await says(page, '请先勾选同意协议!')
  await box(page, '我已阅读并同意以上协议内容').tap()
  await tap(page, '下一步')

  await shows(page, `${PAGES}companySettled`)
  await choose(page, '入驻类型', '企业入驻')
  await tap(page, '下一步')
  await expect(front(page).getByText('请填写公司名称')).toBeVisible()
  await field(page, '经营店铺名称').fill('松阳春兰茶业')
  await tap(page, /^经营所在地/)
  for (const place of ['浙江省', '丽水市', '松阳县']) await front(page).getByText(place, { exact: true }).last().tap()
  await tap(page, '暂不选择')
  await field(page, '详细地址').fill('古市镇水口12号')
  await field(page, '联系人').fill('叶春兰')
  await field(page, '联系人手机号').fill(APPLICANT)
  await field(page, '法定代表人手机号').fill(APPLICANT)
  await photograph(page, '营业执照')
  await expect(field(page, '统一社会信用代码')).toHaveValue('91331124MA2E0X7K5R')
  await page.reload()
  await expect(field(page, '联系人')).toHaveValue('叶春兰')
  await photograph(page, '身份证头像面')
  await expect(field(page, '法定代表人姓名')).toHaveValue('叶春兰')
  await hook('ocr', { next: '长期' })
  await photograph(page, '身份证国徽面')
  await expect(front(page).getByRole('radio', { name: '长期' }).last()).toBeChecked()
  await tap(page, '下一步')

  await shows(page, `${PAGES}index`)
  await field(page, '网店名称').fill('春兰山货')
  await choose(page, '网店类型', '普通网店')
  await choose(page, '开店时长', '2年')
  await front(page).getByRole('searchbox').fill('蜂蜜')
  await tap(page, '搜索')
  await box(page, '蜂蜜').tap()
  await photograph(page, '食品经营许可证')
  await expect(button(page, '证件有效期 2040-01-04')).toBeVisible()
  await box(page, '米酒果酒').tap()
  await expect.poll(() => stored(page, 'cacheRegisterFrm2')).toContain('2040-01-04')
  await page.reload()
  await expect(box(page, '米酒果酒')).toBeChecked()
  await field(page, '银行开户名').fill('叶春兰')
  await tap(page, '提交')
  await says(page, '请选择结算日！')
  for (const day of ['15', '1']) await tap(page, day)
  const first = sentTo(page, 'saveApply')
  await tap(page, '提交')
  expect(await first).toMatchObject({
    enterType: '1',
    billDays: '15,1',
    personCardUp: expect.stringMatching(/^upload\//),
    bindInfoList: [{ aptitudeName: '食品经营许可证', validityDateStart: '2020-01-05' }],
  })
  await expect(front(page).getByText('申请已提交，请等待管理员审核')).toBeVisible()
  expect(await stored(page, 'cacheRegisterFrm1')).toBeNull()

  await hook('audit', { result: 'refused' })
  await page.reload()
  await expect(front(page).getByText('网店名称不规范')).toBeVisible()
  await tap(page, '修改信息')
  await expect(field(page, '经营店铺名称')).toHaveValue('松阳春兰茶业')
  await tap(page, '下一步')
  await expect(box(page, '茶酒蜂蜜')).toBeChecked()
  await field(page, '网店名称').fill('春兰山货店')
  const second = sentTo(page, 'saveApply')
  await tap(page, '提交')
  const { goodsCategoryIds, bindInfoList, billAccountList } = await first
  expect(await second).toMatchObject({ applyId: expect.any(Number), goodsCategoryIds, bindInfoList, billAccountList })
  await expect(front(page).getByText('申请已提交，请等待管理员审核')).toBeVisible()

  await hook('audit', { result: 'passed' })
  await page.reload()
  await expect(front(page).getByText('600.00元')).toBeVisible()
  await tap(page, '立即付款')
  await tap(page, '立即支付')
  await page.getByRole('button', { name: '拒绝', exact: true }).tap()
  await says(page, '支付失败,请重试～')
  await tap(page, '立即支付')
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await tap(page, '进入商户后台')
  await expect(front(page).getByRole('heading', { name: '春兰山货店' })).toBeVisible()
  await expect(button(page, '客服')).toBeVisible()
  const found = await page.request.get('/v3/seller/front/store/list?keyword=春兰山货店')
  expect((await found.json()).data.list).toHaveLength(1)
})

test('a refused union shop changes its help regions', async ({ page, enter, world }) => {
  await world({ state: 'apply-refused-union' })
  await enter(`${PAGES}transit`, { mobile: APPLICANT })
  await tap(page, '修改信息')
  await expect(field(page, '联系人')).toHaveValue('叶春兰')
  await tap(page, '下一步')
  await shows(page, `${PAGES}index`)
  await page.reload()
  await tap(page, '对口帮扶地 浙江省')
  await expect(box(page, '浙江省')).toBeChecked()
  await box(page, '贵州省').tap()
  await tap(page, '保存')
  await expect(button(page, '对口帮扶地 浙江省,贵州省')).toBeVisible()
  const sent = sentTo(page, 'saveApply')
  await tap(page, '提交')
  expect((await sent).regionData).toMatchObject([{ children: [{ children: [] }] }, { children: [] }])
  await expect(front(page).getByText('付费清单')).toBeVisible()
  await expect(front(page).getByText('类目信息')).toHaveCount(0)
})

test('a free grade opens no wallet', async ({ page, enter, world }) => {
  await world({ state: 'apply-approved-free' })
  await enter(`${PAGES}registerResult`, { mobile: APPLICANT })
  await tap(page, '立即付款')
  await tap(page, '立即支付')
  await tap(page, '进入商户后台')
  await expect(button(page, '客服')).toBeVisible()
})

test('a shop asks for more categories; a refused list of documents loses no picture', async ({ page, enter }) => {
  await enter(`${PAGES}index?fromPage=shop`, { side: 'seller' })
  await tap(page, '保存')
  await says(page, '请选择经营类目！')
  await box(page, '茶酒蜂蜜').tap()
  await photograph(page, '食品经营许可证')
  await expect(button(page, '证件有效期 2040-01-04')).toBeVisible()
  await page.route('**/getAptitudeList', (route) => route.fulfill({ json: { state: 255, msg: '稍后再试' } }))
  await box(page, '绿茶').tap()
  await says(page, '稍后再试')
  const sent = sentTo(page, 'bindCate/apply')
  await tap(page, '保存')
  expect(await sent).toEqual({
    goodsCateIds: expect.stringMatching(/^\d+-\d+-\d+,/),
    bindInfoList: [expect.anything()],
  })
  await shows(page, '/seller_shops/operate/index')
})
