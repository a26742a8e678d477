/*
 * Takes posts through their life as users see it: publishing, approval, watching, comments,
 * editing, taking down, and an upload that breaks off. `page` is the author's phone, while
 * `otherPhone` opens further ones for a seller or another member. The steps of a test build on
 * what earlier ones left behind, so their order matters. `hook` triggers what no tap here can,
 * such as the platform's approval or a failing storage part. The last two tests replace browser
 * features before the app loads, to observe sound and screen locks.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import type { Locator } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { addPicture, answerDialog, button, compose, addFromAlbum, loseResponse } from './support/hand'

/**
 * Must be playable, longer than the 0.3 seconds that `expectPlaying` waits for, and smaller than 9
 * MiB, because the upload test fills it up to that size.
 */
const CLIP = 'demo/clips/orchard.mp4'
const PICTURE = 'public/icons/192.png'

/**
 * Reads the position because `paused` is also false while a video still waits for data. It shows
 * progress only for a video that starts near zero.
 */
const expectPlaying = (video: Locator) =>
  expect.poll(() => video.evaluate((one: HTMLVideoElement) => one.currentTime)).toBeGreaterThan(0.3)

test('a member publishes a video, shop and platform approve it, and another member watches and comments', async ({
  page,
  enter,
  otherPhone,
  hook,
}) => {
  // Triples the time limit, as this one test works through three phones.
  test.slow()
  const on = front(page)
  await test.step('the member publishes a video', async () => {
    await enter('/extra/svideo/myVideo')
    await button(page, /发布$/).click()
    await button(page, /短视频$/).click()
    await on.getByLabel('标题').fill('果园头一筐')
    await on.getByLabel('视频简介').fill('今早刚摘的')
    await addPicture(page, () => on.getByText('上传短视频(必填)').click(), CLIP)
    await expect(button(page, '播放视频')).toBeVisible()
    await addFromAlbum(page, () => on.getByText('选封面(必填)').tap())
    await expect(button(page, '查看封面')).toBeVisible()
    await button(page, /^添加标签/).click()
    await button(page, '确定').click()
    await button(page, /^网店选择/).click()
    await on.getByRole('radio').click()
    await button(page, '确定').click()
    await button(page, /^商品选择/).click()
    await on.getByRole('checkbox').first().click()
    await button(page, '确认').click()
    // The reload clears the page's memory. The count 1/5, from the one checkbox ticked above,
    // returns only if the unfinished form was stored.
    await page.reload()
    await expect(on.getByText('已选商品：1/5')).toBeVisible()
    await button(page, '发布').click()
    await expect(on.locator('.own-work', { hasText: '果园头一筐' })).toContainText('审核中')
  })

  await test.step('the shop and the platform approve the video', async () => {
    const shop = await otherPhone('/seller_content/index', { mobile: '13900000102', side: 'seller' })
    await front(shop).getByRole('tab', { name: '作品管理' }).click()
    await front(shop).getByText('果园头一筐').click()
    await button(shop, '待审核').click()
    await button(shop, '审核通过').click()
    // Approval has two stages: the shop's only moves the video on to the platform, whose part the
    // hook below plays.
    await expect(front(shop).getByText('待平台审核')).toBeVisible()
    await shop.close()
    await hook('work-audit')
  })

  const viewer = await otherPhone('/extra/svideo/svideoList', { mobile: '13800138002' })
  await front(viewer).getByText('果园头一筐').click()
  // Playwright looks this up anew at each use, so `cell` means the first video here and the next
  // one after the swipe. Exactly one work may be without `inert`.
  const cell = front(viewer).locator('.work:not([inert])')
  await test.step('another member watches the video, skips ahead and adds its goods to the cart', async () => {
    await expectPlaying(cell.locator('video'))
    // A running video would move on from the place where the tap puts it.
    await cell.locator('video').evaluate((video: HTMLVideoElement) => video.pause())
    const progress = cell.getByLabel('播放进度')
    await progress.tap({ position: { x: (await progress.boundingBox())!.width * 0.8, y: 1 } })
    const played = () => cell.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime / video.duration)
    // One digit of precision allows a difference below 0.05, so 0.76 passes and 0.86 does not.
    await expect.poll(played).toBeCloseTo(0.8, 1)
    await cell.getByLabel('加入购物车').click()
    await expect(viewer.getByText(/购物车成功/)).toBeVisible()
  })

  await cell.getByLabel('评论').click()
  const words = viewer.getByPlaceholder('赶快发表你的评论吧~')
  await test.step('unfinished pinyin input is sent with the comment', async () => {
    // Only the last character is still being composed when Enter is pressed. The author later
    // looks for the whole comment, 看着真甜, which is missing if that character was lost.
    await words.fill('看着真')
    await compose(viewer, '甜')
    await viewer.keyboard.press('Enter')
    await expect(viewer.getByText('共有1条评论')).toBeVisible()
    await expect(words).toHaveValue('')
    await button(viewer, '关闭').click()
  })

  await test.step('after a swipe only the next video plays', async () => {
    await front(viewer)
      .locator('.pager')
      .evaluate((pager) => pager.scrollBy(0, pager.clientHeight))
    await expect(cell).toHaveAttribute('data-place', '1')
    await expectPlaying(cell.locator('video'))
    // This is read once, without retries, so it has to follow the wait above. It also fixes the
    // number of videos in the page at three, with the current one in the middle.
    const playing = viewer.locator('video').evaluateAll((all: HTMLVideoElement[]) => all.map(({ paused }) => !paused))
    expect(await playing).toEqual([false, true, false])
  })

  await test.step('a like counts although its response is lost', async () => {
    const heart = cell.getByLabel(/^点赞/)
    // Has to be in place before the tap, or the response could still arrive.
    await loseResponse(viewer, '*video/clickPraise*')
    await heart.tap()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
  })

  await test.step('the comment field stays open above the keyboard', async () => {
    await cell.getByLabel(/^评论/).tap()
    await words.fill('下次赶集见')
    const { width, height } = viewer.viewportSize()!
    // The screen shrinks, as when the keyboard opens.
    await viewer.setViewportSize({ width, height: height - 300 })
    // The field is visible at once, so without this pause the check would pass before a late
    // reaction to the new size could close it.
    await viewer.waitForTimeout(500)
    await expect(words).toBeVisible()
    await viewer.setViewportSize({ width, height })
  })

  await test.step('the author replies to the comment', async () => {
    await button(page, '评论列表').click()
    await on.getByText('看着真甜').click()
    await on.getByPlaceholder('赶快发表你的评论吧~').fill('给你留5')
    await compose(page, 'kg')
    // Listening starts before the click, so that the request is not missed. Its body must join the
    // finished 给你留5 and the composed kg into 5kg.
    const reply = page.waitForRequest('**/comment/reply')
    await button(page, '发送').click()
    expect((await reply).postData()).toContain('5kg')
    await expect(page.getByText('回复成功')).toBeVisible()
  })
})

test('a member edits a refused post, and sees why a seller took down another', async ({ page, enter, otherPhone }) => {
  const on = front(page)
  // Only the first request fails, so the retry button below gets the real post.
  await page.route('**/front/video/detail*', (route) => route.abort(), { times: 1 })
  await enter('/extra/graphic/graphicDetail?video_id=903')
  await page.getByRole('button', { name: '重新编辑' }).click()
  // The post has not loaded. Publishing the empty form would overwrite it.
  await expect(button(page, '发布')).toBeHidden()
  await button(page, '重试').tap()
  await expect(on.getByText('3/9(必填)')).toBeVisible()
  // The same file twice counts as two pictures, and the post's own three stay: 3 + 2 = 5.
  await addFromAlbum(page, () => button(page, '添加图片').tap(), [PICTURE, PICTURE])
  await expect(on.getByText('5/9(必填)')).toBeVisible()
  await on.getByLabel('标题').fill('换了封面')
  await button(page, '发布').click()
  await expect(on.locator('.own-work', { hasText: '换了封面' })).toContainText('审核中')

  const shop = await otherPhone('/seller_content/index', { mobile: '13900000102', side: 'seller' })
  await front(shop).getByRole('tab', { name: '作品管理' }).click()
  await button(shop, '更多').click()
  await shop.getByRole('button', { name: '下架', exact: true }).click()
  // `disabled: false` passes over works of this title that cannot be ticked. The click needs
  // exactly one match.
  await front(shop)
    .getByRole('checkbox', { name: /^再拍一回/, disabled: false })
    .click()
  await button(shop, '下架').click()
  await shop.getByPlaceholder('请填写下架理由').fill('价格写错了')
  await button(shop, '确定').click()
  await expect(shop.getByText('是否确定下架?')).toBeVisible()
  await shop.getByRole('button', { name: '确定' }).last().click()
  await expect(shop.getByText('下架成功')).toBeVisible()
  await page.reload()
  // Waits for the tenth work, as the index counts from 0. Right after the reload the list may
  // still be empty, and the next line would then scroll nowhere.
  await on.locator('.own-work').nth(9).scrollIntoViewIfNeeded()
  await on.locator('.page-scroll').evaluate((box) => box.scrollTo(0, box.scrollHeight))
  await expect(on.getByText('禁止理由:价格写错了')).toBeVisible()
})

test('a guest finds a post and puts its goods into the cart', async ({ page, enter }) => {
  await enter('/extra/svideo/svideoSearch', { mobile: 'guest' })
  await front(page).getByRole('searchbox').fill('腊肉')
  await page.keyboard.press('Enter')
  await front(page).getByText('柴火腊肉熏足四十天，切开是透亮的', { exact: true }).click()
  await front(page).locator('.author').first().tap()
  await expect(front(page).getByText('查看绑定网店')).toBeVisible()
  await button(page, '返回').tap()
  await button(page, /文中商品/).click()
  await front(page).getByRole('button', { name: '加入购物车' }).first().click()
  await expect(page.getByText('加入购物车成功！')).toBeVisible()
  // Loads the app anew, so the goods must come from a stored cart and not from the memory of the
  // previous page.
  await page.goto('/pages/cart/cart_live?source=live')
  await expect(front(page).getByText(/腊肉/).first()).toBeVisible()
})

test('a member’s interrupted video upload continues after a reload, sends only the missing parts, and plays', async ({
  page,
  enter,
  hook,
}, info) => {
  // Enlarges the clip to 9 MiB with an MP4 box of the type "free", which players skip.
  const clip = readFileSync(CLIP)
  // The total size decides the number of parts. The check at the end expects five, so change both
  // together.
  const filling = Buffer.alloc(9 * 2 ** 20 - clip.length)
  // A box begins with its length as four big-endian bytes, which include this header, followed by
  // its four-letter type. The rest stays zero.
  filling.writeUInt32BE(filling.length)
  filling.write('free', 4)
  const file = info.outputPath('赶集.mp4')
  writeFileSync(file, Buffer.concat([clip, filling]))

  const frame = front(page).frameLocator('iframe')
  await enter('/up_oss/up_demo')
  // Part 5 keeps failing until the upload gives up, while finished parts stay in the checkpoint.
  // The call with `times: 0` below ends this.
  await hook('oss-fail', { what: '5', times: 99 })
  await button(page, '选择并上传视频').click()
  await frame.locator('input').setInputFiles(file)
  await frame.getByRole('button', { name: '开始上传' }).click()
  await expect(frame.getByRole('progressbar')).toBeVisible()
  await page.goBack()
  await answerDialog(page, '确定要退出上传？', '否')
  // The button appears only after the upload has given up, which can take longer than the default
  // wait.
  await expect(frame.getByRole('button', { name: '重新上传' })).toBeVisible({ timeout: 60_000 })

  await page.reload()
  // After a failure, most browsers never load the same script again. Fetching its file still works.
  await page.route(/aliyun-oss-sdk/, (route) =>
    route.request().resourceType() === 'script' ? route.abort() : route.continue(),
  )
  // A reloaded page has lost its access to the file, so the member chooses it again.
  await frame.locator('input').setInputFiles(file)
  await hook('oss-fail', { what: '5', times: 0 })
  const stored = await page.evaluate(() => localStorage.getItem('uploadCheckpoint')!)
  // The checkpoint outlives the page in localStorage, so the credentials for the storage must not
  // be in it.
  expect(stored).not.toMatch(/STS|Token|Secret/)
  const done = JSON.parse(stored).doneParts.map(({ number }: { number: number }) => number)
  const parts: number[] = []
  // Registered just before the upload continues, so `parts` holds only what is sent from then on.
  // A PUT without a part number would add 0 and fail the comparison below.
  page.on(
    'request',
    (request) =>
      request.method() === 'PUT' && parts.push(Number(new URL(request.url()).searchParams.get('partNumber'))),
  )
  await frame.getByRole('button', { name: '继续上传' }).click()

  await expect(front(page).getByText('赶集.mp4')).toBeVisible()
  // Parts 1 to 4 done and 5 sent now gives the expected list. Sending 4 again would give 1, 2, 3,
  // 4, 4, 5 and fail.
  expect([...done, ...parts].sort()).toEqual([1, 2, 3, 4, 5])
  await button(page, '播放').click()
  await expectPlaying(front(page).locator('video'))
})

test('if sound needs a tap, a member’s short video plays silently until then, and all others with sound', async ({
  page,
  enter,
}) => {
  // Imitates iPhones, which allow sound only for a <video> that was unmuted during a tap.
  await page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype
    const { get, set } = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'muted')!
    // Permission belongs to the single element, not to the page, and muting it again does not take
    // it away.
    const allowed = new WeakSet<HTMLMediaElement>()
    Object.defineProperty(HTMLMediaElement.prototype, 'muted', {
      get,
      set(this: HTMLMediaElement, isMuted: boolean) {
        // `window.event` is set only while a handler runs. Unmuting later, for example after an
        // `await`, earns no permission.
        if (!isMuted && window.event?.type === 'click') allowed.add(this)
        set!.call(this, isMuted)
      },
    })
    HTMLMediaElement.prototype.play = function (this: HTMLMediaElement) {
      if (this.muted || allowed.has(this)) return play.call(this)
      return Promise.reject(new DOMException('no tap', 'NotAllowedError'))
    }
  })
  await enter('/extra/svideo/svideoPlay?video_id=803&curLabelId=1')
  const work = front(page).locator('.work:not([inert])')
  const video = work.locator('video')
  const swipeTo = async (place: number) => {
    await front(page).locator(`.cell[data-place="${place}"]`).scrollIntoViewIfNeeded()
    await expect(work).toHaveAttribute('data-place', `${place}`)
    await expectPlaying(video)
  }
  await expectPlaying(video)
  await swipeTo(1)
  await button(page, '打开声音').tap()
  expect(await video.evaluate((one: HTMLVideoElement) => [one.muted, one.paused])).toEqual([false, false])

  // Covers the video that first played silently, the one with the tap, and two not yet visited. An
  // element that was not itself unmuted during the tap would be refused here.
  for (const place of [0, 1, 2, 3]) {
    await swipeTo(place)
    expect(await video.evaluate((one: HTMLVideoElement) => one.muted)).toBe(false)
  }
})

test('the screen stays on while a member or seller uploads a video', async ({ page, enter }) => {
  // The test browser cannot keep a screen on, so this counts the requests for it.
  await page.addInitScript(() => {
    let locks = 0
    const release = async () => void locks--
    const wakeLock = { request: async () => ({ release, held: ++locks }) }
    // `navigator.wakeLock` has only a getter, so a plain assignment would not replace it.
    Object.defineProperty(navigator, 'wakeLock', { value: wakeLock })
    Object.assign(window, { locks: () => locks })
  })
  const locks = () => page.evaluate('locks()')
  const frame = front(page).frameLocator('iframe')
  const clip = () => frame.locator('input').setInputFiles(CLIP)
  const uploads = {
    '/extra/svideo/svideoRelease': () => addPicture(page, () => front(page).getByText('上传短视频(必填)').tap(), CLIP),
    '/seller_ad/add': () => addPicture(page, () => button(page, '添加视频').tap(), CLIP),
    '/up_oss/webview_oss': () => clip().then(() => frame.getByRole('button', { name: '开始上传' }).tap()),
  }
  for (const [path, send] of Object.entries(uploads)) {
    let arrive = () => {}
    // Holds the upload's request back until the lock has been counted. Otherwise a quick upload
    // could release it before the check sees 1.
    const arrival = new Promise<void>((resolve) => (arrive = resolve))
    // Each round adds a route, and the newest runs first. `fallback` passes the request to the
    // older ones, whose promises are already resolved.
    await page.route(/common\/(upload|getSecurityToken)/, (route) => arrival.then(() => route.fallback()))
    await enter(path, path.startsWith('/seller') ? { side: 'seller' } : {})
    const arrives = page.waitForRequest(/common\/(upload|getSecurityToken)/)
    await send()
    await arrives
    await expect.poll(locks, path).toBe(1)
    arrive()
    await expect.poll(locks, path).toBe(0)
  }
})
