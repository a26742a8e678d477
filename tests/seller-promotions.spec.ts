/*
 * Plays sellers who set up group buys, discounts, coupons, commissions and seckill entries, and in
 * two tests a buyer on a second phone who orders under them. `change` moves an activity to a new
 * state on the seller's side, and `orderAndPay` finishes the buyer's side, so seller steps must
 * come before the buyer opens the goods. Other tests drop or hold back responses, reload, or go
 * back, to check that the pages neither lose input nor show an outdated state.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  tapInDialog,
  answerDialog,
  button,
  card,
  choose,
  field,
  fill,
  loseResponse,
  openTab,
  payFromBalance,
  pickPeriod,
  expectNoSheet,
  expectText,
  expectToast,
  expectPath,
  tap,
  tick,
} from './support/hand'

const CENTRE = '/seller_activity/index'
const SELLER = { side: 'seller' } as const
const BUYER = { mobile: '13800138001' }
/** Pumpkin seeds (盐炒南瓜子) for 16 yuan, which are in no activity. */
const SEEDS = '/standard/product/detail?productId=280701&goodsId=2807'

/**
 * Finds the card by `name`, confirms the dialog and then waits for `state` on the same card. The
 * wait matters because callers go on with steps that need the new state, such as a buyer opening
 * the goods.
 */
async function change(page: Page, name: string, action: string, state: string) {
  await tap(card(page, name), action)
  await tapInDialog(page)
  await expect(card(page, name)).toContainText(state)
}

/**
 * Expects the buyer to be on the page with the submit button already, with the goods and quantity
 * chosen.
 */
async function orderAndPay(buyer: Page) {
  await tap(buyer, '提交订单')
  await payFromBalance(buyer)
  await expectPath(buyer, '/expackage/order/tradeSuccess')
}

test('a buyer starts a group buy; the seller completes the group with simulated buyers (模拟成团) and can deliver', async ({
  page,
  enter,
  otherPhone,
}) => {
  test.slow()
  await enter(CENTRE, SELLER)
  await tap(page, /拼团/)
  await tap(page, '新建拼团')
  await fill(page, '活动名称', '瓜子两人团')
  await pickPeriod(page, '活动时间')
  await choose(page, /^活动标签/, '年货拼单')
  await fill(page, '拼团有效期', '12')
  await front(page).getByRole('switch', { name: '模拟成团' }).tap()
  await tap(page, /添加商品/)
  await tick(page, '盐炒南瓜子')
  // The ticked goods must survive this reload, because they are confirmed without being ticked
  // again.
  await page.reload()
  await tap(page, '确认')
  await fill(page, '拼团库存', '30')
  await fill(page, '拼团价(元)', '11.5')
  await tap(page, '保存')
  await expectPath(page, '/seller_spell/index')
  await change(page, '瓜子两人团', '发布', '进行中')

  const buyer = await otherPhone(SEEDS, BUYER)
  // Accepts the price before or after the words, and both 11.5 and 11.50.
  await tap(buyer, /11\.50?\s*去开团|去开团.*11\.5/)
  await expect(front(buyer).locator('.van-popup:visible')).toBeVisible()
  await tap(buyer, /去开团/)
  await orderAndPay(buyer)

  await openTab(page, '拼团订单')
  await tap(card(page, '瓜子两人团'), /查看详情/)
  await expect(front(page)).toContainText('拼团价:11.5元')
  await tap(page, /订单详情/)
  await expect(front(page)).toContainText('待成团')
  // One paid order does not complete the group, so delivery must not be offered yet. It appears
  // only after the simulated completion below.
  await expect(button(page, '发货')).toBeHidden()
  await page.goBack()
  await change(page, '瓜子两人团', '模拟成团', '拼团成功')
  await tap(page, /订单详情/)
  await expect(button(page, '发货')).toBeVisible()
})

test('a seller sees the new state of an activity and of a group although the responses are lost', async ({
  page,
  enter,
}) => {
  await enter('/seller_activity/stepGroup/list', SELLER)
  // Keeps the name because the card can no longer be found by 待发布 once its state has changed.
  const name = (await card(page, '待发布').locator('h2').textContent())!
  await loseResponse(page, '*ladder/group/publish')
  await tap(card(page, '待发布'), '发布')
  await tapInDialog(page)
  await expect(card(page, name)).not.toContainText('待发布')

  await enter('/seller_spell/index', SELLER)
  await openTab(page, '拼团订单')
  await card(page, '拼团中').tap()
  // Set up before the tap, so that the answer to this very request is the one that gets lost. The
  // button must vanish all the same.
  await loseResponse(page, '*simulateGroup*')
  await tap(page, '模拟成团')
  await tapInDialog(page)
  await expect(button(page, '模拟成团')).toBeHidden()
})

test('a seller’s commission is saved only by "确定", and the sheet shows the saved one before the list reloads', async ({
  page,
  enter,
}) => {
  await enter('/seller_spreader/index', SELLER)
  const commission = field(page, '商品佣金')
  const open = () => tap(front(page).getByRole('article').first(), '设置佣金')
  // Opens the sheet, checks the saved value, types 1.5 and leaves without saving. The next opening
  // has to show `saved` again, which is what proves that 1.5 was discarded.
  const enterAndDiscard = async (saved: string, discard: string) => {
    await open()
    await expect(commission).toHaveValue(saved)
    await commission.fill('1.5')
    await tap(page, discard)
    await expectNoSheet(page)
  }
  await open()
  const before = await commission.inputValue()
  await commission.fill('1.5')
  // A tap beside the sheet does not close it. A sheet ignores taps while it opens.
  await page.waitForTimeout(500)
  await page.touchscreen.tap(100, 20)
  await tap(page, '取消')
  await expectNoSheet(page)
  await enterAndDiscard(before, '关闭')

  await open()
  await expect(commission).toHaveValue(before)
  await commission.fill('1.6')
  await loseResponse(page, '*spreaderGoods/setCommission')
  // Starts listening before the tap, because the list may reload before the toast has been
  // checked. The field is read only after that reload, when it must show 1.6 although the answer
  // to the save was lost.
  const reloaded = page.waitForResponse('**/spreaderGoods/list*')
  await tap(page, '确定')
  await expectToast(page, '不确定是否已成功')
  await reloaded
  await expect(commission).toHaveValue('1.6')

  await commission.fill('1.7')
  // This handler never answers, so the list stays unloaded for the rest of the test. The 1.7 seen
  // below can therefore not come from a fresh list.
  await page.route('**/spreaderGoods/list*', () => {})
  await tap(page, '确定')
  await expectNoSheet(page)
  await enterAndDiscard('1.7', '关闭')
  await open()
  await expect(commission).toHaveValue('1.7')
})

test('a seller’s coupon and two-level discount reduce a buyer’s order, and the coupon counts as used', async ({
  page,
  enter,
  otherPhone,
}) => {
  test.slow()
  await enter(CENTRE, SELLER)
  await tap(page, /开启满减活动/)
  await change(page, '腊月满减', '失效', '已失效')
  await tap(page, '新建')
  await fill(page, '活动名称', '赶墟满减')
  await pickPeriod(page, '活动时间')
  await fill(page, '优惠门槛', '15')
  await fill(page, '优惠内容', '2')
  await tap(page, /添加下级优惠/)
  // The same two labels are filled again, now for the second level. Both pairs must be kept: the
  // buyer's page shows 15 minus 2, and the order total uses 30 minus 6.
  await fill(page, '优惠门槛', '30')
  await fill(page, '优惠内容', '6')
  await tap(page, '保存')
  await change(page, '赶墟满减', '发布', '进行中')

  await tap(page, '返回')
  await tap(page, /网店墟券/)
  await tap(page, '新建')
  await fill(page, '墟券名称', '瓜子券')
  await fill(page, '发放总量', '50')
  await pickPeriod(page, '活动时间')
  await pickPeriod(page, '固定使用时间')
  await fill(page, '使用门槛', '20')
  await fill(page, '墟券内容', '3')
  await tap(page, '保存')
  await expect(card(page, '瓜子券')).toContainText('已领取0张')

  const buyer = await otherPhone(SEEDS, BUYER)
  await expect(front(buyer)).toContainText('满15元减2元')
  await front(buyer).getByText('领券', { exact: true }).tap()
  const sheet = front(buyer).locator('.van-popup:visible')
  const coupon = sheet.locator('article', { hasText: '瓜子券' })
  await coupon.getByText('立即领取').tap()
  await expect(coupon.getByText('立即领取')).toBeHidden()
  await buyer.goto(SEEDS)
  await tap(buyer, '立即购买')
  // The second piece is needed for the sum: 2 × 16 = 32 reaches the discount level of 30 and the
  // coupon's threshold of 20, while one piece at 16 would reach only the level of 15 and not the
  // coupon.
  await tap(buyer, '增加')
  await tap(buyer, '立即购买')
  // 32 for two pieces, minus 6 for the discount and 3 for the coupon, plus 8 for freight.
  await expect(front(buyer).getByText(/待付金额/)).toContainText('31.00')
  await orderAndPay(buyer)

  // The seller's page was loaded before the buyer acted, so it needs a reload to show one coupon
  // claimed and one used.
  await page.reload()
  await expect(card(page, '瓜子券')).toContainText(/已领取1张\s*已使用1张\s*已发布50张/)
})

test('a seller who enters a discount of 9 is warned that buyers will see 0.9折 (91% off)', async ({ page, enter }) => {
  await enter('/seller_activity/discountYuan/list', SELLER)
  await tap(card(page, '待发布'), '编辑')
  await fill(page, '优惠内容', '9')
  await expectText(page, '买家看到：0.9折')
  await tap(page, '保存')
  await answerDialog(page, '买家看到：0.9折', '去修改')
  // The input is the percentage of the price that remains to be paid: 9 is shown as 0.9折, and 85
  // as 8.5折, which is 15% off.
  await fill(page, '优惠内容', '85')
  await tap(page, '保存')
  await card(page, '待发布').locator('h2').tap()
  await expectText(page, '买家看到：8.5折')
})

test('a seller’s ticked goods survive a search in the goods picker, and clearing the search shows all goods', async ({
  page,
  enter,
}) => {
  await enter('/seller_pre_sell/add', SELLER)
  await tap(page, /添加商品/)
  for (const name of [/^青梅酒/, /^山野土蜂蜜/]) await tick(page, name)
  await front(page).getByRole('searchbox').fill('笋')
  await tap(page, '搜索')
  await expect(front(page).getByRole('checkbox', { name: /^青梅酒/ })).toBeHidden()
  // Ticks only the goods found by the search. With the two ticked earlier that makes 3, so one
  // product matches.
  await tick(page, '全选')
  await expectText(page, '已选3件')
  await tap(page, '确定')
  await answerDialog(page, '有2件已勾选的商品不在当前列表中', '查看全部')
  // After 查看全部 the hidden goods are back in the list, so this second tap confirms without a
  // question and keeps them.
  await tap(page, '确定')
  await expect(front(page)).toContainText('青梅酒')

  await tap(page, /添加商品/)
  await front(page).getByRole('searchbox').fill('笋')
  await tap(page, '搜索')
  await expect(front(page).getByRole('checkbox', { name: /^青梅酒/ })).toBeHidden()
  await tap(page, '确定')
  // The other answer to the same situation: goods outside the search result are dropped, so 青梅酒
  // must be missing afterwards.
  await answerDialog(page, '确定后将不包含这些商品', '仍然确定')
  await expect(front(page)).toContainText('笋')
  await expect(front(page)).not.toContainText('青梅酒')

  await enter('/seller_spell/add', SELLER)
  await tap(page, /添加商品/)
  await tap(page, '搜索商品名称')
  await front(page).getByRole('searchbox').fill('笋')
  await tap(page, '自营商品')
  await tap(page, '确定')
  // The search word and the 自营商品 filter leave one product; 清空 must then bring 代销商品 into view.
  await expect(front(page).getByRole('checkbox')).toHaveCount(1)
  await tap(page, '清空')
  await expect(front(page)).toContainText('代销商品')
})

test('a seller finds a seckill (秒杀) by search, enters goods for it and sees that they are approved', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/seller_seckill/index', SELLER)
  await tap(page, '搜索')
  await front(page).getByRole('searchbox').fill('鲜果')
  await tap(page, /9\.9元鲜果场/)
  await card(page, '9.9元鲜果场').tap()
  for (const [label, choice] of [
    ['活动场次', '第二场'],
    ['活动标签', '农家好味'],
  ]) {
    await tap(page, new RegExp(`^${label} `))
    await front(page).getByRole('radio', { name: choice }).tap()
    await tap(page, '确定')
  }
  const chooseGoods = async () => {
    await tap(page, /添加活动商品/)
    await tick(page, /奶油草莓/)
    await tap(page, '确认')
  }
  await chooseGoods()
  await expect(button(page, '保存')).toBeVisible()
  // No price is entered yet, so "back" does not ask about unsaved changes.
  for (const path of ['/seller_seckill/goods', '/seller_seckill/add']) {
    // The paths are in the order in which the history unwinds: first the goods picker, then the
    // page where the activity was set up.
    await page.goBack()
    await expectPath(page, path)
  }
  await chooseGoods()
  await tick(page, /2斤装/)
  await fill(page, '活动价：', '99')
  await fill(page, '秒杀库存：', '20')
  await page.reload()
  await expect(field(page, '秒杀库存：')).toHaveValue('20')
  // Going back to the goods picker keeps the values, but the price of 99 is lowered to the normal price of 65.
  await page.goBack()
  await expect(button(page, '确认')).toBeVisible()
  await page.goBack()
  // Values have been entered by now, so leaving the picker does ask. Answering 否 stays there, and
  // confirming the goods leads back to the form.
  await answerDialog(page, '确定要退出编辑', '否')
  await tap(page, '确认')
  await expect(field(page, '活动价：')).toHaveValue('65.00')
  await tap(page, '保存')
  await expect(front(page)).toContainText('活动价:¥65.00')
  await tap(page, /添加活动商品/)
  await tap(page, '确认')
  // Choosing the goods again must start from the saved price and not from an empty field.
  await expect(field(page, '活动价：')).toHaveValue('65.00')
  await tap(page, '保存')
  await tap(page, '提交')
  await openTab(page, '已参与活动')
  await card(page, '9.9元鲜果场').tap()
  await tap(page, /活动场次/)
  await expect(front(page)).toContainText('审核状态:待审核')
  // Goods that wait for the audit cannot be deleted by the seller.
  await expect(button(page, '删除')).toHaveCount(0)
  await hook('seckill-audit')
  await openTab(page, '审核通过')
  await expect(front(page)).toContainText('活动标签:农家好味')
})
