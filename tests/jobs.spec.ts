/*
 * Follows jobs through their whole life: drafting, publishing, paying, applying, hiring,
 * reviewing, republishing and refunding. Where two people are involved, `page` is one phone and
 * `otherPhone` opens the second, and the steps alternate because one side needs what the other has
 * just done. `hook` moves a job or an application on where no user would do it. Lost, held or
 * altered responses are set up right before the tap they concern, and the later counts and
 * balances show that nothing was done twice.
 */
import type { Page } from '@playwright/test'
import jsQR from 'jsqr'
import sharp from 'sharp'
import { expect, front, test } from './fixtures'
import {
  answerDialog,
  fetchAsMember,
  button,
  fill,
  tapInOtherApp,
  loseResponse,
  openTab,
  expectText,
  expectToast,
  expectPath,
  logIn,
  tap,
} from './support/hand'

const [WORKER, ENTERPRISE, SHORT] = ['13726000001', '13726000002', '13726000005']
/**
 * Serves as the code from the text message and as the pay password, so one value fills all these
 * fields.
 */
const CODE = '246810'

const tapText = (page: Page, text: string) => front(page).getByText(text).first().tap()
/**
 * Takes the last match in the whole page, unlike `tapText`, which takes the first one inside the
 * front page. This reaches an entry of a sheet even if the same text also stands earlier in the
 * document.
 */
const tapExactText = (page: Page, text: string) => page.getByText(text, { exact: true }).last().tap()

/** Confirms the preselected value of a picker wheel. Moves a date to next year first. */
async function confirmWheel(page: Page, field: string) {
  await front(page).getByRole('button', { name: field }).first().tap()
  // If the current year is 2030, this accepts `2031` and `2031年`, but no longer text that merely
  // contains the number.
  const nextYear = new RegExp(`^${new Date().getFullYear() + 1}年?$`)
  if (field.includes('日期')) await front(page).getByText(nextYear).filter({ visible: true }).tap()
  const button = front(page).getByRole('button', { name: /^(确定|确认)$/ })
  await button.tap()
  await expect(button).toBeHidden()
  // A tap right after this one in the same place would be ignored.
  await page.waitForTimeout(500)
}

test('an employer publishes a job, pays and hires once, although responses are lost; both sides write reviews', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  // Triples the time limit, as this test goes through many pages on two phones.
  test.slow()
  await test.step('the employer fills in a job, saves the draft and continues it', async () => {
    await enter('/wc/zone/index', { mobile: SHORT })
    await tap(page, /^我的招工/)
    await tap(page, /^发布用工/)
    // Publishing an empty form must be refused before anything is entered.
    await tap(page, '确认支付并发布')
    await expectToast(page, '请补齐必填的招工信息')
    await tap(page, '钟点工')
    await tap(page, /请选择工种/)
    await tapExactText(page, '家政帮工')
    await tapExactText(page, '老人陪护')
    await fill(page, '工价', '20')
    await fill(page, '用工量', '2')
    // The time field is listed twice under its empty label `请选择`. Once the start has been chosen,
    // the same name finds the end, which is still empty.
    for (const field of ['开始日期', '结束日期', '用工时段 请选择', '用工时段 请选择']) await confirmWheel(page, field)
    const noTowns = { json: { state: 200, data: null } }
    // The first request for towns returns nothing, so the sheet offers just the placeholder
    // `暂未配置镇街`. The loop therefore opens `镇街` twice, and the second time it gets the real towns.
    await page.route('**/public/regions?*level=town*', (route) => route.fulfill(noTowns), { times: 1 })
    for (const [level, name] of [
      ['省份', '浙江省'],
      ['城市', '丽水市'],
      ['区 / 县', '松阳县'],
      ['镇街', '松阳县 暂未配置镇街'],
      ['镇街', '玉岩镇'],
    ]) {
      await tap(page, new RegExp(`^${level}`))
      await tap(page, new RegExp(`^${name}`))
      await expect(front(page).locator('.places')).toBeHidden()
    }
    await fill(page, '详细地址', '卫生院')
    // The entries have not been saved yet. They must survive this reload for the draft to contain
    // them.
    await page.reload()
    await tap(page, '保存草稿')
    await expectToast(page, '草稿已保存')
    await page.goBack()
    await tap(page, /^发布用工/)
    await answerDialog(page, '「老人陪护」还没有发布', '继续草稿')
  })

  await test.step('the job is published once although the response is lost', async () => {
    await loseResponse(page, 'wc/api/job/publish')
    await tap(page, '确认支付并发布')
    await answerDialog(page, '预计应付 ¥41.45')
    await expectToast(page, '网络异常')
    // The employer saw a network error and tries again, although the backend may already have the
    // job. The second attempt must lead to the existing one.
    await tap(page, '确认支付并发布')
    await answerDialog(page, '预计应付')
    await answerDialog(page, '已生成')
    const { list } = await fetchAsMember<{ list: { jobName: string }[] }>(
      page,
      'v3/workcore/wc/api/job/mine?pageSize=50',
    )
    // A second job from the repeated tap would make this list longer. A missing one would make it
    // empty.
    expect(list.filter(({ jobName }) => jobName === '老人陪护')).toHaveLength(1)
  })

  await test.step('the employer sets a pay password and pays once', async () => {
    await tap(page, /^立即设置/)
    await tap(page, '获取验证码')
    await expectToast(page, '验证码已发送')
    for (const label of ['短信验证码', '新密码', '确认密码']) await fill(page, label, CODE)
    await tap(page, '确定')
    await expectToast(page, '支付密码设置成功')
    await fill(page, '支付密码', CODE)
    // Both the answer to the payment and the next look at the job get lost, so the page cannot
    // know the result at first. It must say so and still find the success later.
    await loseResponse(page, 'wc/api/job/pay/balance')
    await loseResponse(page, 'wc/api/public/job/detail*')
    await tap(page, '支付 ¥41.45')
    await expectText(page, '支付结果尚未确认')
    await expectPath(page, '/wc/publish/success')
    await tap(page, '查看招工单')
  })

  // Opened after the payment, so the worker’s list is loaded when the job is public. The phone is
  // declared outside the steps because the later ones use it too.
  const worker = await otherPhone('/wc/zone/index', { mobile: WORKER })
  await test.step('a worker applies', async () => {
    await expect(front(worker).getByText('老人陪护')).toHaveCount(1)
    await tapText(worker, '老人陪护')
    await loseResponse(worker, 'wc/api/job/apply')
    await tap(worker, '确认报名')
    await answerDialog(worker, '将按顾户出价')
    await expectText(worker, '已报名 · 待顾户确认')
  })

  await test.step('the employer hires the worker', async () => {
    await tap(page, /^查看报名/)
    // The hiring goes through but the employer sees a network error. The page must then show `1/1`
    // without a second tap on `确认录用`.
    await loseResponse(page, 'wc/api/employer/applications/hire')
    await tap(page, '确认录用')
    await answerDialog(page, '吴大勇 确认后将按顾户出价')
    await expectToast(page, '网络异常')
    await expectText(page, '已录用 1/1 人')
  })

  await test.step('both confirm that the work is done', async () => {
    // Both calls come before the orders are opened, so the page loads the state they lead to.
    await hook('job-step')
    await hook('job-step')
    await enter('/wc/mine/orders', { mobile: SHORT })
    // One record shows that the lost response did not lead to two orders.
    await expect(front(page).locator('.record')).toHaveCount(1)
    await tap(page, /^确认完工/)
    await answerDialog(page, '老人陪护 · 吴大勇 确认已按约定')
    await expectToast(page, '已确认完工')
    await worker.reload()
    await tap(worker, '查看订单')
    await tap(worker, '确认完工')
    await answerDialog(worker, '已按招工要求')
    await expectText(worker, '7 天后自动分账')
  })

  await test.step('the reviews become visible when both have written one', async () => {
    await hook('job-step')
    // The order matters: the employer writes first and is told to wait, and the worker’s review
    // makes both visible.
    for (const [phone, button, others] of [
      [page, '评价员工', '待对方评价后可见'],
      [worker, '去评价', '已公开 · 双方均已评价'],
    ] as const) {
      await phone.reload()
      await tap(phone, button)
      await tap(phone, '4 星')
      // The chosen stars must survive the reload, since the review is submitted without choosing
      // them again.
      await phone.reload()
      await tap(phone, '提交评价')
      await expectText(phone, others)
    }
    await worker.goBack()
    await expectText(worker, '★★★★☆')
  })

  // 8.55 + 41.45 = 50.00, so the balance fits a single payment. A second one would have lowered it
  // further.
  expect(await fetchAsMember(page, 'v3/member/front/member/getInfo')).toMatchObject({ memberBalance: '8.55' })
})

test('an employer is led to the waiting applicants, one job after the other', async ({ page, enter, otherPhone }) => {
  await enter('/wc/mine/jobs', { mobile: SHORT })
  await expectText(page, '三轮车送货')
  // The employer’s list was loaded before this application. It is not reloaded, so it has to learn
  // of the new applicant when the tab is opened or the button is tapped.
  const worker = await otherPhone('/wc/zone/index', { mobile: WORKER })
  await tapText(worker, '三轮车送货')
  await tap(worker, '确认报名')
  await answerDialog(worker, '将按顾户出价')
  await expectPath(worker, '/wc/job/apply-success')
  await openTab(page, '待发布')
  // After the first applicant has been rejected, the same button must lead to the other job. The
  // order of the names is thus part of what is tested.
  for (const job of ['三轮车送货', '茶园修剪']) {
    await tap(page, /^待我确认/)
    await expectText(page, `${job} · 已报名 1 人`)
    await expectText(page, '采茶、茶园修剪、装卸工')
    await tap(page, '不录用')
    await answerDialog(page, '拒绝后')
    await expectText(page, '已拒绝')
    await page.goBack()
  }
})

test('an employer whose balance is too low recharges, returns to the job’s payment and pays', async ({
  page,
  enter,
}) => {
  await enter('/wc/mine/jobs?status=1', { mobile: SHORT })
  await tap(page, '查看招工详情')
  await tap(page, '立即支付')
  await tap(page, /^立即设置/)
  await tap(page, '获取验证码')
  await expectToast(page, '验证码已发送')
  for (const label of ['短信验证码', '新密码', '确认密码']) await fill(page, label, CODE)
  await tap(page, '确定')
  await expectToast(page, '支付密码设置成功')
  // The balance does not cover the job, so the right password still ends on the failure page.
  await fill(page, '支付密码', CODE)
  await tap(page, /^支付 ¥/)
  await expectPath(page, '/wc/pay/fail')
  await tap(page, '换个方式')
  await tap(page, '500元')
  await tap(page, '确认充值')
  // The first request for the balance fails.
  await page.route('**/pay/wallet*', (route) => route.abort(), { times: 1 })
  await tapInOtherApp(page, '支付')
  await expectPath(page, '/wc/pay/index')
  // The return from the recharge opens the job’s payment again, where the password has to be
  // entered anew.
  await fill(page, '支付密码', CODE)
  await tap(page, /^支付 ¥/)
  await expectPath(page, '/wc/publish/success')
})

test('an employer’s job is shown as published only after its payment has arrived', async ({ page, enter }) => {
  await enter('/wc/mine/jobs?status=1')
  await tap(page, '查看招工详情')
  await tap(page, '立即支付')
  await fill(page, '支付密码', CODE)
  // Keeps the request that the next line aborts. It can be sent later with the same address,
  // headers and body.
  const payment = page.waitForRequest('**/job/pay/balance')
  await page.route('**/job/pay/balance', (route) => route.abort(), { times: 1 })
  await tap(page, /^支付 ¥/)
  await expectPath(page, '/wc/pay/fail')
  // The query of the failure page is reused, so the success page is opened for the same job
  // although nothing has been paid.
  await page.goto(`/wc/publish/success${new URL(page.url()).search}`)
  await expectText(page, '支付结果确认中')
  // Sends the kept request from outside the page, which makes the payment arrive late. The open
  // page must notice it without a reload.
  await page.request.fetch(await payment)
  await expectText(page, '已托管')
})

test("a worker scans a job's poster, logs in, is verified after a rejection, and applies", async ({
  page,
  hook,
  otherPhone,
}) => {
  test.slow()
  const mobile = '13800138003'
  const employer = await otherPhone('/wc/zone/index', { mobile: ENTERPRISE })
  const link = await test.step('the employer makes a poster with a readable QR code', async () => {
    await tapText(employer, '采茶')
    await tap(employer, '分享')
    await tap(employer, '生成海报')
    const poster = (await front(employer).getByAltText('海报').getAttribute('src'))!
    // The part before the comma names the type of the data URL, and the part after it holds the
    // picture. `jsQR` needs four bytes per pixel, hence the alpha channel: 1500 × 2400 × 4 =
    // 14,400,000 bytes.
    const { data, info } = await sharp(Buffer.from(poster.split(',')[1], 'base64'))
      .ensureAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true })
    expect([info.width, info.height]).toEqual([1500, 2400])
    const link = jsQR(new Uint8ClampedArray(data), info.width, info.height)!.data
    expect(link).toContain('/wc/job/detail?shareCode=')
    return link
  })

  await test.step('the worker opens the poster’s link and logs in', async () => {
    await page.goto(link)
    await tap(page, '登录后报名')
    await fill(page, '手机号', mobile)
    await fill(page, '短信验证码', CODE)
    await front(page).getByRole('checkbox', { name: '同意协议' }).tap()
    await tap(page, /^登录$/)
    await tap(page, /^报名$/)
    // The login returns to the job’s page instead of opening a second one.
    await expect(page.locator('[data-path="/wc/job/detail"]')).toHaveCount(1)
    await tap(page, '去认证员工身份')
  })

  await test.step('the worker fills in the verification, which survives a reload', async () => {
    // The file dialog is awaited together with the tap that opens it, since the event would
    // otherwise be missed. A tile must show its loaded picture before the next one starts.
    for (const tile of ['点击上传', '身份证正面', '身份证反面', '健康证']) {
      await tap(page, new RegExp(`${tile}$`))
      const [album] = await Promise.all([page.waitForEvent('filechooser'), tapExactText(page, '从相册上传')])
      await album.setFiles('public/icons/192.png')
      await expect(
        front(page)
          .getByRole('button', { name: `查看${tile}` })
          .locator('[data-loaded]'),
      ).toBeVisible()
    }
    // The test has typed no name. It must have been filled in as a result of the uploads.
    await expect(front(page).getByLabel('真实姓名')).toHaveValue('叶春兰')
    await tap(page, '授权')
    await expect(front(page).getByLabel('手机号')).toHaveValue(mobile)
    await tap(page, /请选择工种/)
    await tap(page, '采茶')
    await tap(page, '确定')
    await fill(page, '最高日薪', '260')
    await tap(page, /^服务范围/)
    await openTab(page, '浙江省')
    // The cities of the first province fail to load once, which is why `重试` stands between the
    // province and the city below.
    await page.route('**/getRegionByParentCode*', (route) => route.abort(), { times: 1 })
    for (const name of ['江西省', '重试', '南昌市']) await tap(page, name)
    // Going back to the province and choosing another one must discard the city chosen under the
    // first.
    await openTab(page, '江西省')
    await tap(page, '浙江省')
    await tap(page, '丽水市')
    await tap(page, '松阳县')
    await tap(page, '古市镇')
    await tap(page, '确定')
    await expect(front(page).locator('.places')).toBeHidden()
    // Pictures and entries are not saved as a draft yet, so the reload tests what the page keeps
    // on its own.
    await page.reload()
    await expect(button(page, '查看健康证').locator('[data-loaded]')).toBeVisible()
    await tap(page, '保存草稿')
    // Typed right after the save was started, so the draft may lack this text. The page must
    // therefore ask before it is left, and `否` keeps the user on it.
    await fill(page, '工作经验', '采茶五年')
    await expectToast(page, '草稿已保存')
    await page.goBack()
    await answerDialog(page, '确定要退出编辑', '否')
    await confirmWheel(page, '健康证到期时间')
    await tap(page, '提交审核')
    await expectToast(page, '请补齐必填资料并同意服务协议')
    await tap(page, /用户服务协议/)
    await expectText(page, '第一条 定义')
    await tap(page, '我已阅读并同意')
  })

  // Used for the first submit, the one after the withdrawal and the one after the rejection.
  // `button` is a parameter because the last of them has another label.
  async function submit(button: string) {
    await tap(page, button)
    await answerDialog(page, '分钟内可撤回，')
    await expectText(page, '预计 2 小时')
  }
  await test.step('the verification is withdrawn, rejected and approved', async () => {
    await submit('提交审核')
    await tap(page, '撤回重填')
    await answerDialog(page, '撤回认证申请')
    await submit('提交审核')
    // With a reason the application is rejected, and the later call without one approves it.
    await hook('job-audit', { mobile, reason: '健康证已过期' })
    await page.goBack()
    await tap(page, /^认证被驳回/)
    await expectText(page, '审核驳回：健康证已过期')
    await submit('重新提交')
    await hook('job-audit', { mobile })
  })

  await test.step('the worker applies for the job', async () => {
    // Going back must lead to the job from the poster, where the worker can now apply.
    await page.goBack()
    await tap(page, '确认报名')
    await answerDialog(page, '将按顾户出价')
    await expectText(page, '待顾户确认')
  })
})

test('an employer needs new dates to republish a job that has started, and can get a refund for it', async ({
  page,
  enter,
}) => {
  await enter('/wc/mine/jobs?status=4')
  await tap(page, '查看招工详情')
  await tap(page, '重新上架')
  await answerDialog(page, '开工日期已到')
  // Only the dates are to be renewed. A locked wage keeps the job in line with what has been paid
  // for it.
  await expect(front(page).getByLabel('工价')).toBeDisabled()
  for (const field of ['开始日期', '结束日期']) await confirmWheel(page, field)
  await tap(page, '确认重新上架')
  await answerDialog(page, '保持不变')
  await expectPath(page, '/wc/job/detail')
  await tap(page, /^下架/)
  await answerDialog(page, '确认下架')
  await tap(page, '申请退款')
  await answerDialog(page, '估算可退 ¥185.40')
  await expectToast(page, '退款申请已提交')
  await expectText(page, '当前支付状态为「退款中」')
  // While the refund is running, the job must not be offered again.
  await expect(front(page).getByRole('button', { name: '重新上架' })).toBeHidden()
})

test('a guest opens the jobs zone from the home page and filters the jobs by village', async ({ page, enter }) => {
  await enter('/pages/index/index', { mobile: 'guest' })
  await front(page)
    .locator(`img[src*="${encodeURIComponent('招工找活')}"]`)
    .dispatchEvent('click')
  await expectText(page, '游客')
  const noProvinces = { json: { state: 200, data: null } }
  await page.route('**/getRegionByParentCode*', (route) => route.fulfill(noProvinces), { times: 1 })
  // The first answer contains no provinces, so the list offers `重试`, and the second request gets
  // the real ones.
  for (const button of ['全部地区', '重试', '古市镇', '红旗村', '确定']) await tap(page, button)
  await expect(front(page).locator('.job')).toHaveCount(4)
  await front(page).getByRole('tab', { name: '钟点工' }).tap()
  // An array makes the check strict: exactly one job may be left of the four, and it must match.
  await expect(front(page).locator('.job')).toHaveText([/打包分拣/])
  await tap(page, '古市镇 · 红旗村')
  // Opening the filter again must show both choices still pressed, and nothing else.
  await expect(front(page).getByRole('button', { pressed: true })).toHaveText(['古市镇', '红旗村'])
})

test('a worker who has just logged in is not treated as unverified while the roles load', async ({ page, enter }) => {
  await enter('/wc/zone/index', { mobile: 'guest' })
  await tapText(page, '打包分拣')
  await tap(page, '登录后报名')
  await tap(page, '密码登录')
  let answerAll = () => {}
  const tapped = new Promise<void>((resolve) => (answerAll = resolve))
  // The three requests that could tell the roles wait for the same promise, so the page has to
  // cope without them until `answerAll()` is called.
  await page.route(/\/(member\/roles|job\/detail|public\/home)(\?|$)/, (route) => tapped.then(() => route.fallback()))
  await logIn(page, WORKER)
  await expect(button(page, '加载中…')).toBeVisible()
  await page.goBack()
  // The label depends on roles that are not known yet, so either one is accepted.
  await tap(page, /^(认证后接活|我要找工)/)
  // Released after the tap. The page has to wait for the roles and then open the applications
  // instead of the verification.
  answerAll()
  await expectPath(page, '/wc/mine/applications')
})

test('a member whose login the jobs zone no longer accepts can sign in again and apply', async ({ page, enter }) => {
  // While this is false, the jobs zone treats the member as a guest although the shop’s login is
  // valid. Both handlers read it at every request.
  let isAccepted = false
  await page.route(/public\/(home|job\/detail)/, async (route) => {
    if (isAccepted) return route.fallback()
    // The text is edited as it is: `JSON.parse()` would change the long ids.
    const text = await (await route.fetch()).text()
    // For example, `"canApply":true` becomes `"canApply":false`. The list of roles is emptied up
    // to its first closing bracket.
    const body = text.replace(/"(loggedIn|canApply)":true/g, '"$1":false').replace(/"roles":\[.*?\]/, '"roles":[]')
    await route.fulfill({ contentType: 'application/json', body })
  })
  await page.route('**/member/roles', (route) =>
    isAccepted ? route.fallback() : route.fulfill({ json: { state: 401, msg: '未授权' } }),
  )
  await enter('/wc/zone/index', { mobile: WORKER })
  await tapText(page, '打包分拣')
  await tap(page, '登录后报名')
  await expectPath(page, '/user_middle/public/loginMobile')
  // The member leaves the login page without logging in, and the job must still offer the login
  // instead of being stuck.
  await page.goBack()
  await expect(button(page, '登录后报名')).toBeVisible()
  await page.goBack()
  await tap(page, /^我要找工/)
  await tap(page, '密码登录')
  // Set before the login is sent, so that the first requests with the new login are already
  // accepted.
  isAccepted = true
  await logIn(page, WORKER)
  await expectPath(page, '/wc/roles/index')
  await page.goBack()
  await tapText(page, '打包分拣')
  await expect(button(page, '确认报名')).toBeVisible()
})
