import { expect, type Locator, type Page } from '@playwright/test'
import { front } from './phone'

/* A user’s actions on the page in front, or within a part of it, and checks of what is visible there. */

type Place = Page | Locator
const within = (place: Place) => ('goto' in place ? front(place) : place)
// Leaves out the rows of a tab that is sliding away.
const usable = (found: Locator) => found.and(found.page().locator(':not([inert] *)'))

/** Matches a button’s whole name, also with an icon beside it. */
const named = (name: string | RegExp) =>
  typeof name === 'string' ? new RegExp(`^[\\ue000-\\uf8ff\\s]*${escaped(name)}[\\ue000-\\uf8ff\\s]*$`) : name
const escaped = (text: string) => text.replace(/[^\p{L}\p{N}\s]/gu, '\\$&')

export const button = (place: Place, name: string | RegExp) =>
  usable(within(place).getByRole('button', { name: named(name) })).last()
/** Waits until the page in front has finished sliding in. */
async function waitUntilStill(place: Place) {
  const page = 'goto' in place ? place : place.page()
  await expect(front(page)).toHaveCSS('transform', 'matrix(1, 0, 0, 1, 0, 0)')
}
export async function tap(place: Place, name: string | RegExp) {
  await waitUntilStill(place)
  await button(place, name).tap()
}
export const field = (place: Place, label: string) => within(place).getByLabel(label, { exact: true }).last()
export const fill = (place: Place, label: string, text: string) => field(place, label).fill(text)
/** Types a word that the keyboard has not completed yet, as with pinyin, into the focused field. */
export async function compose(page: Page, text: string) {
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
}
export async function tick(page: Page, name: string | RegExp) {
  await waitUntilStill(page)
  await front(page).getByRole('checkbox', { name, exact: true }).tap()
}
export async function openTab(page: Page, name: string | RegExp) {
  await waitUntilStill(page)
  await front(page).getByRole('tab', { name }).tap()
}
export const card = (page: Page, text: string | RegExp) =>
  usable(front(page).getByRole('article')).filter({ hasText: text }).first()
export const sheet = (page: Page) => front(page).locator('.van-popup:visible').last()
/** Waits until no sheet covers the page, not even one that is sliding away. */
export const expectNoSheet = (page: Page) => expect(front(page).locator('.van-popup:visible')).toHaveCount(0)

export const expectPath = (page: Page, path: string) =>
  expect(front(page)).toHaveAttribute('data-path', path, { timeout: 15_000 })
export const expectText = (page: Page, text: string | RegExp) =>
  expect(front(page).getByText(text).first()).toBeVisible({ timeout: 25_000 })
export const expectToast = (page: Page, text: string | RegExp) =>
  expect(page.getByRole('status').getByText(text).last()).toBeVisible()

/** Taps this button in the topmost sheet or dialog. */
export const tapInDialog = (page: Page, name = '确定') => page.getByRole('button', { name, exact: true }).last().tap()
/** Confirms a sheet. Waits until it is gone and the page accepts a tap in the same place again. */
export async function confirm(page: Page) {
  await tapInDialog(page)
  await expectNoSheet(page)
  await page.waitForTimeout(500)
}
/** Closes the dialog with this text by its last button, or by the button `name`. */
export async function answerDialog(page: Page, question: string, name?: string) {
  const dialog = page.locator('[role$=dialog]:visible', { hasText: question })
  await dialog.getByRole('button', { name, exact: true }).last().tap()
  await expect(dialog).toBeHidden()
}
/** Taps a button of the payment app or WeChat, which covers this app. */
export const tapInOtherApp = (page: Page, name: string) => page.locator('.demo-pay').getByRole('button', { name }).tap()

export async function choose(page: Page, row: string | RegExp, option: string) {
  await tap(page, row)
  await usable(page.getByText(option, { exact: true }))
    .last()
    .tap()
}

export async function pickPlace(page: Page, row: RegExp) {
  await tap(page, row)
  for (const place of ['浙江省', '丽水市', '松阳县']) await front(page).getByText(place, { exact: true }).last().tap()
  await tap(page, '暂不选择')
}

/** Chooses the time from now to the end of the day. */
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

/** Adds a picture where a sheet first offers camera or album. */
export const addFromAlbum = (page: Page, open: () => Promise<unknown>, file?: string | string[]) =>
  addPicture(
    page,
    async () => {
      await open()
      const album = page.getByText('从相册选择')
      await album.waitFor()
      // Waits until the sheet has opened, as a real thumb would.
      await page.waitForTimeout(500)
      await album.tap()
    },
    file,
  )

/** Uploads the photo of a document, which has to be cropped. */
export async function uploadDocument(page: Page, slot: string) {
  await addFromAlbum(page, () => tap(page, new RegExp(`^\\W*${slot}$`)))
  await page.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '确定' }).tap()
  await expect(button(page, `查看${slot}`)).toBeVisible()
}

/** Logs in on the page that asks for name and password. */
export async function logIn(page: Page, mobile: string) {
  await fill(page, '账号或手机号', mobile)
  await fill(page, '密码', 'market2026')
  await tick(page, '同意协议')
  await tap(page, '登录')
}

/** Pays on the cashier page. */
export async function payFromBalance(page: Page, password = '246810') {
  await front(page).getByText('余额支付').tap()
  await tap(page, '立即支付')
  await fill(page, '支付密码', password)
  await tap(page, '确认支付')
}

/** Lets the backend handle the next request to `call`, but drops its response. The page may close meanwhile. */
export const loseResponse = (page: Page, call: string) =>
  page.route(
    `**/${call}`,
    (route) =>
      route
        .fetch()
        .then(() => route.abort())
        .catch(() => {}),
    { times: 1 },
  )

/** Requests data from the backend as the member who is logged in on that phone. */
export async function fetchAsMember<Data>(page: Page, path: string): Promise<Data> {
  const token = await page.evaluate(() => JSON.parse(localStorage.USER_ACCESS_TOKEN))
  const answer = await page.request.get(`/${path}`, { headers: { authorization: `Bearer ${token}` } })
  return (await answer.json()).data
}
