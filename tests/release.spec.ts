import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answerDialog, field, fill, expectText, expectPath, tap } from './support/hand'
import { serveReleases } from './support/releases'

const HOME = '/pages/index/index'
const FORM = '/report/index/index'
const NOT_OPENED = '页面没有打开，请检查网络'

/** Makes the browser check for a new release; returns whether one is waiting. */
const checkForRelease = (page: Page) =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready
    await registration.update()
    const next = registration.installing
    if (next) await new Promise((installed) => next.addEventListener('statechange', installed, { once: true }))
    return !!registration.waiting
  })

const loseFile = (page: Page) => page.evaluate(() => void dispatchEvent(new Event('vite:preloadError')))

async function openNext(page: Page, path: string) {
  await fill(page, '地址', path)
  await tap(page, '打开')
  await expectPath(page, path)
}

test('users who have the app open during a new release lose no work and get the new version', async ({
  context,
  page: first,
  baseURL,
}) => {
  // Building two releases takes time.
  test.slow()
  const site = await serveReleases(baseURL!)

  await test.step('a browser without service workers gets the new release by a reload', async () => {
    const plain = await context.newPage()
    await plain.addInitScript(() => delete (Navigator.prototype as { serviceWorker?: unknown }).serviceWorker)
    await plain.goto(site.url + FORM)
    await expectText(plain, '第 1 版')
    site.replaceBy(2)
    await openNext(plain, '/pages/search/search')
    await answerDialog(plain, '新版本已经准备好')
    await expectText(plain, '第 2 版')
    await plain.close()
    site.replaceBy(1)
  })

  await test.step('a first visit that cannot load a file shows an error and offers a retry', async () => {
    // Retry only after both failures: a retry installs the service worker, which would then deliver the second file.
    for (const lost of [/\.css$/, /\/index-[^/]+\.js$/]) {
      site.lost = lost
      await first.goto(site.url)
      await expect(first.getByText(NOT_OPENED)).toBeVisible()
    }
    site.lost = undefined
    await first.getByRole('button', { name: '重试' }).tap()
    await expectPath(first, HOME)
    await expect(first.getByText(NOT_OPENED)).toBeHidden()
  })

  await test.step('a release that is only half copied to the server is not installed', async () => {
    expect(await checkForRelease(first)).toBe(false)
    site.copy(2, ['index.html', 'sw.js'])
    expect(await checkForRelease(first)).toBe(false)
    await first.close()
  })

  const page = await context.newPage()
  await page.goto(site.url + FORM)
  await expectText(page, '第 1 版')

  await test.step('a filled form survives when the file of another page fails to load', async () => {
    site.copy(2)
    expect(await checkForRelease(page)).toBe(true)
    site.lost = /\/assets\//
    await openNext(page, '/pages/search/search')
    await expectText(page, NOT_OPENED)
    // Gives an unwanted reload time to happen.
    await page.waitForTimeout(1000)
    site.lost = undefined
    await expectText(page, '第 1 版')
    await page.goBack()
    await expect(field(page, '地址')).toHaveValue('/pages/search/search')
  })

  await test.step('when the server has deleted the old release, the user can postpone the restart', async () => {
    site.replaceBy(2)
    await openNext(page, '/expackage/address/list')
    await answerDialog(page, '新版本已经准备好', '取消')
    // Another missing file must not make the app ask again until the user taps.
    await loseFile(page)
    await page.waitForTimeout(1000)
    await expect(page.getByText('新版本已经准备好')).toBeHidden()
    await tap(page, '重试')
    await answerDialog(page, '新版本已经准备好', '取消')
    await page.goBack()
    await expect(field(page, '地址')).toHaveValue('/expackage/address/list')
    await field(page, '地址').tap()
    await loseFile(page)
    await answerDialog(page, '新版本已经准备好', '取消')
    await tap(page, '打开')
    await answerDialog(page, '新版本已经准备好')
    await expectText(page, '第 2 版')
    await expectPath(page, '/expackage/address/list')
  })

  await test.step('if a file of the update fails to load, the app retries and keeps the cached files', async () => {
    site.replaceBy(1)
    Object.assign(site, { lost: /\/index\.html/, losses: 1 })
    await page.evaluate(() => caches.open('kept'))
    await openNext(page, '/pages/search/search')
    await answerDialog(page, '新版本已经准备好')
    await expectText(page, '第 1 版')
    expect(site.losses).toBeLessThan(1)
    expect(await page.evaluate(() => caches.has('kept'))).toBe(true)
  })

  await test.step('a phone without room to cache the new release still gets it', async () => {
    site.replaceBy(2)
    site.losses = Infinity
    await loseFile(page)
    await answerDialog(page, '新版本已经准备好')
    await expectText(page, '第 2 版')
    await expectPath(page, '/pages/search/search')
    expect(await page.evaluate(() => caches.has('kept'))).toBe(false)
  })

  await test.step('an installed app that brings its own updates removes the service worker', async () => {
    site.lost = undefined
    await page.reload()
    await page.evaluate(async () => void (await navigator.serviceWorker.ready))
    const shell = await context.newPage()
    await shell.addInitScript(() => Object.assign(window, { appShell: { installer: { install() {} } } }))
    await shell.goto(site.url + FORM)
    const kept = () => shell.evaluate(async () => (await navigator.serviceWorker.getRegistrations()).length)
    await expect.poll(kept).toBe(0)
  })

  await site.close()
})
