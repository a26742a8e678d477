import { test as base, type BrowserContext, type Page } from '@playwright/test'

let worlds = 0

interface World {
  /** Starts in this named state of the demonstration backend. */
  state?: string
  delay?: number
  fail?: number
  count?: number
  /** Any puzzle track passes. */
  captcha?: 'any'
}

interface Fixtures {
  /** Uncaught errors and unhandled rejections so far. */
  faults: string[]
  /** The knobs of the demonstration backend; `state` counts only before its first call. */
  world: (knobs: World) => Promise<void>
  /** A phone that has passed consent and guide. */
  known: boolean
}

async function setKnobs(context: BrowserContext, url: string, knobs: Record<string, string | number | undefined>) {
  const cookies = Object.entries(knobs).flatMap(([name, value]) =>
    value === undefined ? [] : [{ name: `demo-${name}`, value: String(value), url }],
  )
  await context.addCookies(cookies)
}

export const test = base.extend<Fixtures>({
  known: [true, { option: true }],

  faults: async ({ page }, use) => {
    const faults: string[] = []
    page.on('pageerror', (error) => faults.push(error.stack ?? error.message))
    await use(faults)
  },

  world: async ({ context, baseURL }, use) => {
    await use((knobs) => setKnobs(context, baseURL!, { ...knobs }))
  },

  page: async ({ page, context, baseURL, known }, use, info) => {
    await setKnobs(context, baseURL!, { world: `${info.workerIndex}-${Date.now()}-${++worlds}` })
    if (known) {
      await context.addInitScript(() => {
        localStorage.setItem('osAgree', '1')
        localStorage.setItem('appGuide', 'true')
      })
    }
    await use(page)
  },
})

/** What is on the page in front; covered pages stay in the document. */
export const front = (page: Page) => page.locator('.app-page:not(.covered)').last()

export { expect } from '@playwright/test'
