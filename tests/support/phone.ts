import { randomUUID } from 'node:crypto'
import type { BrowserContext, Page } from '@playwright/test'

export const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true }

/** Settings of the demonstration backend; `/demo/` lists them all. */
export interface Knobs {
  /** Other starting data, such as 'no-orders,no-addresses'. Has no effect after the first request. */
  state?: string
  delay?: number | 'everyday'
  fail?: number
  count?: number
  /** Every response succeeds with `data: null`. */
  hollow?: 0 | 1
  /** An empty list is written as null. */
  nulls?: 0 | 1
  /** Any picture code and any puzzle track are accepted. */
  captcha?: 'any'
  [knob: string]: string | number | undefined
}

export const newWorld = () => ({ world: randomUUID() })

export function setKnobs(context: BrowserContext, url: string, knobs: Knobs) {
  const cookies = Object.entries(knobs).flatMap(([name, value]) =>
    value === undefined ? [] : [{ name: `demo-${name}`, value: String(value), url }],
  )
  return context.addCookies(cookies)
}

/**
 * Lets each touch slip by a pixel, as real thumbs do. An iPhone reports even this slip to the page, and makes no click
 * of the touch if the page handles the slip itself. Other browsers do not, so this code imitates the iPhone.
 */
export const slipThumbs = (context: BrowserContext) =>
  context.addInitScript(() => {
    let isTaken = false
    addEventListener('touchstart', ({ target, changedTouches: [{ identifier, clientX, clientY }] }) => {
      const touches = [new Touch({ identifier, target: target!, clientX, clientY: clientY + 1 })]
      const slip = { touches, targetTouches: touches, changedTouches: touches, bubbles: true, cancelable: true }
      isTaken = !target!.dispatchEvent(new TouchEvent('touchmove', slip))
    })
    const swallow = (click: MouseEvent) => {
      if (!isTaken || (click as PointerEvent).pointerType !== 'touch') return
      click.preventDefault()
      click.stopImmediatePropagation()
    }
    addEventListener('click', swallow, { capture: true })
  })

/** Adds uncaught errors, and calls that the demonstration backend does not know, to `faults`. */
export function watchFaults(context: BrowserContext, faults: string[]) {
  context.on('weberror', (event) => {
    const { stack, message } = event.error()
    faults.push((stack || message).split('\n', 4).join('\n'))
  })
  context.on('response', (response) => {
    const { pathname } = new URL(response.url())
    if (response.status() === 404 && /^\/+(shop\/)?(v\d|demo)\//.test(pathname))
      faults.push(`unknown backend call: ${response.request().method()} ${pathname}`)
  })
}

/** The page in front. Covered pages stay in the document. */
export const front = (page: Page) => page.locator('.app-page:not(.covered):not([inert])').last()
