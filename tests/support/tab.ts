import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, Request } from '@playwright/test'
import { front, newWorld, PHONE, setKnobs, watchFaults, type Knobs } from './phone'

/** A row of `/demo/pages`. */
interface Opening {
  path: string
  address: string
  leadsTo?: string
}

// A flaw counts once it has outlasted both without a request: a busy machine gives few looks in that time.
const QUIET_MS = 4000
const QUIET_LOOKS = 20
/** For a page that never stops asking. */
const MOST_MS = 40_000

/** Runs in the page: what is wrong with the screen once the work at hand is drawn. */
async function flawsOnScreen(expected?: string) {
  const frame = () => new Promise(requestAnimationFrame)
  await frame()
  await new Promise((idle) => requestIdleCallback(idle, { timeout: 500 }))
  await frame()

  const page = [...document.querySelectorAll<HTMLElement>('.app-page:not(.covered):not([inert])')].at(-1)
  if (!page) return ['blank: the app did not start']
  const scroller = page.querySelector('.page-scroll')!
  const isSeen = (element: Element, below = 0) => {
    const { top, bottom, left, right, width, height } = element.getBoundingClientRect()
    const isOnScreen = width && height && bottom > below && top < innerHeight && right > 0 && left < innerWidth
    return isOnScreen && element.checkVisibility({ visibilityProperty: true })
  }
  const says = (element: Element) =>
    element.matches('img, svg, canvas, video, iframe, input, textarea') ||
    (element.matches('.van-icon, [aria-busy]') && element.clientHeight > 48) ||
    [...element.childNodes].some((node) => node instanceof Text && node.data.trim())
  // A title bar alone is no content, also when the page draws it.
  const TITLE_BAR = 52
  const waits = '.van-loading, .van-skeleton, .page-spinner.turning, [aria-busy=true]'

  const hasContent = [...scroller.querySelectorAll('*')].some((one) => says(one) && isSeen(one, TITLE_BAR))

  const flaws: string[] = []
  if (expected && page.dataset.path !== expected) flaws.push(`shows ${page.dataset.path} in place of ${expected}`)
  if (page.querySelector('.page-failed')) flaws.push('its code did not load')
  const waiting = [...document.querySelectorAll(waits)].find((one) => isSeen(one) && !one.closest('[data-waits]'))
  if (waiting) flaws.push(`endless waiting: .${waiting.classList[0]} in .${waiting.parentElement!.classList[0]}`)
  else if (!hasContent && !page.querySelector('[data-bare]')) flaws.push('blank')
  const sizeOf = (element: Element) => parseFloat(getComputedStyle(element).fontSize)
  const hasWords = ({ childNodes }: Element) => [...childNodes].some((one) => one instanceof Text && one.data.trim())
  // Words of 0 px are for screen readers alone.
  const tiny = [...page.querySelectorAll('*')].find(
    (one) => sizeOf(one) > 0 && sizeOf(one) < 12 && hasWords(one) && isSeen(one),
  )
  if (tiny) flaws.push(`text of ${sizeOf(tiny)} px: ${tiny.textContent!.trim().slice(0, 20)}`)
  if (scroller.scrollWidth > scroller.clientWidth + 1)
    flaws.push(`${scroller.scrollWidth} px wide on a screen of ${scroller.clientWidth}`)
  return flaws
}

/** One tab that opens page after page, each as on a fresh phone: far less work than a new tab for each. */
export async function openTab(browser: Browser, baseURL: string, width = PHONE.viewport.width) {
  const context = await browser.newContext({ ...PHONE, viewport: { ...PHONE.viewport, width }, baseURL })
  const page = await context.newPage()
  const faults: string[] = []
  watchFaults(context, faults)

  const open = new Set<Request>()
  let started = 0
  page.on('request', (request) => {
    const isAwaited = /^(document|script|stylesheet|fetch|xhr)$/.test(request.resourceType())
    if (!isAwaited || !request.url().startsWith(baseURL) || request.url().includes('/socket.io/')) return
    open.add(request)
    started++
  })
  page.on('requestfinished', (request) => open.delete(request))
  page.on('requestfailed', (request) => open.delete(request))

  /** Looks until the page is sound with no request open, or has stayed wrong for long enough. */
  async function settled(expected?: string) {
    const end = Date.now() + MOST_MS
    const first = started
    let quiet = { since: Date.now(), looks: 0 }
    for (;;) {
      const isOver = Date.now() > end
      const before = open.size ? -1 : started
      const flaws =
        open.size && !isOver ? [] : await page.evaluate(flawsOnScreen, expected).catch((error) => [`${error}`])
      if (isOver)
        return [
          ...flaws,
          `${started - first} requests, and no end`,
          ...[...open].map((one) => `no answer to ${one.url()}`),
        ]
      if (before !== started) quiet = { since: Date.now(), looks: 0 }
      else if (!flaws.length || faults.length) return flaws
      else if (++quiet.looks > QUIET_LOOKS && Date.now() - quiet.since > QUIET_MS) return flaws
      await pause(flaws.length ? 100 : 20)
    }
  }

  /** Leaves the app, which may write once more as it goes, and then empties the phone. */
  async function wipe() {
    await page.goto('/icons/app.webp')
    await page.evaluate(() => (localStorage.clear(), sessionStorage.clear()))
    await context.clearCookies()
    open.clear()
    faults.length = 0
  }

  const openings: Opening[] = await (await context.request.get('/demo/pages')).json()

  /** Opens a page in a new world and answers what is wrong with it. With knobs it may lead anywhere. */
  async function visit(path: string, knobs?: Knobs, as = '') {
    const { address, leadsTo = path } = openings.find((opening) => opening.path === path)!
    await wipe()
    await setKnobs(context, baseURL, { ...newWorld(), ...knobs })
    await page.goto(address + as, { waitUntil: 'commit' })
    const flaws = await settled(knobs ? undefined : leadsTo)
    return [...new Set([...faults, ...flaws])]
  }

  /** A guest is sent to the login, and one "back" leads out of it. */
  async function visitAsGuest(path: string) {
    const flaws = await visit(path, {}, '&mobile=guest')
    const login = front(page).and(page.locator('[data-path*="/public/login"]'))
    if (flaws.length || !(await login.count())) return [...flaws, 'no login']
    await page.goBack()
    const after = await settled()
    return (await login.count()) ? ['"back" leads to the login again'] : [...faults, ...after]
  }

  return { page, visit, visitAsGuest, canOpen: (path: string) => openings.some((opening) => opening.path === path) }
}

export type Tab = Awaited<ReturnType<typeof openTab>>
