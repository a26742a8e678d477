/*
 * Tests the chat between buyers and shops, often with both sides open on two phones, so that a
 * message sent on one must appear on the other. Several tests disturb the connection at a chosen
 * moment (offline, a dropped frame, a held upload) and then count rows, because a message may be
 * neither lost nor doubled. The remaining ones cover typing with an on-screen keyboard and
 * confirming an address that belongs to an order.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { addPicture, button, compose, fill, expectToast, expectPath, tap } from './support/hand'

const row = (page: Page, text: string) => front(page).getByRole('log').locator('article').filter({ hasText: text })

/**
 * Returns once the field is empty, which shows that the app has taken the message. A second call
 * then can't overwrite the first text.
 */
async function say(page: Page, text: string) {
  const input = front(page).getByPlaceholder('请输入您要咨询的问题')
  await input.fill(text)
  await input.press('Enter')
  await expect(input).toHaveValue('')
}

test('a buyer asks a shop about goods; after a lost connection each message appears exactly once', async ({
  page,
  enter,
  otherPhone,
  hook,
}) => {
  await enter('/standard/product/list?keyword=西兰花')
  await front(page).getByText('农家肥种植').tap()
  await front(page).getByRole('button', { name: '联系客服' }).tap()
  await expect(row(page, '欢迎光临')).toHaveCount(1)
  await tap(page, '发送链接')
  await expect(row(page, '未读')).toContainText('西兰花')

  const shop = await otherPhone('/seller_im/list', { mobile: '13900000103', side: 'seller' })
  await front(shop)
    .getByRole('button', { name: /陈秋月.*\[商品\] 1/ })
    .tap()
  await expect(row(shop, '西兰花')).toHaveCount(1)
  // The mark changes because the shop has opened the conversation, without any action by the
  // buyer.
  await expect(row(page, '已读')).toContainText('西兰花')

  // Combines two cases: the tag must appear as plain text, while the code in brackets must turn
  // into a picture.
  await say(shop, '今早刚割的<b>[微笑]')
  await expect(row(page, '今早刚割的<b>').locator('img[alt=img]')).toBeVisible()
  await expect(row(shop, '今早刚割的')).toContainText('已读')

  // The shop's message is stored while the buyer is cut off, and the buyer's two messages wait on
  // the phone. After the reconnection it must therefore come before them on both phones.
  await page.context().setOffline(true)
  await hook('chat-cut')
  await hook('chat-say', { as: 'shop', memberId: 1001, storeId: 103, text: '还剩十斤' })
  await say(page, '要两斤')
  await say(page, '明天送到')
  await page.context().setOffline(false)
  for (const phone of [page, shop]) {
    await expect(row(phone, '明天送到')).toHaveCount(1, { timeout: 20_000 })
    // A list of expected texts also fixes the number and order of the bubbles, so a message
    // delivered twice fails here.
    await expect(front(phone).locator('.bubble')).toHaveText([
      /欢迎光临/,
      /今早刚割的/,
      '还剩十斤',
      '要两斤',
      '明天送到',
    ])
  }
  await expect(row(page, '未读')).toHaveCount(0)
})

test('a buyer sees a message that arrives while the chat connects, and a shop’s quick reply with its "<"', async ({
  page,
  enter,
  otherPhone,
  hook,
}) => {
  // Starts waiting before the page opens, since the response could otherwise pass unnoticed.
  const history = page.waitForResponse('**/chat/msgLog')
  // Holds this request until the history has been answered, then has the shop send a message. The
  // message is thus too late for that history and arrives before the chat has finished connecting.
  await page.route('**/member/getInfo', async (route) => {
    await history
    await hook('chat-say', { as: 'shop', memberId: 1001, storeId: 105, text: '刚才说的' })
    await route.continue()
  })
  await enter('/standard/chat/detail?vid=105&sellerStoreId=105&receiveRole=vendor&fromlist=1')
  await expect(row(page, '刚才说的')).toHaveCount(1)

  const shop = await otherPhone('/seller_im/reply/add', { mobile: '13900000105', side: 'seller' })
  await fill(shop, '快捷回复语', '尺码<M的请联系客服')
  await tap(shop, '保存')
  await shop.goto('/seller_im/chatDetail?memberId=1001')
  await tap(shop, '快捷回复')
  await tap(shop, /^尺码/)
  await expect(row(page, '尺码<M的请联系客服')).toHaveCount(1)
})

test('while a buyer types in the chat, the title bar stays visible, and unfinished pinyin input is sent whole', async ({
  page,
  enter,
}) => {
  await enter('/standard/chat/detail?vid=105&sellerStoreId=105&receiveRole=vendor&fromlist=1')
  const input = front(page).getByPlaceholder('请输入您要咨询的问题')
  await input.tap()
  await page.evaluate(() => {
    // The keyboard covers the lower part of the page, and the browser has scrolled the field above the keyboard.
    Object.defineProperties(visualViewport, { height: { value: 500 }, offsetTop: { value: 260 } })
    // Replacing the properties triggers no event, so the app has to be told of the change.
    visualViewport!.dispatchEvent(new Event('resize'))
  })
  // The visible area now starts 260 pixels down, so the back button must sit exactly there.
  await expect.poll(async () => (await button(page, '返回').boundingBox())!.y).toBe(260)

  // The first part is finished text and the second is still being composed. Sending must include
  // both, and the field must keep the focus so that the keyboard stays open.
  await page.keyboard.insertText('要5')
  await compose(page, 'kg')
  await tap(page, '发送')
  await expect(row(page, '要5kg')).toHaveCount(1)
  await expect(input).toHaveValue('')
  await expect(input).toBeFocused()
  // Pinyin keyboards put this narrow space between syllables while composing. A pattern is
  // compared without tidying up whitespace, so a space left in the message would fail the check.
  await compose(page, 'ni\u2006hao')
  await page.keyboard.press('Enter')
  await expect(front(page).locator('.bubble').last()).toHaveText(/^nihao$/)
})

test('a buyer whose message never reached the server can tap it to send it again', async ({ page, enter }) => {
  let dropped = 0
  await page.routeWebSocket('**/socket.io/**', (line) => {
    const server = line.connectToServer()
    // Drops the first frame that contains the text: `dropped` is 0 then and 1 afterwards, so the
    // repeated message gets through. Frames from the server are forwarded without a handler.
    line.onMessage((sent) => (String(sent).includes('要两斤') && !dropped++ ? undefined : server.send(sent)))
  })
  await enter('/standard/chat/detail?vid=105&sellerStoreId=105&receiveRole=vendor&fromlist=1')
  await say(page, '要两斤')
  await tap(page, /要两斤.*没有送达/)
  await expect(row(page, '要两斤')).toHaveCount(1)
  await expect(button(page, /没有送达/)).toHaveCount(0)
})

test('a buyer who left the chat during a picture upload can send the picture again', async ({ page, enter }) => {
  const openChat = () =>
    front(page)
      .getByRole('button', { name: /稻香源粮油坊/ })
      .tap()
  await enter('/pages/chat/list')
  await openChat()
  await tap(page, '更多')
  let goOn = () => {}
  // The promise runs its function at once, so `goOn` is already the real resolver when the route
  // is set up.
  const left = new Promise<void>((resolve) => (goOn = resolve))
  await page.route('**/oss/common/upload*', (route) => left.then(() => route.continue()))
  const upload = page.waitForRequest('**/oss/common/upload*')
  await addPicture(page, () => tap(page, '相册'))
  // Makes sure that the upload is under way before the buyer leaves. It is released only after the
  // list is showing, so its result arrives when the chat is closed.
  await upload
  await page.goBack()
  await expectPath(page, '/pages/chat/list')
  goOn()
  await expectToast(page, '消息未发送')
  await openChat()
  // The picture was kept as undelivered, and tapping it sends it without choosing it again.
  await tap(page, /图片.*没有送达/)
  await expect(button(page, /没有送达/)).toHaveCount(0)
  await expect(row(page, '未读').locator('img').last()).toBeVisible()
})

test('a buyer changes and confirms the delivery address in the chat, and the shop sees it', async ({
  page,
  enter,
  otherPhone,
}) => {
  await enter('/pages/chat/list')
  const shop = await otherPhone('/seller_im/chatDetail?memberId=1001', { mobile: '13900000105', side: 'seller' })
  await expect(row(shop, '请核对')).toContainText('待确认')

  await front(page)
    .getByRole('button', { name: /稻香源粮油坊.*\[地址消息\]/ })
    .tap()
  await tap(page, '更多')
  await tap(page, '修改地址')
  await front(page).getByText('陈大山').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(row(shop, '陈大山')).toContainText('待确认')

  // The older address message still has its button, but confirming it is refused, because a newer
  // one has replaced it.
  await row(page, '请核对').first().getByRole('button', { name: '确认' }).tap()
  await expectToast(page, '请以最新的一条为准')
  await row(page, '陈大山').getByRole('button', { name: '确认' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(row(shop, '已确认订单信息!')).toContainText(/陈大山.*已确认/)
  // Once confirmed, the address can no longer be changed from the chat.
  await expect(button(page, '修改地址')).toHaveCount(0)

  await tap(page, '更多')
  await front(page).getByRole('button', { name: '订单' }).tap()
  await front(page).locator('.popup').getByText('五常稻花香新米').tap()
  await row(page, '订单号').getByText('订单号').tap()
  await expectPath(page, '/expackage/order/detail')
  // The order itself must carry the new recipient, not just the messages in the chat.
  await expect(front(page).getByText('陈大山')).toBeVisible()
})
