import { test as base, expect, type BrowserContext, type Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { front, newWorld, setKnobs, slipThumbs, watchFaults, type Knobs } from './support/phone'

interface Who {
  /** The account, or 'guest'; else the demonstration member. */
  mobile?: string
  side?: 'seller'
}

interface Fixtures {
  /** A phone that has passed consent and guide. */
  known: boolean
  /** Uncaught errors, and calls that nothing answers, on all phones. A journey fails if any is left at its end. */
  faults: string[]
  /** Turns the knobs of the demonstration backend for the first phone. */
  world: (knobs: Knobs) => Promise<void>
  /** Signs in and opens the app at an address: `enter('/seller_pages/index/index', { side: 'seller' })`. */
  enter: (to: string, who?: Who) => Promise<void>
  /** Runs `/demo/<name>` and answers its data; a refusal fails the journey: `hook('ship', { orderSn })`. */
  hook: <Data = unknown>(name: string, fields?: object) => Promise<Data>
  /** Another person's phone in the same world, entered as by `enter`. */
  otherPhone: (to: string, who: Who) => Promise<Page>
}

/** What any phone meets: answers that take their time, and backends that write an empty list as null. */
const EVERYDAY: Knobs = { delay: 'everyday', nulls: 1 }

const entrance = (to: string, who?: Who) => `/demo/enter?${new URLSearchParams({ ...who, to })}`

const passConsent = (context: BrowserContext) =>
  context.addInitScript(() => {
    // A sandboxed frame has no storage.
    if (window !== top || origin === 'null') return
    localStorage.setItem('osAgree', '1')
    localStorage.setItem('appGuide', 'true')
  })

/** What a journey still holds or loses at its end is no fault of its. */
const leaveCalls = (context: BrowserContext) =>
  Promise.all([context, ...context.pages()].map((place) => place.unrouteAll({ behavior: 'ignoreErrors' })))

export const test = base.extend<Fixtures>({
  known: [true, { option: true }],

  faults: async ({}, use) => {
    const faults: string[] = []
    await use(faults)
    expect(faults).toEqual([])
  },

  context: async ({ context, baseURL, known, faults }, use) => {
    watchFaults(context, faults)
    await setKnobs(context, baseURL!, { ...newWorld(), ...EVERYDAY })
    await slipThumbs(context)
    if (known) await passConsent(context)
    await use(context)
    await leaveCalls(context)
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
      await leaveCalls(other)
      await other.close()
    }
  },
})

/**
 * `test.use(withCamera())` at the top of a file: its journeys get the whole browser, with a made-up camera and
 * microphone. The camera shows a test pattern, or `film`, a .y4m or .mjpeg file.
 */
export const withCamera = (film?: string) => ({
  permissions: ['camera', 'microphone'],
  launchOptions: {
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', ...(film ? [`--use-file-for-fake-video-capture=${film}`] : [])],
  },
})

export { expect, front }
