/*
 * Plays one trade between a seller and a buyer on separate phones, from the shop application to
 * the refund, while chosen responses are lost on the way. Each step goes through `retryUntil`,
 * which repeats user actions until the page or the backend shows the result. The steps build on
 * each other and must run in order: the order needs the published goods and the coupon, and the
 * return needs the received order. At the end, exact amounts and list lengths reveal anything done
 * twice, and `failed` proves that each planned loss took place.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  addPicture,
  tapInDialog,
  fetchAsMember,
  button,
  card,
  choose,
  fill,
  addFromAlbum,
  tapInOtherApp,
  expectNoSheet,
  loseResponse,
  payFromBalance,
  uploadDocument,
  pickPeriod,
  pickPlace,
  sheet,
  expectPath,
  tap,
  tick,
} from './support/hand'
import { setKnobs } from './support/phone'

const SELLER = '13800138020'
const BUYER = '13800138001'
const FORM = '/seller_register/operate/index/'
const SHOP = '春兰山货'
/** The buyer’s balance at the start, in yuan. */
const START = 200
const GOODS = '高山糯玉米'

/** For each phone, the requests whose first response is lost although the backend has done the work. */
const LOST = {
  applicant: [
    'v3/oss/common/upload*',
    'v3/seller/seller/mobile/apply/saveApply',
    'v3/seller/seller/mobile/pay/registerPay',
    'v3/goods/seller/mobile/picture/upload*',
    'v3/goods/seller/mobile/goods/add',
    'v3/seller/seller/mobile/address/add',
    'v3/promotion/seller/mobile/coupon/add',
    'v3/business/seller/mobile/logistics/deliver',
    'v3/business/seller/mobile/after/sale/audit',
    'v3/business/seller/mobile/after/sale/confirmReceive',
  ],
  buyer: [
    'v3/member/front/balanceRecharge/recharge',
    'v3/goods/front/goods/details*',
    'v3/promotion/front/coupon/receiveCoupon*',
    'v3/business/front/orderOperate/confirm',
    'v3/business/front/orderOperate/submit',
    'v3/business/front/orderPay/doPay',
    'v3/business/front/orderOperate/receive',
    'v3/business/front/after/sale/apply/submit',
  ],
  desk: ['v3/helpdesk/seller/mobile/chat/windowList*', 'v3/helpdesk/seller/mobile/chat/msgLog'],
}

/** Repeats `act` until `worked`, as a user on a bad connection would. Closes open popups in between. */
async function retryUntil(page: Page, worked: Locator | (() => Promise<boolean>), act: () => Promise<unknown>) {
  // A function usually asks the backend, which knows the truth even when the page missed the
  // response. A locator is enough where the result shows on the page.
  const isDone = () => (typeof worked === 'function' ? worked() : worked.isVisible())
  // The check comes before the first action, so work that is already done is not repeated. This is
  // what keeps a submit with a lost response from being sent again.
  for (let tries = 0; !(await isDone()); tries++) {
    // Allows six actions, with `tries` from 0 to 5. If the result is still missing after the
    // sixth, the test fails here and the message shows the source of `act`.
    expect(tries, `gave up: ${act}`).toBeLessThan(6)
    const notice = page.getByRole('alertdialog').getByRole('button', { name: '确定' })
    // A notice would cover the page and block the next action. Going back closes a leftover sheet,
    // but only from the second try on, because a sheet that is open before the first try may
    // belong to the caller's flow.
    if (await notice.isVisible()) await notice.tap()
    else if (tries && (await sheet(page).count())) await page.goBack()
    // An error here does not decide anything: the action may have reached the backend before it
    // failed. Only `isDone` tells whether another try is needed.
    await act().catch(() => {})
    await expect
      .poll(isDone, { timeout: 4000 })
      .toBe(true)
      .catch(() => {})
  }
}

/**
 * Requires the front page itself to carry the path, so a page that lies beneath it in the history
 * does not match.
 */
const at = (page: Page, path: string) => front(page).and(page.locator(`[data-path="${path}"]`))

/** Repeats a submit until `isThere`. Confirms "仍要提交" if the app cannot tell whether the last submit arrived. */
async function submitUntil(page: Page, isThere: () => Promise<boolean>, act: () => Promise<unknown>) {
  const submitAnyway = page.getByRole('button', { name: '仍要提交' })
  // `isThere` should ask the backend, since after a lost response the form can look unsent
  // although the data has been saved.
  await retryUntil(page, isThere, async () => {
    await act()
    // The question appears only in some cases, so a button that does not show up within 1.5
    // seconds is normal and ignored.
    await submitAnyway.tap({ timeout: 1500 }).catch(() => {})
  })
}

interface Rows {
  list: Record<string, unknown>[]
}
/**
 * An empty list can arrive as null, because the phones run with the `nulls` knob on. It becomes an
 * empty array here, so callers can read `length` and index 0 without a check.
 */
const rows = async (page: Page, path: string) => (await fetchAsMember<Rows | null>(page, path))?.list ?? []

const uploadWithRetry = (page: Page, slot: string) =>
  retryUntil(page, button(page, `查看${slot}`), () => uploadDocument(page, slot))

/**
 * The pattern is anchored at the row's label, and "松阳县" in the same button proves that the chosen
 * place has been taken over.
 */
const pickPlaceWithRetry = (page: Page, row: string) =>
  retryUntil(page, button(page, new RegExp(`^${row}.*松阳县`)), () => pickPlace(page, new RegExp(`^${row}`)))

/** Chooses an option in a row’s sheet. `shown`: the row’s text afterwards. `confirmed`: the sheet needs "确定". */
const chooseWithRetry = (page: Page, row: string, option: string, { confirmed = false, shown = option } = {}) =>
  retryUntil(page, button(page, new RegExp(`^${row}.*${shown}`)), async () => {
    await choose(page, new RegExp(`^${row}`), option)
    if (confirmed) await tapInDialog(page)
  })

async function applyForShop(page: Page) {
  await tick(page, '我已阅读并同意以上协议内容')
  // The next form only exists once this path is in front, so the fields below must not be filled
  // earlier.
  await retryUntil(page, at(page, `${FORM}companySettled`), () => tap(page, '下一步'))
  await chooseWithRetry(page, '入驻类型', '个人入驻')
  await pickPlaceWithRetry(page, '经营所在地')
  await fill(page, '详细地址', '古市镇水口12号')
  await fill(page, '联系人', '叶春兰')
  await fill(page, '联系人手机号', SELLER)
  await uploadWithRetry(page, '身份证头像面')
  await uploadWithRetry(page, '身份证国徽面')
  await retryUntil(page, at(page, `${FORM}index`), () => tap(page, '下一步'))
  await fill(page, '网店名称', SHOP)
  await chooseWithRetry(page, '网店类型', '普通网店')
  await chooseWithRetry(page, '开店时长', '2年')
  await front(page).getByRole('searchbox').fill('玉米')
  const corn = front(page).getByRole('checkbox', { name: '玉米萝卜' })
  // Waits for the checkbox and not for the search to end, so a lost or slow answer leads to
  // another search.
  await retryUntil(page, corn, () => tap(page, '搜索'))
  await corn.tap()
  await fill(page, '银行开户名', '叶春兰')
  const period = button(page, '15')
  // The button is visible from the start, so visibility would prove nothing here. The pressed
  // state is read instead, and a button that is already pressed is not tapped again.
  await retryUntil(
    page,
    async () => (await period.getAttribute('aria-pressed')) === 'true',
    () => period.tap({ timeout: 2000 }),
  )
  await submitUntil(
    page,
    async () => !!(await fetchAsMember(page, 'shop/v3/seller/seller/mobile/apply/applyDetail')),
    () => tap(page, '提交'),
  )
}

async function publishGoods(page: Page) {
  await retryUntil(page, button(page, '查看图片'), () => addPicture(page, () => tap(page, '添加图片')))
  await fill(page, '商品名称', GOODS)
  await retryUntil(page, button(page, /^商品分类.*玉米萝卜/), async () => {
    await tap(page, /^商品分类/)
    // The levels depend on each other: each tap offers the next, narrower list, so the order from
    // the broad to the narrow category matters.
    for (const level of ['时令蔬菜', '根茎/薯芋', '玉米萝卜']) await tap(sheet(page), level)
    await tapInDialog(page)
  })
  await pickPlaceWithRetry(page, '商品供货地')
  await fill(page, '商品供货地详细地址', '西坑村8号')
  for (const same of await front(page).getByRole('button', { name: '同上' }).all()) await same.tap()
  // Exactly two delete buttons must be on the page. A surplus picture from a repeated upload would
  // give three and leave the condition unmet.
  await retryUntil(
    page,
    async () =>
      (await button(page, '删除图片').count()) > 0 && (await front(page).getByLabel('删除图片').count()) === 2,
    () => addFromAlbum(page, () => tap(page, '上传详情图片')),
  )
  for (const input of await front(page).getByRole('textbox', { name: /时间$/ }).all()) await input.fill('2')
  await fill(page, '运费', '3')
  // This row shows the number of chosen ways and not their names, so the check needs its own text
  // in `shown`.
  await chooseWithRetry(page, '配送方式', '送货上门', { confirmed: true, shown: '1个配送方式' })
  await tap(page, /^商品规格/)
  await tap(page, /添加规格项/)
  await fill(page, '规格名', '净重')
  await fill(page, '规格值', '5斤')
  await tapInDialog(page)
  await front(page).locator('article .grow').tap()
  // Later sums rest on these values: three pieces cost 3 × 12.35 = 37.05, and the stock starts at
  // 50.
  for (const [label, text] of Object.entries({ '价格（元）': '12.35', '库存（件）': '50', '预警值（件）': '5' }))
    await fill(page, label, text)
  await tapInDialog(page)
  await tick(page, '设为默认')
  await tap(page, '确定')
  // The specification pages must be closed first, because "发布" belongs to the form beneath them.
  await expectPath(page, '/seller_goods/index/add')
  await submitUntil(
    page,
    async () => (await rows(page, 'shop/v3/goods/seller/mobile/goods/list?current=1&pageSize=10')).length > 0,
    () => tap(page, '发布'),
  )
}

async function offerCoupon(page: Page) {
  await tap(page, '新建')
  await fill(page, '墟券名称', '新店券')
  await fill(page, '发放总量', '50')
  await pickPeriod(page, '活动时间')
  await pickPeriod(page, '固定使用时间')
  // The coupon takes 3 off from 20 upwards. Three pieces for 37.05 reach that threshold, while one
  // piece for 12.35 would not.
  await fill(page, '使用门槛', '20')
  await fill(page, '墟券内容', '3')
  await submitUntil(
    page,
    async () => (await rows(page, 'shop/v3/promotion/seller/mobile/coupon/list?current=1&pageSize=10')).length > 0,
    () => tap(page, '保存'),
  )
}

async function say(page: Page, text: string) {
  const input = front(page).getByPlaceholder('请输入您要咨询的问题')
  await input.fill(text)
  await input.press('Enter')
}
/**
 * Looks inside the message log only, so text that is still in the input field does not count as
 * sent.
 */
const isSaid = (page: Page, text: string) => front(page).getByRole('log').getByText(text).first()

test('a seller opens a shop, and a buyer orders and returns goods there; lost responses duplicate nothing', async ({
  page,
  enter,
  hook,
  otherPhone,
  baseURL,
}) => {
  // Fifteen minutes, because each lost response costs waiting time and another try.
  test.setTimeout(900_000)
  const asSeller = { mobile: SELLER, side: 'seller' } as const
  const openAsSeller = (path: string) => enter(path, asSeller)
  const failed: string[] = []
  // Called after the phone has opened its first page, so that opening it is not hit by the losses.
  // The fixed delay of 200 replaces the everyday one.
  const simulateBadLine = async (phone: Page, lost: string[]) => {
    await setKnobs(phone.context(), baseURL!, { delay: 200 })
    // Collects the addresses of failed requests from all phones for the last check of the test.
    phone.on('requestfailed', (request) => failed.push(request.url()))
    for (const call of lost) await loseResponse(phone, call)
    // A short limit makes an action that waits for a lost response fail soon, so that `retryUntil`
    // can take over.
    phone.setDefaultTimeout(6_000)
    const again = button(phone, /重试$/)
    // Playwright runs this handler whenever a retry button is in the way of an action. With
    // `noWaitAfter` it does not wait for the button to vanish, which matters when the repeated
    // request fails too.
    await phone.addLocatorHandler(again, () => again.tap({ timeout: 1000 }).catch(() => {}), { noWaitAfter: true })
  }

  await test.step('the seller applies for a shop and pays for it', async () => {
    await enter(`${FORM}readAgreement`, { mobile: SELLER })
    await simulateBadLine(page, LOST.applicant)
    await applyForShop(page)
    // The audit has to come between the application and the payment. It runs on the demo backend,
    // and a refusal fails the test at once.
    await hook('audit')
    const isOpen = async () => !!(await fetchAsMember(page, 'shop/v3/seller/seller/mobile/store/detail'))
    // Each try logs in again and starts from the result page, so it does not matter where the last
    // one got stuck.
    await retryUntil(page, isOpen, async () => {
      await enter(`${FORM}registerResult`, { mobile: SELLER })
      await tap(page, '立即付款')
      await tap(page, '立即支付')
      await tapInOtherApp(page, '支付')
    })
  })

  const goods = () => rows(page, 'shop/v3/goods/seller/mobile/goods/list?current=1&pageSize=10')
  await test.step('the seller publishes goods, a return address and a coupon', async () => {
    // The retries are nested: if one inside `publishGoods` gives up, its error counts as one
    // failed try here, and the form is opened afresh.
    await retryUntil(
      page,
      async () => (await goods()).length > 0,
      async () => {
        await openAsSeller('/seller_goods/goodsList')
        await tap(page, /发布商品/)
        await publishGoods(page)
      },
    )
    await retryUntil(
      page,
      async () =>
        (await rows(page, 'shop/v3/seller/seller/mobile/address/list?type=2&current=1&pageSize=10')).length > 0,
      async () => {
        await openAsSeller('/seller_address/index/add_address?type=2')
        await fill(page, '联系人', '叶春兰')
        await fill(page, '手机号', SELLER)
        await pickPlaceWithRetry(page, '所在地区')
        await fill(page, '详细地址', '古市镇水口12号')
        // A plain tap is enough, since the condition above reads the address list and finds a
        // saved address even if the answer was lost.
        await tap(page, '保存')
      },
    )
    await retryUntil(
      page,
      async () => (await rows(page, 'shop/v3/promotion/seller/mobile/coupon/list?current=1&pageSize=10')).length > 0,
      async () => {
        await openAsSeller('/seller_activity/coupon/list')
        await offerCoupon(page)
      },
    )
  })

  const buyer = await otherPhone('/expackage/balance/balance', { mobile: BUYER })
  await simulateBadLine(buyer, LOST.buyer)
  const balance = async () =>
    (await fetchAsMember<{ balanceAvailable: string }>(buyer, 'v3/member/front/balanceRecharge/getMemberBalance'))
      .balanceAvailable
  await test.step('the buyer recharges the balance', async () => {
    // The start balance of 200 plus 100 must give exactly "300.00". A second recharge would give
    // "400.00", which never matches, so the step would fail.
    await retryUntil(
      buyer,
      async () => (await balance()) === '300.00',
      async () => {
        await buyer.goto('/expackage/balance/balance')
        await tap(buyer, '充值')
        await tap(buyer, '100元')
        await tap(buyer, '确认充值')
        await tapInOtherApp(buyer, '支付')
      },
    )
  })

  await test.step('the buyer finds the goods', async () => {
    await retryUntil(buyer, at(buyer, '/standard/product/detail'), async () => {
      await buyer.goto('/pages/search/search')
      await front(buyer).getByRole('searchbox').fill('糯玉米')
      await buyer.keyboard.press('Enter')
      await front(buyer).getByText(GOODS).first().tap()
    })
  })

  // Must be read while the goods page is in front, because the chat leads away from it and the
  // order step comes back to this address.
  const address = buyer.url()
  await test.step('the buyer and the shop chat about the goods', async () => {
    await retryUntil(buyer, isSaid(buyer, '今天能发货吗'), async () => {
      // On a later try the chat may already be open, and then there is no service button to tap.
      if (!(await front(buyer).getByPlaceholder('请输入您要咨询的问题').isVisible())) await tap(buyer, /客服/)
      await say(buyer, '今天能发货吗')
    })
    // The seller's second phone handles the chat, so `page` stays free for the shop's other work.
    const desk = await otherPhone('/seller_im/list', asSeller)
    await simulateBadLine(desk, LOST.desk)
    await retryUntil(desk, isSaid(desk, '下午就发'), async () => {
      if (!(await front(desk).getByRole('log').count())) await tap(desk, /今天能发货吗/)
      await say(desk, '下午就发')
    })
    // The buyer's page is not reloaded, so the reply has to arrive in the open chat by itself.
    await expect(isSaid(buyer, '下午就发')).toBeVisible()
  })

  const orders = () => rows(buyer, 'v3/business/front/orderInfo/list?current=1&pageSize=10')
  // Looks at the first order in the list. Without an order the state becomes NaN, which equals no
  // number, so the result is false and not an error.
  const isIn = (state: number) => async () => Number((await orders())[0]?.orderState) === state
  await test.step('the buyer orders three pieces with the coupon', async () => {
    await retryUntil(
      buyer,
      async () => (await orders()).length > 0,
      async () => {
        await buyer.goto(address)
        await front(buyer).getByText('领券', { exact: true }).tap()
        const offer = sheet(buyer).locator('article', { hasText: '新店券' }).getByText('立即领取')
        // On a later try the coupon may have been received already and the button be gone. The
        // expected amount below still proves that the discount applies.
        await offer.tap({ timeout: 2000 }).catch(() => {})
        await buyer.goto(address)
        await tap(buyer, '立即购买')
        // The quantity starts at 1, so two taps give three pieces.
        await tap(buyer, '增加')
        await tap(buyer, '增加')
        await tap(buyer, '立即购买')
        // 37.05 for three pieces, minus 3 for the coupon, plus 9 for freight.
        await expect(front(buyer).getByText(/待付金额/)).toContainText('43.05', { timeout: 6000 })
        await tap(buyer, '提交订单')
      },
    )
  })

  // Taken from the backend, because the answer to the submit may have been lost and the page may
  // not know the number.
  const orderSn = String((await orders())[0].orderSn)
  const ofOrder = `/expackage/order/detail?orderSn=${orderSn}`
  await test.step('the buyer pays, the seller sends the order, and the buyer confirms the receipt', async () => {
    await retryUntil(buyer, isIn(20), async () => {
      await buyer.goto(ofOrder)
      await tap(buyer, '立即支付')
      await payFromBalance(buyer)
    })

    await retryUntil(page, isIn(30), async () => {
      await openAsSeller('/seller_order/index?orderState=20')
      await tap(card(page, orderSn), '发货')
      await chooseWithRetry(page, '发货方式', '商户自配', { confirmed: true })
      // The sheet must be gone before the next field is filled, or it would still cover the form.
      await expectNoSheet(page)
      await fill(page, '配送人姓名', '小林')
      await tap(page, '确定')
    })
    await retryUntil(buyer, isIn(40), async () => {
      await buyer.goto(ofOrder)
      await tap(buyer, '确认收货')
      await tapInDialog(buyer)
    })
  })

  interface Case {
    state: number
  }
  const cases = () =>
    rows(
      buyer,
      'v3/business/front/after/sale/list?current=1&pageSize=10&returnType=2&giftOrderType=1',
    ) as Promise<unknown>
  // The list is read again on each call, so the returned function can be polled. An empty list
  // gives undefined and therefore false.
  const caseIs = (state: number) => async () => ((await cases()) as Case[])[0]?.state === state
  await test.step('the buyer returns one piece', async () => {
    await retryUntil(buyer, caseIs(101), async () => {
      await buyer.goto(ofOrder)
      await tap(buyer, '申请售后')
      await tap(buyer, /退货退款/)
      // Starts from the three ordered pieces, so two taps leave one to return.
      await tap(buyer, '减少')
      await tap(buyer, '减少')
      await tap(buyer, /^退货原因/)
      await front(buyer).getByRole('radio', { name: '质量问题' }).tap()
      await tap(buyer, '确定')
      await expectNoSheet(buyer)
      await tap(buyer, '提交')
      await tapInDialog(buyer)
    })
    const openCase = async () => {
      await openAsSeller('/seller_order/index?navCurrent=2')
      await card(page, orderSn).tap()
    }
    await retryUntil(page, caseIs(201), async () => {
      await openCase()
      await tap(page, '同意退款申请,发送退货地址')
      // Picks the return address that the seller saved earlier, "古市镇水口12号".
      await front(page).getByRole('radio', { name: /水口/ }).tap()
      await tap(page, '确认')
    })
    // The sending is done by the demo backend, between the seller's consent (201) and the
    // confirmed receipt (203).
    await hook('after-sale', { step: 'send' })
    await retryUntil(page, caseIs(203), async () => {
      await openCase()
      await tap(page, '已收到货,同意退款')
      await tap(page, '确认')
    })
    await hook('after-sale', { step: 'refund' })
  })

  await test.step('the balance, the bill and the stock are right', async () => {
    // 12.35 for one piece, minus a third of the coupon.
    const refund = 11.35
    // 200 + 100 − 43.05 + 11.35 = 268.30. The freight of 9 is not refunded, and `toFixed` removes
    // floating-point remainders before the texts are compared.
    expect(await balance()).toBe((START + 100 - 43.05 + refund).toFixed(2))
    const log = await rows(buyer, 'v3/member/front/balanceLog/list?current=1&pageSize=50&state=0')
    // State 1 marks money coming in, and other states count as money going out. The list runs from
    // newest to oldest, and a fourth entry would reveal a repeated payment.
    const changes = log.map(({ state, changeValue }) => (Number(state) === 1 ? 1 : -1) * Number(changeValue))
    expect(changes).toEqual([refund, -43.05, 100])
    expect(await rows(page, 'shop/v3/system/seller/mobile/bill/list?current=1&pageSize=10')).toMatchObject([
      { orderAmount: '43.05', refundAmount: refund.toFixed(2), stateValue: '待结算' },
    ])
    // 50 − 3 sold + 1 returned = 48. The array must also match in length, so goods published twice
    // would fail.
    expect(await goods()).toMatchObject([{ goodsName: GOODS, goodsStock: 48 }])
  })

  // Drops the star and searches the failed addresses for the rest, so a query string after the
  // path does no harm. An entry that is left over means its loss was never put to the test.
  const unmet = Object.values(LOST)
    .flat()
    .filter((call) => !failed.some((url) => url.includes(call.replace('*', ''))))
  expect(unmet, 'these responses should have been lost, but were never requested').toEqual([])
})
