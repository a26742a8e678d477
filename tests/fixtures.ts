import { test as base, expect, type BrowserContext, type Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { front, newWorld, setKnobs, slipThumbs, watchFaults, type Knobs } from './support/phone'

interface Who {
  /** The member’s mobile number, or 'guest'. Default: the demonstration member. */
  mobile?: string
  side?: 'seller'
}

interface Fixtures {
  /** Whether the user has already given consent and seen the guide. */
  hasConsented: boolean
  /** Uncaught errors and unknown backend calls of all phones. A test fails if any is left at its end. */
  faults: string[]
  /** Changes knobs of the demo backend. Phones that are opened later only get `state`, `delay` and `nulls`. */
  world: (knobs: Knobs) => Promise<void>
  /** Logs in and opens the app at an address: `enter('/seller_pages/index/index', { side: 'seller' })`. */
  enter: (to: string, who?: Who) => Promise<void>
  /** Runs `/demo/<name>` and returns its data: `hook('ship', { orderSn })`. A refusal fails the test. */
  hook: <Data = unknown>(name: string, fields?: object) => Promise<Data>
  /** Opens the app on another person’s phone, with the same demo data. */
  otherPhone: (to: string, who: Who) => Promise<Page>
}

/** Defaults of every phone: responses come up to 400 ms late, and an empty list is written as null. */
const EVERYDAY: Knobs = { delay: 'everyday', nulls: 1 }

const entrance = (to: string, who?: Who) => `/demo/enter?${new URLSearchParams({ ...who, to })}`

const passConsent = (context: BrowserContext) =>
  context.addInitScript(() => {
    // A sandboxed frame has no storage.
    if (window !== top || origin === 'null') return
    localStorage.setItem('osAgree', '1')
    localStorage.setItem('appGuide', 'true')
  })

/** Removes all routes, so that requests which are still open at a test’s end do not fail it. */
const removeRoutes = (context: BrowserContext) =>
  Promise.all([context, ...context.pages()].map((place) => place.unrouteAll({ behavior: 'ignoreErrors' })))

export const test = base.extend<Fixtures>({
  hasConsented: [true, { option: true }],

  faults: async ({}, use) => {
    const faults: string[] = []
    await use(faults)
    expect(faults).toEqual([])
  },

  context: async ({ context, baseURL, hasConsented, faults }, use) => {
    watchFaults(context, faults)
    await setKnobs(context, baseURL!, { ...newWorld(), ...EVERYDAY })
    await slipThumbs(context)
    if (hasConsented) await passConsent(context)
    await use(context)
    await removeRoutes(context)
  },

  world: ({ context, baseURL }, use) => use((knobs) => setKnobs(context, baseURL!, knobs)),

  enter: ({ page }, use) =>
    use(async (to, who) => {
      await page.goto(entrance(to, who), { waitUntil: 'commit' })
      await expect(front(page)).toBeVisible()
    }),

  hook: ({ context }, use) =>
    use(async (name, fields = {}) => {
      const answer = await (await context.request.post(`/demo/${name}`, { data: fields })).json()
      expect(answer.state, `/demo/${name}: ${answer.msg}`).toBe(200)
      return answer.data
    }),

  otherPhone: async ({ browser, context, faults }, use) => {
    const others: BrowserContext[] = []
    await use(async (to, who) => {
      const other = await browser.newContext()
      others.push(other)
      watchFaults(other, faults)
      await slipThumbs(other)
      await other.addCookies(
        (await context.cookies()).filter(({ name }) => /^demo-(world|state|delay|nulls)$/.test(name)),
      )
      const page = await other.newPage()
      await page.goto(entrance(to, who), { waitUntil: 'commit' })
      await expect(front(page)).toBeVisible()
      return page
    })
    for (const other of others) {
      await removeRoutes(other)
      await other.close()
    }
  },
})

/**
 * For the top of a file: `test.use(withCamera())` runs its tests in the full browser with a fake camera and microphone.
 * The camera shows a test pattern, or `film`, a .y4m or .mjpeg file.
 */
export const withCamera = (film?: string) => ({
  permissions: ['camera', 'microphone'],
  launchOptions: {
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', ...(film ? [`--use-file-for-fake-video-capture=${film}`] : [])],
  },
})

export { expect, front }
