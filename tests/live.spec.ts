import type { Page } from '@playwright/test'
import { expect, front, test, withCamera } from './fixtures'
import { answerDialog, button, fill, addFromAlbum, expectPath } from './support/hand'

test.use(withCamera())

const VIEWER = { mobile: '13800138002' }

const lines = (page: Page) => front(page).locator('[role=log] p')

async function say(page: Page, text: string) {
  await front(page).getByLabel('聊天').fill(text)
  await page.keyboard.press('Enter')
}

async function expectMoving(page: Page) {
  const time = () =>
    front(page)
      .locator('video')
      .evaluate((video: HTMLVideoElement) => video.currentTime)
  await expect(front(page).locator('.stream > .picture')).toBeHidden({ timeout: 40_000 })
  if (await button(page, '播放').isVisible()) await button(page, '播放').click()
  const before = await time()
  await expect.poll(time).toBeGreaterThan(before + 0.5)
}

/** How much greener than red or blue the video’s corner is. The fake camera is plain green there. */
const greenness = (page: Page) =>
  front(page)
    .locator('video')
    .evaluate((video: HTMLVideoElement) => {
      const brush = new OffscreenCanvas(8, 8).getContext('2d')!
      brush.drawImage(video, 0, 0, 8, 8)
      const [red, green, blue] = brush.getImageData(0, 7, 1, 1).data
      return green - Math.max(red, blue)
    })

async function expectCamera(page: Page) {
  await expectMoving(page)
  await expect.poll(() => greenness(page)).toBeGreaterThan(80)
}

test('an anchor (主播) goes live, a viewer watches and chats, and the replay shows the camera’s picture', async ({
  page,
  enter,
  otherPhone,
  hook,
}) => {
  test.slow()
  await page.addInitScript(() => {
    const ask = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
    const tracks: MediaStreamTrack[] = []
    Object.assign(window, { trackStates: () => tracks.map(({ readyState }) => readyState) })
    navigator.mediaDevices.getUserMedia = async (wanted) => {
      const stream = await ask(wanted)
      tracks.push(...stream.getTracks())
      return stream
    }
  })
  const liveId = await test.step('the anchor goes live', async () => {
    await enter('/extra/svideo/liveReleaseLive?storeId=113')
    await fill(page, '标题', '小院开播')
    await expect(button(page, '开始直播')).toBeDisabled()
    await addFromAlbum(page, () => front(page).getByText('选封面(必填)').tap())
    await button(page, /^添加标签/).click()
    await button(page, '确定').click()
    await button(page, /^商品选择/).click()
    await front(page).locator('.goods-line').first().click()
    await button(page, '确认').click()
    await expect(front(page).getByText('已选商品：1/20')).toBeVisible()
    await button(page, '开始直播').dblclick()
    await expect(button(page, '结束直播')).toBeVisible()
    const liveId = new URL(page.url()).searchParams.get('live_id')
    return liveId
  })

  const viewer = await otherPhone('/extra/live/liveList', VIEWER)
  await test.step('the viewer watches, and both chat', async () => {
    await front(viewer).getByText('小院开播').click()
    await expectCamera(viewer)
    await say(viewer, '<b>来了</b>')
    await button(viewer, '点赞').click()
    await expect(lines(page)).toHaveText(['小红在路上<b>来了</b>'])
    await expect(front(page).locator('header small')).toHaveText('1人气1观看')
    await say(page, '欢迎')
    await expect(lines(viewer)).toHaveText(['小红在路上<b>来了</b>', '陈秋月欢迎'])
  })

  await test.step('the viewer sees a change of the beauty filter', async () => {
    const whitened = await greenness(viewer)
    await button(page, '美白/美颜').click()
    await front(page)
      .locator('.van-slider')
      .first()
      .click({ position: { x: 2, y: 1 } })
    await button(page, '关闭').click()
    await expect.poll(() => greenness(viewer), { timeout: 30_000 }).toBeLessThan(whitened - 4)
  })

  await test.step('the anchor saves a poster', async () => {
    await button(page, '分享').click()
    await button(page, '生成海报').click()
    await Promise.all([page.waitForEvent('download'), button(page, '下载海报').click()])
  })

  await test.step('ending the live stream turns the camera off', async () => {
    await button(page, '结束直播').click()
    await page.getByRole('button', { name: '确定' }).click()
    await expect(front(viewer).getByText('人气1 观看1')).toBeVisible()
    await expectPath(page, '/pages/index/index')
    expect(await page.evaluate('trackStates()')).toEqual(['ended', 'ended'])
  })

  await test.step('the replay shows the camera’s picture', async () => {
    await hook('live-replay', { liveId })
    await viewer.reload()
    await expect(button(viewer, '点赞')).toBeVisible()
    await expectCamera(viewer)
  })
})

test('after a lost connection a viewer can chat again, buys, and returns to the running live room', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/extra/live/livePlay?live_id=702')
  await expectMoving(page)
  await say(page, '带鱼新鲜吗')
  await expect(lines(page)).toHaveText([/^公告 /, /带鱼新鲜吗$/])
  const reconnection = page.waitForEvent('websocket')
  await hook('live-cut', { liveId: 702 })
  await reconnection
  await say(page, '来两斤')
  await expect(lines(page)).toHaveText([/^公告 /, /带鱼新鲜吗$/, /来两斤$/])

  await button(page, '商品').click()
  await button(page, '立即购买').click()
  await expect(button(page, '增加')).toBeVisible()
  await hook('live-say', { liveId: 702, text: '最后十份', times: 60 })
  await button(page, '立即购买').click()
  await button(page, '提交订单').click()
  await front(page).getByText('余额支付').click()
  await button(page, '立即支付').click()
  await fill(page, '支付密码', '246810')
  await button(page, '确认支付').click()
  await expect(front(page).getByText('交易成功')).toBeVisible()
  // Closes coupons and other offers. They cover the page, one on top of another.
  const coupons = front(page).locator('.van-popup:visible', { hasText: '领取墟劵' }).getByLabel('关闭')
  for (const offer of [coupons, button(page, '跳过')])
    await page.addLocatorHandler(
      offer,
      async () => {
        await offer.click({ timeout: 1000 }).catch(() => {})
        // A second click would go through the closing offer to the goods below it.
        await offer.waitFor({ state: 'hidden', timeout: 3000 }).catch(() => {})
      },
      { noWaitAfter: true },
    )
  await button(page, '返回').click()

  await button(page, '关闭').click()
  await expect(lines(page).last()).toHaveText('最后十份')
  await expect(lines(page).last()).toBeInViewport()
  await expect(button(page, '播放')).toBeHidden()
  await expectMoving(page)
  expect(await hook('live-orders', { liveId: 702 })).toMatchObject([{ orderState: 20 }])
})

test('an anchor (主播) is asked to allow the camera, and can go live after allowing it', async ({
  page,
  context,
  enter,
}) => {
  await context.clearPermissions()
  await context.grantPermissions([])
  await enter('/extra/live/livePush?live_id=704')
  await expect(page.getByText('请允许使用摄像头和麦克风后再开始直播')).toBeVisible()
  await context.grantPermissions(['camera', 'microphone'])
  await button(page, '开始直播').click()
  await expect(front(page).locator('header small')).toContainText('1208观看')
  await expect(button(page, '结束直播')).toBeVisible()
  await page.goBack()
  await answerDialog(page, '返回上级页面将关闭', '取消')
  await expect(button(page, '结束直播')).toBeVisible()
})
