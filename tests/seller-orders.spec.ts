import type { Locator, Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  tapInDialog,
  answerDialog,
  button,
  card,
  choose,
  confirm,
  fill,
  loseResponse,
  openTab,
  payFromBalance,
  expectText,
  expectToast,
  expectPath,
  tap,
} from './support/hand'

const DESK = '/seller_order/index'
const SELLER = { side: 'seller' } as const
const BUYER = { mobile: '13800138001' }

const numberOf = async (order: Locator) => (await order.textContent())!.match(/订单号：(\d+)/)![1]

/** Expects the buyer’s only address, which the order uses although it is not the default. */
const expectDeliveryAddress = (buyer: Page) => expect(front(buyer)).toContainText('扶沟县')

const confirmation = (goods: object) =>
  `/expackage/order/confirmOrder?${new URLSearchParams({ ...goods, numbers: '1', ifcart: '2' })}`

test.describe.configure({ timeout: 120_000 })

test('a seller sends a buyer’s order by carrier; the buyer receives it, returns it and gets a refund', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  const buyer = await otherPhone(confirmation(await hook('freight-template', { goodsName: '巢蜜' })), BUYER)
  await test.step('the buyer orders and pays', async () => {
    await expectDeliveryAddress(buyer)
    await tap(buyer, '提交订单')
    await payFromBalance(buyer)
    await expectPath(buyer, '/expackage/order/tradeSuccess')
  })

  const orderSn = await test.step('the seller sends the order by carrier', async () => {
    await enter(`${DESK}?orderState=20`, SELLER)
    await tap(page, '搜索')
    await front(page).getByRole('searchbox').fill('巢蜜')
    await page.keyboard.press('Enter')
    const orderSn = await numberOf(card(page, '待发货'))
    await tap(card(page, orderSn), '发货')
    await expect(front(page)).toContainText('扶沟县')
    await choose(page, /^发货方式 /, '物流配送')
    await confirm(page)
    await choose(page, /^物流公司 /, '乡镇专线')
    await confirm(page)
    await fill(page, '快递单号', ' XZ 2026 0042')
    await tap(page, '确定')
    await expectPath(page, '/seller_order/search')
    await expect(button(card(page, orderSn), '重新发货')).toBeVisible()
    await page.goBack()
    await expectPath(page, DESK)
    await openTab(page, '待收货')
    await expect(button(card(page, orderSn), '重新发货')).toBeVisible()
    return orderSn
  })

  await test.step('the buyer confirms the receipt and asks to return the goods', async () => {
    await buyer.goto(`/expackage/order/lookLogistics?orderSn=${orderSn}`)
    await expect(front(buyer)).toContainText(/乡镇专线.*XZ20260042/)
    await buyer.goto(`/expackage/order/detail?orderSn=${orderSn}`)
    await tap(buyer, '确认收货')
    await tapInDialog(buyer)
    await expect(button(buyer, '确认收货')).toBeHidden()
    await buyer.goto(`/expackage/order/detail?orderSn=${orderSn}`)
    await tap(buyer, '申请售后')
    await tap(buyer, /退货退款/)
    await tap(buyer, /^退货原因/)
    await front(buyer).getByRole('radio', { name: '质量问题' }).tap()
    await confirm(buyer)
    await tap(buyer, '提交')
    await expect(buyer.getByText(/确定退款¥/)).toBeVisible()
    await tapInDialog(buyer)
    await expect(button(buyer, '待商家审核')).toBeVisible()
  })

  await test.step('the seller accepts the return', async () => {
    await enter(`${DESK}?navCurrent=2`, SELLER)
    await card(page, orderSn).tap()
    await tap(page, '同意退款申请,发送退货地址')
    await front(page)
      .getByRole('radio', { name: /陈记杂货/ })
      .tap()
    await tap(page, '确认')
    await expect(card(page, orderSn)).toContainText('待买家发货')
    await tap(buyer, '待商家审核')
    await expect(front(buyer)).toContainText('陈记杂货')
  })

  await test.step('the goods come back, and the buyer gets the refund', async () => {
    await hook('after-sale', { step: 'send' })
    await card(page, orderSn).tap()
    await tap(page, '已收到货,同意退款')
    await tap(page, '确认')
    await expectPath(page, DESK)
    await expect(async () => {
      await buyer.reload()
      await expect(front(buyer)).toContainText('退款成功', { timeout: 3000 })
    }).toPass()
  })
})

test('a seller’s freight template sets a price for one region and excludes another', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  await enter('/seller_logistics/index/index', SELLER)
  await openTab(page, '免运费设置')
  await fill(page, '免运费额', '500')
  await tap(page, '保存')
  await expect(page.getByText('保存成功')).toBeVisible()
  await openTab(page, '运费模板')
  await tap(page, '新增运费模版')
  await fill(page, '模板名称', '省内优惠')
  const prices = async (basePrice: string) => {
    for (const [name, text] of Object.entries({ 首件数: '1', 首费: basePrice, 续件数: '1', 续费: '0' }))
      await fill(page, name, text)
  }
  await prices('20')
  await tap(page, /添加数据/)
  await prices('3.7')
  await page.goBack()
  await answerDialog(page, '确定要退出编辑？', '否')
  const selector = front(page).locator('.van-popup--right')
  const pick = async (row: RegExp, province: string, city: string) => {
    await tap(page, row)
    const cities = selector.getByRole('listitem').filter({ hasText: province })
    await tap(cities, /展开/)
    await tap(cities, city)
    await tap(selector, '保存')
    await expect(selector).toBeHidden()
  }
  await pick(/点击选择配送地区/, '浙江省', '丽水市')
  await pick(/点击选择不支持配送地区/, '河南省', '周口市')
  await page.reload()
  await tap(page, '保存')
  await expect(button(page, /省内优惠/)).toBeVisible()

  const address = confirmation(await hook('freight-template', { goodsName: '巢蜜' }))
  const far = await otherPhone(address, BUYER)
  await expectDeliveryAddress(far)
  await expect(front(far)).toContainText('20.00')
  await tap(far, '提交订单')
  await expect(front(far).locator('.regions')).toContainText('周口市')
  await enter(address)
  await expect(front(page)).toContainText('3.70')
})

test('a seller books the platform’s courier, returns to the unpaid booking, pays and cancels it', async ({
  page,
  enter,
  hook,
}) => {
  await enter(`${DESK}?orderState=20`, SELLER)
  const orderSn = await numberOf(card(page, /共3件.*发货/))
  await tap(card(page, orderSn), '发货')
  await choose(page, /^发货方式 /, '平台配送')
  await confirm(page)
  await expect(front(page)).toContainText('参考价')
  await fill(page, '配送金额', '')
  await tap(page, '立即支付')
  await expectToast(page, '不能低于1元')
  // Waits, because a tap right after another in the same place would be ignored.
  await expect(page.getByText('不能低于1元')).toBeHidden()
  await fill(page, '配送金额', '13.5')
  await fill(page, '备注', '轻拿轻放')
  await tap(page, '立即支付')
  await expect(front(page)).toContainText('配送金额： 13.50 元')

  await tap(page, '关闭')
  await page.goBack()
  await tap(card(page, orderSn), '发货')
  await expect(front(page)).toContainText(/13.50元.*轻拿轻放/)
  await expect(front(page).getByLabel('配送金额')).toBeHidden()
  await tap(page, '立即支付')
  await expect(front(page)).toContainText('配送金额： 13.50 元')
  await tap(page, '关闭')
  await hook('courier-pay')
  await expectPath(page, DESK)
  await openTab(page, '待收货')
  await card(page, orderSn).getByText(orderSn).tap()
  await expect(front(page)).toContainText('平台配送：已下单')
  await tap(page, '查看物流')
  await tap(page, '取消订单')
  await tapInDialog(page)
  await expectToast(page, /订单已回到“待发货”/)
  await expect(button(page, '发货')).toBeVisible({ timeout: 15_000 })
})

test('after a courier was paid, a seller cannot send the order again, even on an outdated page', async ({
  page,
  enter,
  hook,
}) => {
  let booked = 0
  page.on('request', (request) => void (booked += Number(request.url().endsWith('/logistics/deliver'))))
  const bookAndClose = async (order: RegExp) => {
    await enter(`${DESK}?orderState=20`, SELLER)
    await tap(card(page, order), '发货')
    await choose(page, /^发货方式 /, '平台配送')
    await confirm(page)
    await expect(front(page)).toContainText('参考价')
    await tap(page, '立即支付')
    await expect(front(page)).toContainText('剩余支付时间')
    await tap(page, '关闭')
  }
  await bookAndClose(/共3件.*发货/)
  await choose(page, /^发货方式 /, '商户自配')
  await confirm(page)
  await hook('courier-pay')
  await tap(page, '确定')
  await expectToast(page, '发货成功')
  await expectPath(page, DESK)

  await bookAndClose(/青梅酒.*发货/)
  await hook('courier-pay')
  await page.reload()
  await expectToast(page, '订单已是“待收货”，无需再发货')
  await expectPath(page, DESK)
  expect(booked).toBe(2)
})

test('a seller can complete orders without a carrier: with nothing to send, by pickup, or by the shop itself', async ({
  page,
  enter,
}) => {
  await enter(`${DESK}?orderState=20`, SELLER)
  const deliver = async (order: RegExp, name: string, result: string, fillIn = async () => {}) => {
    const orderSn = await numberOf(card(page, order))
    await tap(card(page, orderSn), name)
    await fillIn()
    await tap(page, '确定')
    await expectPath(page, DESK)
    await enter(`/seller_order/detail?orderSn=${orderSn}`, SELLER)
    await expect(front(page)).toContainText(result)
    await enter(`${DESK}?orderState=20`, SELLER)
  }
  await deliver(/院里吃饭/, '发货', '商家选择无需物流配送')
  await deliver(/草莓.*确认核销/, '确认核销', '晒谷场', () => fill(page, '详细地址', '晒谷场'))
  await deliver(/共3件.*发货/, '发货', '配送人姓名：小林', async () => {
    await choose(page, /^发货方式 /, '商户自配')
    await confirm(page)
    await fill(page, '配送人姓名', '小林')
  })
})

test('a seller confirms a booking and then completes it', async ({ page, enter }) => {
  await enter(DESK, SELLER)
  await openTab(page, '待确认')
  await tap(page, '取消订单')
  await tap(page, '确认')
  await expect(page.getByText('备注不能为空')).toBeVisible()
  await tap(page, '取消')
  await card(page, '待确认').getByText('订单号').tap()
  await expectPath(page, '/seller_order/detail')
  for (const name of ['确认订单', '确认', '确认核销', '确认']) await tap(page, name)
  await expect(front(page).getByRole('status')).toHaveText('已完成')
})

test('a seller’s decision on a refund counts although its response is lost; delivery options can be reloaded', async ({
  page,
  enter,
}) => {
  await enter(`${DESK}?navCurrent=2`, SELLER)
  await card(page, '待商家审核').tap()
  await loseResponse(page, '*after/sale/audit')
  await tap(page, '审核')
  await tapInDialog(page, '确认')
  await expect(button(page, '审核')).toBeHidden()

  await page.route('**/getSupportLogisticsList*', (route) => route.abort(), { times: 1 })
  await enter(`${DESK}?orderState=20`, SELLER)
  await tap(card(page, '待发货'), '发货')
  await tap(page, /^发货方式 /)
  await page.getByRole('button', { name: '重试' }).last().tap()
  await expect(page.getByText('物流配送', { exact: true }).last()).toBeVisible()
})

for (const way of ['the bank’s link', 'the phone’s back key'])
  test(`a seller enters the trade password at the bank, returns by ${way} and sees the refund`, async ({
    page,
    enter,
  }) => {
    await enter(`${DESK}?navCurrent=2`, SELLER)
    await openTab(page, '仅退款')
    const orderSn = await numberOf(card(page, '待商户输入交易密码'))
    await card(page, '待商户输入交易密码').tap()
    await tap(page, '我已知晓')
    await tap(page, '校验交易密码')
    const bank = front(page).frameLocator('iframe')
    await bank.getByText('确认', { exact: true }).tap({ timeout: 20_000 })
    await expect(bank.getByText('返回商家')).toBeVisible()
    if (way === 'the phone’s back key') {
      await page.goBack()
      return expectText(page, '退款成功')
    }
    await bank.getByText('返回商家').tap()
    await expectPath(page, DESK)
    await openTab(page, '售后管理')
    await openTab(page, '仅退款')
    await expect(card(page, orderSn)).toContainText('退款成功')
  })

test('a seller can save a return address, a carrier and a reply to a review', async ({ page, enter }) => {
  await enter('/seller_evaluation/index/index', SELLER)
  await tap(front(page).getByRole('article').first(), /回复$/)
  await fill(page, '回复评论', '谢谢，明年再来')
  await tap(page, '确定')
  await expect(card(page, '商户回复:谢谢，明年再来')).toBeVisible()
  await page.reload()
  await expect(card(page, '商户回复:谢谢，明年再来')).toBeVisible()

  await enter('/seller_address/index/index', SELLER)
  await openTab(page, '退货地址')
  await expect(front(page)).toContainText('村邮站')
  await tap(page, /陈大山/)
  await fill(page, '详细地址', '粮站后门 第二间')
  await front(page).getByRole('switch').tap()
  await tap(page, '保存')
  await expect(button(page, /粮站后门.*默认/)).toBeVisible()
  await expect(front(page).getByText('默认')).toHaveCount(1)

  await enter('/seller_logistics/index/index', SELLER)
  await openTab(page, '物流公司')
  await tap(page, '新增物流公司')
  await front(page).getByRole('checkbox', { name: '青禾快递' }).tap()
  await tap(page, '保存')
  await expectPath(page, '/seller_logistics/index/index')
  await expect(front(page)).toContainText('青禾快递')
})
