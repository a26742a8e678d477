import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { answerDialog, button, loseResponse, expectText, expectToast, expectPath, tap } from './support/hand'
import { sendPicture } from './support/matchmaking'

const [SUITOR, CHOSEN, MATCHMAKER] = ['13752000008', '13752000001', '13752000009']

// This time zone is ahead of the backend’s. A deadline that is minutes away must still not count as passed.
test.use({ timezoneId: 'Asia/Tokyo' })

const nextYear = new RegExp(`^${new Date().getFullYear() + 1}年?$`)
const section = (page: Page, text: string) => front(page).locator('.ui-card').filter({ hasText: text })
const dialog = (page: Page, text: string) => page.locator('[role$=dialog]:visible').filter({ hasText: text })

async function quote(page: Page, fee: string) {
  await front(page).getByLabel('服务费').fill(fee)
  await tap(page, '提交报价单')
  await answerDialog(page, '确认提交报价')
  await answerDialog(page, '报价已提交')
  await expectText(page, '我的最近报价')
}

test('a member chooses a match, hires a matchmaker and meets; lost responses do not duplicate the payment', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  test.setTimeout(180_000)
  await test.step('the member shows interest in a match', async () => {
    await enter('/ly/home/index', { mobile: SUITOR })
    await tap(page, /本周优选待决策/)
    await tap(page, /^茶山晓雯/)
    await tap(page, '表达兴趣')
    await expectPath(page, '/ly/mode/index')
    await hook('ly-peer', { what: 'interest', mobile: SUITOR })
  })

  const matchmaker = await otherPhone('/ly/mm/pool', { mobile: MATCHMAKER })
  await test.step('the member and the matchmaker agree on a fee', async () => {
    await front(matchmaker).getByRole('tab', { name: '最新进入' }).tap()
    await section(matchmaker, '古市阿成').getByRole('button', { name: '立即接单' }).tap()
    await quote(matchmaker, '700')
    await hook('ly-audit', { what: 'quote', mobile: MATCHMAKER })

    await tap(page, '发布需求，等待红娘报价')
    await tap(page, '查看报价并议价')
    await expectText(page, '¥700.00')
    await front(page).getByLabel('期望服务费（元）').fill('600')
    await tap(page, '提交议价')
    await expectText(page, '第 2 轮')

    await matchmaker.goto('/demo/enter?' + new URLSearchParams({ mobile: MATCHMAKER, to: '/ly/message/index' }))
    await tap(matchmaker, /用户发来议价/)
    await tap(matchmaker, '接受报价')
    await expect(section(matchmaker, '第 2 轮')).toContainText('已接受')
    await expect(front(matchmaker).getByText('按此价下单')).toHaveCount(0)
  })

  await test.step('the member orders once, after an expired price and a lost response', async () => {
    await page.goBack()
    await tap(page, '确认价格并下单')
    await expectText(page, '¥650.00')
    await hook('ly-time', { what: 'snapshot', mobile: SUITOR })
    await tap(page, '确认下单')
    await expectToast(page, '价格已过期')
    await expect(front(page).getByRole('button', { name: '确认下单' })).toBeVisible()
    await loseResponse(page, 'order/create')
    await tap(page, '确认下单')
    await expectPath(page, '/ly/pay/index')
  })

  await test.step('the member pays once although the response is lost', async () => {
    async function payWith(password: string) {
      await page.getByPlaceholder('账户支付密码').fill(password)
      await dialog(page, '本次支付 ¥650.00').getByRole('button', { name: '确认支付' }).tap()
    }
    await front(page).getByRole('radio', { name: '余额支付' }).tap()
    await tap(page, /^确认支付/)
    await payWith('wrong')
    await expectToast(page, '支付密码错误')
    await loseResponse(page, 'pay/submit')
    const nothingStored = { json: { state: 255, msg: '暂无见面安排' } }
    await page.route('**/ly/api/meet/detail*', (route) => route.fulfill(nothingStored), { times: 1 })
    await payWith('246810')
    await expectToast(page, '该订单已支付')
  })

  await test.step('the meeting is arranged and takes place', async () => {
    const { orderId } = Object.fromEntries(new URL(page.url()).searchParams)
    const to = `/ly/mm/meet?orderId=${orderId}`
    await matchmaker.goto('/demo/enter?' + new URLSearchParams({ mobile: MATCHMAKER, to }))
    for (const phone of [matchmaker, page]) {
      await tap(phone, /^见面日期/)
      await front(phone).getByText(nextYear).filter({ visible: true }).tap()
      await front(phone)
        .getByRole('button', { name: /^确[定认]$/ })
        .tap()
      await front(phone).getByLabel('地点名称').fill('老街茶馆')
    }
    await tap(page, '提交见面安排')
    await expectPath(page, '/ly/meet/confirm')
    await front(matchmaker).getByLabel('红娘是否陪同').tap()
    await tap(matchmaker, '提交并通知双方')
    await answerDialog(matchmaker, '确认安排见面')
    await expectToast(matchmaker, '记录已更新，请查看后再提交')
    await tap(page, '确认我已到场')
    await expectText(page, '单方确认不会触发结算')
    await hook('ly-peer', { what: 'attendance', mobile: SUITOR })
    await page.reload()
  })

  await test.step('the order is settled (结算) after the review and the dispute period', async () => {
    await front(page).getByLabel('评价内容').fill('安排得很周到')
    await tap(page, '守时')
    await tap(page, '提交评价')
    await expectText(page, '已完成评价')
    await hook('ly-time', { what: 'dispute', mobile: SUITOR })
    await page.reload()
    await expectText(page, '争议期已届满，已自动结算')
    await expectText(page, '¥540.00')
  })

  await test.step('the balance is right, and the other member gets a message', async () => {
    // 2000 minus the fee of 600, paid once. The earnest money (诚意金) of 50 was returned.
    await enter('/pages/user/user', { mobile: SUITOR })
    await expectText(page, '¥1400')
    await enter('/ly/message/index', { mobile: CHOSEN })
    await expectText(page, '订单已结算')
  })
})

test('a member becomes a matchmaker, uses up the monthly order quota and buys a larger one', async ({
  page,
  enter,
  hook,
}) => {
  test.setTimeout(180_000)
  const mobile = '13800138000'
  await test.step('the member opens a matchmaking account', async () => {
    await enter('/pages/user/user')
    await tap(page, '红娘工作台')
    await tap(page, '确认带入')
    for (const name of ['平台服务协议', '单身承诺书']) await front(page).getByRole('checkbox', { name }).tap()
    await tap(page, '确认并开通vu账号')
  })

  await test.step('the member fills in the matchmaker’s profile', async () => {
    await expectText(page, '你还没有红娘档案')
    const typed = { 姓名: '陈秋月', 服务镇: '古市镇', 费用下限: '300', 费用上限: '800' }
    for (const [label, text] of Object.entries(typed)) await front(page).getByLabel(label).fill(text)
    await sendPicture(page, '上传村委推荐信', '已上传，等待审核')
    for (const promise of ['婚介服务承诺', '反飞单承诺']) {
      await front(page).locator('.entry-row', { hasText: promise }).getByRole('button', { name: '去签署' }).tap()
      await answerDialog(page, '签署确认')
    }
    await expect(front(page).getByText('已签署')).toHaveCount(2)
  })

  async function submit(result: number) {
    await tap(page, /提交审核$/)
    await answerDialog(page, '确认提交资质审核')
    await expectText(page, '审核中，请等待平台处理')
    await hook('ly-audit', { what: 'qualification', mobile, result, reason: '推荐信缺少公章' })
    await page.reload()
  }
  await test.step('the qualification is rejected, then approved', async () => {
    await submit(3)
    await expectText(page, '推荐信缺少公章')
    await submit(2)
    await tap(page, '进入红娘工作台')
  })

  await test.step('the first order uses up the quota', async () => {
    await front(page).getByRole('button', { name: '接单 ›' }).first().tap()
    await quote(page, '500')
    await page.goBack()
    await expectText(page, '接单额度剩 0')
    await tap(page, '需求池')
    await expectText(page, '接单额度剩余 0 单')
    await front(page).getByRole('button', { name: '立即接单' }).first().tap()
    await answerDialog(page, '本月接单额度已用完', '去购买')
  })

  const buy = () =>
    front(page)
      .getByRole('button', { name: /^(购买|续费)$/ })
      .first()
      .tap()
  await test.step('the matchmaker buys a package once although the response is lost, and can renew it', async () => {
    await loseResponse(page, 'member/order/create')
    await buy()
    await answerDialog(page, '确认购买')
    await expectToast(page, '网络异常')
    await tap(page, '查看我的会员订单')
    await tap(page, '去支付')
    await answerDialog(page, '支付参数已生成')
    const payNo = await front(page)
      .getByText(/^MO\d+$/)
      .innerText()
    await hook('pay-notice', { payNo })

    await tap(page, '返回红娘套餐')
    await expectText(page, '本月已用 1 单 · 剩余 5 单')
    await buy()
    await answerDialog(page, '确认续费')
    await expect(dialog(page, '下单成功')).not.toContainText(payNo)
    await answerDialog(page, '下单成功')
  })

  await test.step('the new quota allows another order', async () => {
    await tap(page, '返回红娘套餐')
    await page.goBack()
    await expectText(page, '接单额度剩余 5 单')
    await front(page).getByRole('button', { name: '立即接单' }).first().tap()
    await quote(page, '800')
    await expectText(page, '4 单')
  })
})

test('a meeting cannot be rescheduled without a change, nor overwritten by an outdated form', async ({
  page,
  enter,
  otherPhone,
}) => {
  await page.route('**/mm/api/order/detail*', (route) => route.abort(), { times: 1 })
  await enter('/ly/mm/meet?orderId=71003', { mobile: MATCHMAKER })
  await expect(button(page, '重试')).toBeVisible()
  await expect(button(page, '提交并通知双方')).toHaveCount(0)
  await tap(page, '重试')
  await expectText(page, '改期安排')
  await expect(front(page).getByLabel('地点名称')).toHaveValue('老街茶馆')
  await tap(page, '提交并通知双方')
  await expectToast(page, '见面安排没有变化')

  const member = await otherPhone('/ly/meet/appoint?orderId=71003', { mobile: CHOSEN })
  await tap(member, '确认改期')
  await expectToast(member, '见面安排没有变化')

  await front(page).getByLabel('地点名称').fill('镇文化站')
  await tap(page, '提交并通知双方')
  await answerDialog(page, '确认改期')
  await expect(dialog(page, '已通知双方')).toBeVisible()
  await front(member).getByLabel('详细地址').fill('二楼')
  await tap(member, '确认改期')
  await expectToast(member, '记录已更新')
  await expectText(member, '改期次数 1 次')
  await expect(front(member).getByLabel('地点名称')).toHaveValue('镇文化站')
  await front(member).getByLabel('地点名称').fill('镇图书馆')
  await tap(member, '确认改期')
  await expectPath(member, '/ly/meet/confirm')
  await answerDialog(page, '已通知双方')
  await expect(front(page).getByLabel('地点名称')).toHaveValue('镇图书馆')
})

test('a member can file a dispute although earlier ones fail to load; a lost response does not duplicate it', async ({
  page,
  enter,
}) => {
  await page.route('**/dispute/list*', (route) => route.fulfill({ status: 500 }))
  await enter('/ly/dispute/index?orderId=71005', { mobile: CHOSEN })
  await loseResponse(page, 'dispute/create')
  await front(page).getByLabel('问题描述').fill('红娘没有按约定安排见面')
  await tap(page, '回到首页')
  await answerDialog(page, '编辑过的内容将不保存', '否')
  await tap(page, '提交争议')
  await expectToast(page, '网络异常')
  await page.unroute('**/dispute/list*')
  await tap(page, '提交争议')
  await answerDialog(page, '争议已提交')
})

test('a member’s text for a dispute survives a reload, and is gone after the submit', async ({ page, enter }) => {
  const description = front(page).getByLabel('问题描述')
  await enter('/ly/dispute/index?orderId=71005', { mobile: CHOSEN })
  await description.fill('红娘没有按约定安排见面')
  await page.reload()
  await tap(page, '提交争议')
  await expect(dialog(page, '争议已提交')).toBeVisible()
  await page.reload()
  await expectText(page, '历史争议')
  await expect(description).toHaveValue('')
})

test('a member sees that a dispute was not submitted, even if an earlier one has the same text', async ({
  page,
  enter,
}) => {
  const description = '红娘没有按约定安排见面'
  const judged = { disputeId: 1, disputeType: 1, description, createTime: '2026-01-05 10:00:00' }
  await page.route('**/dispute/list*', (route) => route.fulfill({ json: { state: 200, data: [judged] } }))
  await page.route('**/dispute/create*', (route) => route.abort())
  await enter('/ly/dispute/index?orderId=71005', { mobile: CHOSEN })
  await front(page).getByLabel('问题描述').fill(description)
  await tap(page, '提交争议')
  await expectToast(page, '网络异常')
})
