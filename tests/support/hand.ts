import { expect, type Locator, type Page } from '@playwright/test'
import { front } from './phone'

/* What a thumb does on the page in front, or within a part of it, and what the eye finds there. */

type Place = Page | Locator
const within = (place: Place) => ('goto' in place ? front(place) : place)
// The rows of a tab that is sliding away are still there.
const inUse = (found: Locator) => found.and(found.page().locator(':not([inert] *)'))

/** The whole name; an icon may stand beside the words. */
const named = (name: string | RegExp) =>
  typeof name === 'string' ? new RegExp(`^[\\ue000-\\uf8ff\\s]*${escaped(name)}[\\ue000-\\uf8ff\\s]*$`) : name
const escaped = (text: string) => text.replace(/[^\p{L}\p{N}\s]/gu, '\\$&')

export const button = (place: Place, name: string | RegExp) =>
  inUse(within(place).getByRole('button', { name: named(name) })).last()
/** Nobody aims at a page that still slides in. */
async function isStill(place: Place) {
  const page = 'goto' in place ? place : place.page()
  await expect(front(page)).toHaveCSS('transform', 'matrix(1, 0, 0, 1, 0, 0)')
}
export async function tap(place: Place, name: string | RegExp) {
  await isStill(place)
  await button(place, name).tap()
}
export const field = (place: Place, label: string) => within(place).getByLabel(label, { exact: true }).last()
export const fill = (place: Place, label: string, text: string) => field(place, label).fill(text)
/** Into the field in use: a word that the keyboard has not finished, as Latin ones on Android, and pinyin on iPhones. */
export async function compose(page: Page, text: string) {
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
}
export async function tick(page: Page, name: string | RegExp) {
  await isStill(page)
  await front(page).getByRole('checkbox', { name, exact: true }).tap()
}
export async function openTab(page: Page, name: string | RegExp) {
  await isStill(page)
  await front(page).getByRole('tab', { name }).tap()
}
export const card = (page: Page, text: string | RegExp) =>
  inUse(front(page).getByRole('article')).filter({ hasText: text }).first()
export const sheet = (page: Page) => front(page).locator('.van-popup:visible').last()
/** No sheet lies over the page any more, not even one that is sliding away. */
export const isClear = (page: Page) => expect(front(page).locator('.van-popup:visible')).toHaveCount(0)

export const expectPath = (page: Page, path: string) =>
  expect(front(page)).toHaveAttribute('data-path', path, { timeout: 15_000 })
export const expectText = (page: Page, text: string | RegExp) =>
  expect(front(page).getByText(text).first()).toBeVisible({ timeout: 25_000 })
/** In passing: a toast. */
export const expectToast = (page: Page, text: string | RegExp) =>
  expect(page.getByRole('status').getByText(text).last()).toBeVisible()

/** In whatever lies over the page. */
export const agree = (page: Page, name = '确定') => page.getByRole('button', { name, exact: true }).last().tap()
/** Agrees to the sheet, and waits until it is gone and another tap in its place counts. */
export async function confirm(page: Page) {
  await agree(page)
  await isClear(page)
  await page.waitForTimeout(500)
}
/** Answers the dialog that says so, by its last button unless another is named. */
export async function answer(page: Page, question: string, name?: string) {
  const dialog = page.locator('[role$=dialog]:visible', { hasText: question })
  await dialog.getByRole('button', { name, exact: true }).last().tap()
  await expect(dialog).toBeHidden()
}
/** In the payment app or WeChat, which lies over this one. */
export const inOtherApp = (page: Page, name: string) => page.locator('.demo-pay').getByRole('button', { name }).tap()

export async function choose(page: Page, row: string | RegExp, option: string) {
  await tap(page, row)
  await inUse(page.getByText(option, { exact: true }))
    .last()
    .tap()
}

export async function pickPlace(page: Page, row: RegExp) {
  await tap(page, row)
  for (const place of ['浙江省', '丽水市', '松阳县']) await front(page).getByText(place, { exact: true }).last().tap()
  await tap(page, '暂不选择')
}

/** From now to the end of the day. */
export async function pickPeriod(page: Page, label: string) {
  await tap(page, new RegExp(`^${label} `))
  await tap(page, '下一步')
  await tap(page, '确定')
  await expect(button(page, '确定')).toBeHidden()
}

export async function addPicture(
  page: Page,
  open: () => Promise<unknown>,
  file: string | string[] = 'public/icons/192.png',
) {
  const [album] = await Promise.all([page.waitForEvent('filechooser'), open()])
  await album.setFiles(file)
}

/** Where a sheet asks first: camera or album. */
export const fromAlbum = (page: Page, open: () => Promise<unknown>, file?: string | string[]) =>
  addPicture(
    page,
    async () => {
      await open()
      const album = page.getByText('从相册选择')
      await album.waitFor()
      // A thumb takes as long as the sheet takes to open.
      await page.waitForTimeout(500)
      await album.tap()
    },
    file,
  )

/** A document, which is cropped. */
export async function photograph(page: Page, slot: string) {
  await fromAlbum(page, () => tap(page, new RegExp(`^\\W*${slot}$`)))
  await page.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '确定' }).tap()
  await expect(button(page, `查看${slot}`)).toBeVisible()
}

/** On the page that asks for name and password. */
export async function signIn(page: Page, mobile: string) {
  await fill(page, '账号或手机号', mobile)
  await fill(page, '密码', 'market2026')
  await tick(page, '同意协议')
  await tap(page, '登录')
}

/** At the cashier. */
export async function payFromBalance(page: Page, password = '246810') {
  await front(page).getByText('余额支付').tap()
  await tap(page, '立即支付')
  await fill(page, '支付密码', password)
  await tap(page, '确认支付')
}

/** The backend does the work, and its next answer never arrives; the page may have gone meanwhile. */
export const loseAnswer = (page: Page, call: string) =>
  page.route(
    `**/${call}`,
    (route) =>
      route
        .fetch()
        .then(() => route.abort())
        .catch(() => {}),
    { times: 1 },
  )

/** What the backend tells the member of that phone. */
export async function ask<Data>(page: Page, path: string): Promise<Data> {
  const token = await page.evaluate(() => JSON.parse(localStorage.USER_ACCESS_TOKEN))
  const answer = await page.request.get(`/${path}`, { headers: { authorization: `Bearer ${token}` } })
  return (await answer.json()).data
}
