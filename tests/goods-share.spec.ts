/*
 * Drives the sharing of goods by a guest in a browser and of a topic by a member in a host app.
 * Both tests read what was handed to the other app from `.demo-pay`, as an image or a link. The
 * first one also opens the link it gets, so the query string must survive the whole way from entry
 * to sharing and back.
 */
import { expect, front, test } from './fixtures'
import { tapInOtherApp, tap } from './support/hand'

test('a guest saves and shares a poster of goods, and the shared link keeps the topics (专题) that led to them', async ({
  page,
  enter,
}) => {
  // The page is entered with `1,2,3,4,5`, but the link must contain `1,2,3,4` directly followed by
  // `&navigationId=9`, so the fifth id has to be dropped.
  const chain = 'isJinGang=1&zhuangTiIds=1,2,3,4'
  await enter(`/standard/product/detail?goodsId=1001&${chain},5&navigationId=9`, { mobile: 'guest' })
  const weChat = page.locator('.demo-pay')
  await expect(front(page).getByRole('button', { name: /榜\s*第\s*\d+\s*名/ })).toBeVisible()

  await tap(page, '分享')
  await tap(page, '生成海报')
  await expect(front(page).getByRole('img', { name: '海报' })).toHaveJSProperty('naturalWidth', 600)
  // Waiting starts before the tap, because a download that begins earlier would be missed.
  const saved = page.waitForEvent('download')
  await tap(page, '保存海报')
  await saved
  await expect(page.getByText('图片保存成功')).toBeVisible()
  await tap(page, '微信朋友圈')
  await expect(weChat.locator('img')).toHaveAttribute('src', /^data:image\/png/)
  await tapInOtherApp(page, '发送')

  await tap(page, '分享')
  await tap(page, '微信好友')
  await page.goto((await weChat.getByRole('link').getAttribute('href'))!)
  await expect(front(page).getByRole('heading', { name: /洛川红富士/ })).toBeVisible()
  expect(decodeURIComponent(page.url())).toContain(`${chain}&navigationId=9`)
})

test('in a host app a member shares a topic and its poster through that app', async ({
  page,
  context,
  baseURL,
  enter,
}) => {
  await context.addCookies([{ name: 'demo-host', value: 'android', url: baseURL! }])
  await enter('/pages/index/topic?id=22')
  const host = page.locator('.demo-pay')
  await tap(page, '分享')
  await tap(page, '微信')
  await expect(host.getByRole('link')).toHaveText(/topic\?id=22&app=dravix$/)
  await tapInOtherApp(page, '关闭')
  await tap(page, '生成海报')
  await tap(page, '下载海报')
  await expect(host.locator('img')).toHaveAttribute('src', /\/img\/upload\//)
})
