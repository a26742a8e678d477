/*
 * Mounts `CouponPopup` inside a provided page with a stubbed `fetch`, and compares the amount and
 * button text of each row before and after the first coupon is received.
 */
import { createApp, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { Page, providePage } from '@/platform/page/page'
import CouponPopup from './CouponPopup.vue'

const lucky = { couponName: '手气券', couponType: 3, publishValue: 1, randomMax: 8, receivedState: 1, useState: '' }
/**
 * The index becomes `couponId`, so coupons that share a name stay distinct.
 */
const couponList = [
  lucky,
  { ...lucky, publishValue: 4, receivedState: 2, useState: 1 },
  { ...lucky, publishValue: 5, receivedState: 2, useState: 2 },
  { ...lucky, couponType: 1, publishValue: 6, receivedState: 3 },
].map((coupon, couponId) => ({ ...coupon, couponId }))

test('each coupon shows its own amount and the right button, also after it was received', async () => {
  vi.stubGlobal('fetch', async (url: string) => {
    // The receipt answers with 3, which must replace the 1 that the list gave for the first
    // coupon.
    const data = url.includes('receiveCoupon') ? { publishValue: 3, couponContent: '' } : { couponList }
    return new Response(JSON.stringify({ state: 200, data }))
  })
  const root = document.body.appendChild(document.createElement('div'))
  const app = createApp({
    setup() {
      providePage(new Page('/pages/index/index', {}))
      return () => h(CouponPopup)
    },
  })
  app.mount(root)
  const rows = () =>
    [...document.querySelectorAll('article')].map((row) =>
      ['.value', '.side'].map((part) => row.querySelector(part)!.textContent!.trim()).join(' '),
    )
  // These three rows must not change when the first one is received.
  const others = ['¥4 去使用', '¥5 已领', '¥6 已抢完']
  await vi.waitFor(() => expect(rows()).toEqual(['¥1 立即领取', ...others]))
  document.querySelector<HTMLElement>('.side button')!.click()
  await vi.waitFor(() => expect(rows()).toEqual(['¥3 去使用', ...others]))
  app.unmount()
})
