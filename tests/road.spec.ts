import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  addPicture,
  agree,
  ask,
  button,
  card,
  choose,
  fill,
  fromAlbum,
  isClear,
  payFromBalance,
  photograph,
  pickPeriod,
  pickPlace,
  sheet,
  shows,
  tap,
  tick,
} from './support/hand'

const SELLER = '13800138020'
const BUYER = '13800138001'
const FORM = '/seller_register/operate/index/'
const SHOP = '春兰山货'
/** The buyer's balance in a new market. */
const START = 200
const GOODS = '高山糯玉米'

async function applyForShop(page: Page) {
  await tick(page, '我已阅读并同意以上协议内容')
  await tap(page, '下一步')
  await shows(page, `${FORM}companySettled`)
  await choose(page, /^入驻类型/, '个人入驻')
  await pickPlace(page, /^经营所在地/)
  await fill(page, '详细地址', '古市镇水口12号')
  await fill(page, '联系人', '叶春兰')
  await fill(page, '联系人手机号', SELLER)
  await photograph(page, '身份证头像面')
  await photograph(page, '身份证国徽面')
  await tap(page, '下一步')
  await shows(page, `${FORM}index`)
  await fill(page, '网店名称', SHOP)
  await choose(page, /^网店类型 /, '普通网店')
  await choose(page, /^开店时长 /, '2年')
  await front(page).getByRole('searchbox').fill('玉米')
  await tap(page, '搜索')
  await tick(page, '玉米萝卜')
  await fill(page, '银行开户名', '叶春兰')
  await tap(page, '15')
  await tap(page, '提交')
  await expect(front(page).getByText('申请已提交，请等待管理员审核')).toBeVisible()
}

async function payFee(page: Page) {
  await tap(page, '立即付款')
  await tap(page, '立即支付')
  await agree(page, '支付')
  await tap(page, '进入商户后台')
  await shows(page, '/seller_pages/index/index')
}

async function publishGoods(page: Page) {
  await addPicture(page, () => tap(page, '添加图片'))
  await fill(page, '商品名称', GOODS)
  await tap(page, /^商品分类/)
  for (const level of ['时令蔬菜', '根茎/薯芋', '玉米萝卜']) await tap(sheet(page), level)
  await agree(page)
  await pickPlace(page, /^商品供货地/)
  await fill(page, '商品供货地详细地址', '西坑村8号')
  for (const same of await front(page).getByRole('button', { name: '同上' }).all()) await same.tap()
  await fromAlbum(page, () => tap(page, '上传详情图片'))
  for (const input of await front(page).getByRole('textbox', { name: /时间$/ }).all()) await input.fill('2')
  await fill(page, '运费', '3')
  await choose(page, /^配送方式/, '送货上门')
  await agree(page)
  await tap(page, /^商品规格/)
  await tap(page, /添加规格项/)
  await fill(page, '规格名', '净重')
  await fill(page, '规格值', '5斤')
  await agree(page)
  await front(page).locator('article .grow').tap()
  for (const [label, text] of Object.entries({ '价格（元）': '12.35', '库存（件）': '50', '预警值（件）': '5' }))
    await fill(page, label, text)
  await agree(page)
  await tick(page, '设为默认')
  await tap(page, '确定')
  await shows(page, '/seller_goods/index/add')
  await tap(page, '发布')
  await shows(page, '/seller_goods/goodsList')
}

async function offerCoupon(page: Page) {
  await tap(page, '新建')
  await fill(page, '墟券名称', '新店券')
  await fill(page, '发放总量', '50')
  await pickPeriod(page, '活动时间')
  await pickPeriod(page, '固定使用时间')
  await fill(page, '使用门槛', '20')
  await fill(page, '墟券内容', '3')
  await tap(page, '保存')
  await expect(card(page, '新店券')).toContainText('已领取0张')
}

async function recharge(page: Page, amount: string) {
  await page.goto('/expackage/balance/balance')
  await tap(page, '充值')
  await tap(page, amount)
  await tap(page, '确认充值')
  await agree(page, '支付')
}

async function say(page: Page, text: string) {
  const input = front(page).getByPlaceholder('请输入您要咨询的问题')
  await input.fill(text)
  await input.press('Enter')
  await expect(input).toHaveValue('')
}

interface Balance {
  balanceAvailable: string
}
interface Rows {
  list: Record<string, unknown>[]
}

test('two people, one market', async ({ page, enter, hook, otherPhone }) => {
  test.setTimeout(300_000)
  await enter(`${FORM}readAgreement`, { mobile: SELLER })
  await applyForShop(page)
  await hook('audit')
  await page.reload()
  await payFee(page)
  await enter('/seller_goods/goodsList', { mobile: SELLER, side: 'seller' })
  await tap(page, /发布商品/)
  await publishGoods(page)
  await enter('/seller_address/index/add_address?type=2', { mobile: SELLER, side: 'seller' })
  await fill(page, '联系人', '叶春兰')
  await fill(page, '手机号', SELLER)
  await pickPlace(page, /^所在地区/)
  await fill(page, '详细地址', '古市镇水口12号')
  await tap(page, '保存')
  await expect(button(page, '保存')).toBeHidden()
  await enter('/seller_activity/coupon/list', { mobile: SELLER, side: 'seller' })
  await offerCoupon(page)

  const buyer = await otherPhone('/pages/index/index', { mobile: BUYER })
  await recharge(buyer, '100元')
  await buyer.goto(`/pages/search/search`)
  await front(buyer).getByRole('searchbox').fill('糯玉米')
  await buyer.keyboard.press('Enter')
  await front(buyer).getByText(GOODS).first().tap()
  await shows(buyer, '/standard/product/detail')
  await tap(buyer, /客服/)
  await say(buyer, '今天能发货吗')
  const desk = await otherPhone('/seller_im/list', { mobile: SELLER, side: 'seller' })
  await tap(desk, /糯玉米|今天能发货吗/)
  await say(desk, '下午就发')
  await expect(front(buyer).getByRole('log')).toContainText('下午就发')
  await buyer.goBack()
  await shows(buyer, '/standard/product/detail')
  await front(buyer).getByText('领券', { exact: true }).tap()
  await sheet(buyer).locator('article', { hasText: '新店券' }).getByText('立即领取').tap()
  await buyer.reload()
  await tap(buyer, '立即购买')
  await tap(buyer, '增加')
  await tap(buyer, '增加')
  await tap(buyer, '立即购买')
  await shows(buyer, '/expackage/order/confirmOrder')
  // 37.05 for the goods, less 3, and 9 for freight.
  await expect(front(buyer).getByText(/待付金额/)).toContainText('43.05')
  await tap(buyer, '提交订单')
  await payFromBalance(buyer)
  await shows(buyer, '/expackage/order/tradeSuccess')

  await enter('/seller_order/index?orderState=20', { mobile: SELLER, side: 'seller' })
  const orderSn = (await card(page, GOODS).textContent())!.match(/订单号：(\d+)/)![1]
  await tap(card(page, orderSn), '发货')
  await choose(page, /^发货方式/, '商户自配')
  await agree(page)
  await isClear(page)
  await fill(page, '配送人姓名', '小林')
  await tap(page, '确定')
  await shows(page, '/seller_order/index')

  await buyer.goto(`/expackage/order/detail?orderSn=${orderSn}`)
  await tap(buyer, '确认收货')
  await agree(buyer)
  await expect(button(buyer, '确认收货')).toBeHidden()
  await buyer.goto(`/expackage/order/detail?orderSn=${orderSn}`)
  await tap(buyer, '申请售后')
  await tap(buyer, /退货退款/)
  await tap(buyer, '减少')
  await tap(buyer, '减少')
  await tap(buyer, /^退货原因/)
  await front(buyer).getByRole('radio', { name: '质量问题' }).tap()
  await tap(buyer, '确定')
  await isClear(buyer)
  await tap(buyer, '提交')
  await agree(buyer)
  await expect(button(buyer, '待商家审核')).toBeVisible()

  await enter('/seller_order/index?navCurrent=2', { mobile: SELLER, side: 'seller' })
  await card(page, orderSn).tap()
  await tap(page, '同意退款申请,发送退货地址')
  await front(page)
    .getByRole('radio', { name: /水口12号/ })
    .tap()
  await tap(page, '确认')
  await expect(card(page, orderSn)).toContainText('待买家发货')
  await hook('after-sale', { step: 'send' })
  await card(page, orderSn).tap()
  await tap(page, '已收到货,同意退款')
  await tap(page, '确认')
  await shows(page, '/seller_order/index')

  // 12.35 for the piece, less its third of the coupon.
  const refund = 11.35
  await expect
    .poll(async () => (await ask<Balance>(buyer, 'v3/member/front/balanceRecharge/getMemberBalance')).balanceAvailable)
    .toBe((START + 100 - 43.05 + refund).toFixed(2))
  const { list: log } = await ask<Rows>(buyer, 'v3/member/front/balanceLog/list?current=1&pageSize=50&state=0')
  expect(log.map(({ state, changeValue }) => (Number(state) === 1 ? 1 : -1) * Number(changeValue))).toEqual([
    refund,
    -43.05,
    100,
  ])
  const { list: bills } = await ask<Rows>(page, 'v3/system/seller/mobile/bill/list?current=1&pageSize=10')
  expect(bills).toMatchObject([{ orderAmount: '43.05', refundAmount: refund.toFixed(2), stateValue: '待结算' }])
  const { list: goods } = await ask<Rows>(page, 'v3/goods/seller/mobile/goods/list?current=1&pageSize=10')
  expect(goods).toMatchObject([{ goodsName: GOODS, goodsStock: 48 }])
})
