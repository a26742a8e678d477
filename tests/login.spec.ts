import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const MOBILE = '13800138000'
const CODE = '246810'

const fill = (page: Page, field: string, text: string) => front(page).getByLabel(field, { exact: true }).fill(text)
const tap = (page: Page, name: string) => front(page).getByRole('button', { name, exact: true }).tap()
const agree = (page: Page) => front(page).getByRole('checkbox', { name: '同意协议' }).tap()

/** Drags the piece with one finger, `beside` pixels past the gap that the picture shows. */
async function solvePuzzle(page: Page, beside = 0) {
  const scene = front(page).locator('.slider-captcha .scene')
  const picture = atob((await scene.getAttribute('src'))!.split(',')[1])
  const way = Number(/<path d="M(\d+) \d+h20/.exec(picture)![1]) + beside
  const box = (await front(page).getByRole('slider').boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove', x: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: box.x + 20 + x, y: box.y + 20 }] })
  await touch('touchStart', 0)
  for (let step = 1; step <= 8; step++) await touch('touchMove', (way * step) / 8)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

async function signInByCode(page: Page, mobile = MOBILE) {
  await fill(page, '手机号', mobile)
  await agree(page)
  await tap(page, '获取验证码')
  await solvePuzzle(page)
  await expect(front(page).getByText(/^5\ds后重新获取$/)).toBeVisible()
  await fill(page, '短信验证码', CODE)
  await tap(page, '登录')
}

test('a guest who signs in stands again on the page that asked, with the cart', async ({ page, faults }) => {
  await page.goto('/zizhi/test')
  await front(page).getByRole('button', { name: '加入购物车' }).first().tap()
  await page.goto('/standard/product/detail?productId=1001&goodsId=1001')
  await tap(page, '立即购买')
  await front(page).getByRole('button', { name: '立即购买', exact: true }).last().tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(front(page)).toHaveAttribute('data-path', '/user_middle/public/loginMobile')

  await signInByCode(page)
  await expect(front(page)).toHaveAttribute('data-path', '/standard/product/detail')
  expect(new URL(page.url()).searchParams.get('productId')).toBe('1001')
  expect(faults).toEqual([])
})
