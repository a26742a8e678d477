/*
 * Plays both sides of shop promotions: a seller creates them on `page`, hooks stand in for the
 * audit and other participants, and a buyer takes part on a second phone. The ids returned by the
 * audit hook link the seller's submission to the later hooks. Further tests cover a goods packet
 * whose specifications load late and the countdown before a fair. Most steps rely on what earlier
 * ones left behind, so their order matters.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  addPicture,
  button,
  card,
  confirm,
  expectNoSheet,
  loseResponse,
  openTab,
  pickPeriod,
  expectText,
  expectToast,
  tap,
} from './support/hand'

const seller = { side: 'seller' } as const
const buyer = { mobile: '13700003304' }

/**
 * Adds one picture and one video to the open form. Two delete buttons mean that both are in place,
 * and the wait allows 20 seconds for that, so callers can go on to submit the form.
 */
async function addMedia(page: Page) {
  await addPicture(page, () => tap(page, '添加图片'))
  await addPicture(page, () => tap(page, '添加视频'), 'demo/clips/field.mp4')
  await expect(front(page).getByRole('button', { name: /^删除/ })).toHaveCount(2, { timeout: 20_000 })
}

/**
 * The match must be exact, because "请输入" is also the beginning of the other placeholders and would
 * otherwise find several fields.
 */
const write = (page: Page, placeholder: string, text: string) =>
  front(page).getByPlaceholder(placeholder, { exact: true }).fill(text)
const newest = (page: Page) => front(page).getByRole('article').first()

test('a seller’s cash packet (探店红包) is rejected, corrected and approved; a buyer watches its video and wins', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  test.slow()
  await test.step('the seller submits a cash packet', async () => {
    await enter('/seller_activity/index', seller)
    await tap(page, /探店红包/)
    await tap(page, '添加探店红包活动')
    await tap(page, /^活动镇墟/)
    await expectText(page, '古市')
    await confirm(page)
    // Repeats the tap until the sheet shows that no time is chosen yet. A single tap could go
    // unnoticed while the previous sheet is closing.
    await expect(async () => {
      await tap(page, /^活动时间/)
      await expect(front(page).getByText('已选：暂未选择')).toBeVisible({ timeout: 2000 })
    }).toPass()
    await front(page).getByRole('checkbox').last().tap()
    await confirm(page)
    await addMedia(page)
    await write(page, '请输入', '2')
    await write(page, '请输入活动说明', '红包')
    await write(page, '请输入红包金额', '10')
    await write(page, '请输入红包个数', '2')
    await front(page)
      .getByRole('radio', { name: /随机分配/ })
      .tap()
    // With 10 yuan in two packets and at most 6 in one, the other holds at least 10 - 6 = 4. That
    // gives the range of 4.00 to 6.00 expected below.
    await write(page, '请输入单包最高上限金额', '6')
    await write(page, '请输入整数', '48')
    await expectText(page, '单包范围：4.00 ~ 6.00 元')
    await tap(page, '保存并提交')
    await expect(newest(page)).toContainText('待审核')
  })

  await test.step('the packet is rejected, corrected and approved', async () => {
    await hook('ad-audit', { auditStatus: 3, remarks: '请补充说明', opinion: '{"description":"写清怎么用"}' })
    await openTab(page, '审核记录')
    await tap(newest(page), '查看')
    await expectText(page, '审核意见:写清怎么用')
    await page.goBack()
    await tap(newest(page), '编辑')
    await write(page, '请输入活动说明', '到店买蜜可抵现金')
    await tap(page, '保存并提交')
    await expect(newest(page)).toContainText('待审核')
    // Called without a verdict this time, after the corrected packet has been submitted again. The
    // returned id tells the next two hooks which activity to use, and both run before the buyer
    // arrives.
    const { id } = await hook<{ id: number }>('ad-audit')
    await hook('activity-time', { id, to: 'start' })
    await hook('ad-join', { id })
  })

  // The buyer gets a separate phone, so the seller's page stays logged in and is used again in the
  // last step.
  const phone = await otherPhone('/ad_active/store_search?openWxId=wx-fair-7101', buyer)
  await test.step('the buyer cannot skip the video', async () => {
    await expectText(phone, '趁墟抢红包活动规则')
    await tap(phone, '我知道了')
    await expectNoSheet(phone)
    await front(phone).getByText('秋月家的小院').tap()
    await expectText(phone, /人气：[1-9]/)
    await front(phone).getByText('探店红包').tap()
    await phone.getByRole('button', { name: '关注', exact: true }).tap()
    await expectText(phone, '到店买蜜可抵现金')
    await tap(phone, '播放')
    await expect(button(phone, '暂停')).toBeVisible()
    // Tries to jump to the end of the paused video. `reach` shows that the browser itself could
    // seek beyond 5 seconds, so a final position below 5 means that the app held the video back
    // rather than that the data was missing.
    const skipped = await front(phone)
      .locator('video')
      .evaluate(async (video: HTMLVideoElement) => {
        video.pause()
        const reach = video.seekable.end(0)
        video.currentTime = video.duration
        await new Promise((done) => video.addEventListener('seeked', done))
        return { reach, at: video.currentTime }
      })
    expect(skipped.reach).toBeGreaterThan(5)
    expect(skipped.at).toBeLessThan(5)
    await tap(phone, '返回')
    await tap(phone, '请继续看完视频')
    await expectNoSheet(phone)
  })

  await test.step('the buyer wins although responses are lost', async () => {
    // The request to join never arrives, and the response about the draw is lost.
    await phone.route('**/adLottery/involved**', (route) => route.abort(), { times: 1 })
    // The draw does reach the server here, but its answer doesn't reach the phone. The prize must
    // therefore still be found through "查看奖品" after the buyer closes the sheet.
    await loseResponse(phone, 'adLottery/checkClaimStatus**')
    await tap(phone, '播放')
    await expectToast(phone, '网络不给力')
    await tap(phone, '参与抽奖')
    await tap(phone, '关闭')
    await tap(phone, '查看奖品')
    await expectText(phone, /恭喜，获得[4-6]\.\d\d元现金红包/)
    const amount = /[\d.]+/.exec(
      await front(phone)
        .getByText(/恭喜，获得/)
        .innerText(),
    )![0]
    await tap(phone, '请查收')
    await expect(phone).toHaveURL(/myScoutingRedPacket/)
    // Converting to a number drops trailing zeros: "4.50" becomes "4.5" and "5.00" becomes "5".
    // The shorter form is found whether or not the page pads the amount.
    await expect(front(phone)).toContainText(String(Number(amount)))
    await phone.goto('/ad_active/record')
    await expect(newest(phone)).toContainText('探店红包')
    await newest(phone).tap()
    await expect(phone).toHaveURL(/redPacket_detail/)
  })

  await test.step('the seller sees the winner', async () => {
    await openTab(page, '活动记录')
    await newest(page)
      .getByRole('button', { name: /中奖人数.*2/ })
      .tap()
    await expectText(page, buyer.mobile)
  })
})

test('a seller cannot submit a goods packet before its specifications have loaded', async ({ page, enter, world }) => {
  await world({ state: 'packet-goods' })
  await enter('/seller_packet/add', seller)
  await front(page).getByText('商品红包', { exact: true }).tap()
  await tap(page, /选择网店商品/)
  await expectText(page, '洛川红富士苹果 自提装')
  await page.reload()
  await front(page).getByText('洛川红富士苹果 自提装').tap()
  // Counts the requests: number 1 is aborted, number 2 is left hanging, and from number 3 on they
  // pass through. The specifications can therefore still load after the refused submission.
  let asked = 0
  // The first request fails, and the app’s own retry gets no response.
  await page.route('**/getGoodsInfo*', (route) => (++asked > 2 ? route.fallback() : asked === 1 && route.abort()))
  await tap(page, '确定')
  await addMedia(page)
  // Waits until the retry is hanging, so that the form is certainly submitted without
  // specifications.
  await expect.poll(() => asked).toBe(2)
  await tap(page, '保存并提交')
  await expectToast(page, '请选择商品规格')
  await expect(button(page, '5斤装')).toBeVisible()
})

test('a seller’s video ad is approved; a buyer follows the shop, watches the video and wins the coupon', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  test.slow()
  await enter('/seller_ad/index', seller)
  await tap(page, '添加广告')
  await write(page, '请输入广告名称', '冬蜜上市')
  await pickPeriod(page, '活动时间')
  await tap(page, '请选择墟券')
  await expectText(page, '看视频得10元券')
  // Reloads in the middle of choosing a coupon, so the half-filled form behind this page has to
  // survive a restart.
  await page.reload()
  await front(page).getByText('看视频得10元券').tap()
  await tap(page, '保存')
  await addMedia(page)
  await front(page).getByLabel('观看秒数').fill('2')
  await front(page).getByLabel('开奖人数').fill('2')
  // Taps elsewhere first: "保存" ignores a tap right after one in the same place on the coupon page.
  await front(page).getByPlaceholder('请输入活动说明').tap()
  await write(page, '请输入活动说明', '看两秒就能抽')
  await tap(page, '保存')
  await expect(page).toHaveURL(/seller_ad\/index/)
  const { id } = await hook<{ id: number }>('ad-audit')
  // One participant joins before the buyer does, while the form above asks for two people.
  await hook('ad-join', { id })

  const phone = await otherPhone('/ad_active/index', buyer)
  await card(phone, '冬蜜上市').tap()
  await tap(phone, '参与抽奖')
  await tap(phone, '立即关注')
  await expect(phone.getByText('关注成功')).toBeVisible()
  // The same button meets one condition after another: the first tap asks the buyer to follow the
  // shop, this one demands the video, and the tap after watching leads to the win.
  await tap(phone, '参与抽奖')
  await expectText(phone, '请观看2秒视频后，方可参与活动！')
  await tap(phone, '我知道了')
  await tap(phone, '播放')
  // Waits beyond 3 seconds although 2 are required, which leaves a margin for the app to notice
  // the progress.
  await phone.waitForFunction(() => document.querySelector('video')!.currentTime > 3)
  await tap(phone, '参与抽奖')
  await expectText(phone, '恭喜，你中奖啦！')
  await tap(phone, '分享')
  await tap(phone, '生成海报')
  await expect(front(phone).getByAltText('海报')).toBeVisible()
  await expect(front(phone).locator('video')).toHaveCount(0)
  await phone.goBack()
  await tap(phone, '查看奖品')
  await expectText(phone, '看视频得10元券')
})

test('a buyer who comes before a fair opens sees a countdown first, and the rules after closing the countdown', async ({
  page,
  enter,
}) => {
  // Without a "date" header the app uses the phone’s clock, which this test sets.
  await page.route('**/v3/**', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, headers: { ...response.headers(), date: '' } })
  })
  // Months count from zero, so this is 17 November, 21:30. The expected countdown fits an opening
  // at midnight before 19 November, 1 day, 2 hours and 30 minutes away. The clock runs on after
  // this, so the minutes soon read 29, and the pattern accepts 20 to 29.
  await page.clock.install({ time: new Date(2026, 10, 17, 21, 30) })
  await enter('/ad_active/store_search?openWxId=wx-fair-7101')
  await expect(front(page).getByRole('timer')).toHaveText(/01天\s*:\s*02时\s*:\s*2\d分\s*:\s*\d\d秒/)
  // The stored mark appears while the countdown is still showing. Waiting for it first makes the
  // next check meaningful: the rules are being held back, not just slow to appear.
  await expect.poll(() => page.evaluate(() => localStorage['STORE_SEARCH_AD_RULE_AUTO_wx-fair-7101'])).toBe('1')
  await expectNoSheet(page)
  await tap(page, '我知道了')
  await expectText(page, '趁墟抢红包活动规则')
})
