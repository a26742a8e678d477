/*
 * Follows votes for shows from both sides: members and a guest who vote, and a member who enters a
 * show. The tests act through the screen, and use `hook` for what no member can do, such as the
 * audit of an application. The long test is one chain: each step continues on the page where the
 * former one stopped, and the second phone at the end checks the values typed at the beginning.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  answerDialog,
  button,
  card,
  field,
  fill,
  addFromAlbum,
  openTab,
  expectText,
  expectToast,
  expectPath,
  logIn,
  tap,
} from './support/hand'

const CAMPAIGN = '/vote/activity/index?activityId=30'

async function upload(page: Page, label: string) {
  await addFromAlbum(page, () => tap(page, `点击上传${label}`))
  // The upload is over only when the preview shows a picture from the server, so later steps
  // cannot overtake it.
  await expect(button(page, `查看${label}`).locator('img')).toHaveAttribute('src', /\/img\/upload\//)
}

/** Plays the video, and skips to just after the required seconds. */
async function watch(page: Page) {
  const video = front(page).locator('video')
  await tap(page, '播放')
  await expect(video).toHaveAttribute('controls')
  await video.evaluate((player: HTMLVideoElement) => {
    player.currentTime = 11
    // The jump itself may fire `timeupdate` at 11.0, which is not enough. Only a time past 11.1
    // shows that the video really plays on after the jump.
    return new Promise((seen) => player.addEventListener('timeupdate', () => player.currentTime > 11.1 && seen(0)))
  })
}

test('a guest opens a vote by its link, watches the video, logs in and votes for two awards', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/vote/activity/index?scene=30', { mobile: 'guest' })
  // Read before the vote, as the later checks count from it. `parseInt` keeps the leading digits
  // only. Two awards give two votes, so 120 would have to become 122, on the page of the show and
  // in the list.
  const before = parseInt((await card(page, '抬花轿').locator('b').textContent())!)
  await tap(card(page, '抬花轿'), '投票')
  await expectPath(page, '/vote/details/index')
  await expectText(page, '001号')
  await tap(page, '投票')
  await expectText(page, '需观看视频满10秒后方可投票')
  await tap(page, '确认')
  await watch(page)
  await tap(page, '投票')
  await answerDialog(page, '登录后才能投票', '确认')

  await expectPath(page, '/user_middle/public/loginMobile')
  await tap(page, /密码登录/)
  await logIn(page, '13800138001')
  await expectPath(page, '/vote/details/index')

  // The seconds that the guest has watched still count.
  for (const name of [/最佳人气/, /最佳创意/]) await front(page).getByRole('checkbox', { name }).tap()
  await tap(page, '投票')
  await expectText(page, '投票成功')
  await expectText(page, `${before + 2}票数`)
  // The message must be gone before the test goes on to the record and the back button.
  await expect(page.getByText('投票成功')).toBeHidden()
  // The player stands past 11 seconds, but the record holds the 10 that are required. Other
  // records may exist beside this one.
  expect(await hook('vote-watched')).toContainEqual({ memberId: 1002, applicationId: 301, browseTime: 10 })

  await tap(page, '返回')
  await expect(card(page, '抬花轿')).toContainText(`${before + 2} 票`)
})

test('a member can vote for a show (节目) with only pictures, without watching a video', async ({ page, enter }) => {
  await enter('/vote/details/index?activityId=30&applicationId=312', { mobile: '13800138001' })
  await front(page)
    .getByRole('checkbox', { name: /最佳人气/ })
    .tap()
  await tap(page, '投票')
  await expectText(page, '投票成功')
})

test('a member’s application for a vote is rejected, changed and approved, and another member finds it', async ({
  page,
  enter,
  hook,
  otherPhone,
}) => {
  // Triples the time limit, because all steps share one test.
  test.slow()
  await test.step('an empty form is refused', async () => {
    await enter(CAMPAIGN, { mobile: '13800138001' })
    await tap(page, '立即报名')
    await expectText(page, '暂无报名记录')
    await page.goBack()
    await expectPath(page, '/vote/activity/index')
    await tap(page, '立即报名')
    await expectText(page, '暂无报名记录')
    // The campaign and the list of applications both have a button of this name. This tap is on
    // the list, and opens the form.
    await tap(page, '立即报名')
    await tap(page, '下一步')
    await expectToast(page, '节目名称不能为空')
  })

  // Some answers are awkward on purpose of the checks below: the markup must appear as plain text,
  // and the link must keep its `&`.
  const answers = {
    节目名称: '菜园圆舞曲',
    节目介绍: '<b>锄头</b>当道具',
    参与人数: '7',
    联系电话: '138 0013 8001',
    相关链接: 'https://example.com/a?b=1&c=2',
    拉票口号: '不想要的口号',
  }
  await test.step('the typed answers survive a reload', async () => {
    for (const [name, answer] of Object.entries(answers)) await fill(page, name, answer)
    await page.reload()
    // The slogan is filled in last, so it is the answer with the least time to be stored before
    // the reload.
    await expect(field(page, '拉票口号')).toHaveValue('不想要的口号')
    await front(page).getByText('请选择所在乡镇').tap()
    await page.getByText('四都乡').tap()
    await upload(page, '参赛照片')
    await tap(page, '下一步')
    await fill(page, '最佳人气', '老王')
    await tap(page, '下一步')
  })

  await test.step('the member uploads a video and pictures, and submits', async () => {
    await tap(page, '点击上传视频')
    // The video is chosen inside an iframe, which locators of the outer page do not reach.
    const frame = front(page).frameLocator('iframe')
    await frame.locator('input').setInputFiles('demo/clips/field.mp4')
    await frame.getByRole('button', { name: '开始上传' }).click()
    await expect(field(page, '删除视频')).toBeVisible({ timeout: 20_000 })
    await upload(page, '封面')
    await upload(page, '图片')
    await page.reload()
    // The field belongs to the first picture, so filling it also shows that the picture has
    // survived the reload.
    await fill(page, '第1张图片的链接', 'https://example.com/p?x=1&y=2')
    await tap(page, '提交')
    await expectText(page, '等待平台审核')
    await page.goBack()
    await expectPath(page, '/vote/application/index')
    await front(page).getByText('菜园圆舞曲').tap()
    await expectText(page, '等待平台审核')
  })

  await test.step('the application is rejected, changed and approved', async () => {
    await hook('vote-audit', { result: 'reject', reason: '请去掉口号' })
    // The audit happens behind the open page, which is loaded again to show the reason.
    await page.reload()
    await expectText(page, '请去掉口号')
    await tap(page, '修改报名信息')
    await expect(page).toHaveURL(/submitType=2/)
    await fill(page, '拉票口号', '')
    await tap(page, '下一步')
    await fill(page, '最佳创意', '菜园队')
    await tap(page, '下一步')
    // Taps elsewhere first: "提交" ignores a tap right after one in the same place on the previous step.
    await front(page).getByRole('heading', { name: '作品' }).tap()
    await tap(page, '提交')
    await expectText(page, '等待平台审核')
    await hook('vote-audit', { result: 'pass' })
  })

  const other = await otherPhone(CAMPAIGN, { mobile: '13800138005' })
  await test.step('another member finds the show', async () => {
    await fill(other, '请输入名称、ID进行搜索', '圆舞曲')
    await tap(other, '搜索')
    await card(other, '菜园圆舞曲').tap()
    // An array must match in number and order, so an additional or missing entry fails too.
    await expect(front(other).locator('dd')).toHaveText([answers.节目介绍, '四都乡', '7', answers.相关链接, ''])
    // 老王 was typed before the rejection and 菜园队 after it. Both must be there, so the change has
    // kept the earlier answers.
    await expect(front(other).getByRole('checkbox')).toHaveText(['全部', /最佳人气 -老王/, /最佳创意 -菜园队/])
    await expect(front(other).locator('video')).toHaveAttribute('src', /\.mp4/)
    await openTab(other, '图片')
    // Answers the link of the picture within the test, without the network. It must be set before
    // the tap that opens the link.
    await other.route('https://example.com/**', (route) => route.fulfill({ body: '' }))
    await front(other).getByAltText('作品图片').tap()
    await expect(front(other).locator('iframe')).toHaveAttribute('src', 'https://example.com/p?x=1&y=2')
  })
})
