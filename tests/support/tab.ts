import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, Request } from '@playwright/test'
import { front, newWorld, PHONE, setKnobs, watchFaults, type Knobs } from './phone'

/** An entry of the list at `/demo/pages`. */
interface Opening {
  path: string
  address: string
  leadsTo?: string
}

// A flaw is reported if it lasts for this time and this many checks. A busy machine manages few checks in that time.
const QUIET_MS = 4000
const QUIET_CHECKS = 20
/** The limit for a page that never stops sending requests. */
const MAX_MS = 40_000

/** Returns the flaws on the screen once the browser has drawn it. Runs in the page. */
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
  const isContent = (element: Element) =>
    element.matches('img, svg, canvas, video, iframe, input, textarea') ||
    (element.matches('.van-icon, [aria-busy]') && element.clientHeight > 48) ||
    [...element.childNodes].some((node) => node instanceof Text && node.data.trim())
  // A title bar alone is no content, even if the page draws it itself.
  const TITLE_BAR = 52
  const waits = '.van-loading, .van-skeleton, .page-spinner.turning, [aria-busy=true]'

  const hasContent = [...scroller.querySelectorAll('*')].some((one) => isContent(one) && isSeen(one, TITLE_BAR))

  const flaws: string[] = []
  if (expected && page.dataset.path !== expected) flaws.push(`shows ${page.dataset.path} in place of ${expected}`)
  if (page.querySelector('.page-failed')) flaws.push('its code did not load')
  const waiting = [...document.querySelectorAll(waits)].find((one) => isSeen(one) && !one.closest('[data-waits]'))
  if (waiting) flaws.push(`endless waiting: .${waiting.classList[0]} in .${waiting.parentElement!.classList[0]}`)
  else if (!hasContent && !page.querySelector('[data-bare]')) flaws.push('blank')
  const sizeOf = (element: Element) => parseFloat(getComputedStyle(element).fontSize)
  const hasWords = ({ childNodes }: Element) => [...childNodes].some((one) => one instanceof Text && one.data.trim())
  // Text of 0 px is only for screen readers.
  const tiny = [...page.querySelectorAll('*')].find(
    (one) => sizeOf(one) > 0 && sizeOf(one) < 12 && hasWords(one) && isSeen(one),
  )
  if (tiny) flaws.push(`text of ${sizeOf(tiny)} px: ${tiny.textContent!.trim().slice(0, 20)}`)
  if (scroller.scrollWidth > scroller.clientWidth + 1)
    flaws.push(`${scroller.scrollWidth} px wide on a screen of ${scroller.clientWidth}`)
  return flaws
}

/** Opens page after page in one tab, each as on a fresh phone. A new tab for each page would be slower. */
export async function openBrowserTab(browser: Browser, baseURL: string, width = PHONE.viewport.width) {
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

  /** Checks until there is no flaw and no open request, or until a flaw has lasted long enough. Returns the flaws. */
  async function lastingFlaws(expected?: string) {
    const end = Date.now() + MAX_MS
    const first = started
    let quiet = { since: Date.now(), checks: 0 }
    for (;;) {
      const isOver = Date.now() > end
      const before = open.size ? -1 : started
      const flaws =
        open.size && !isOver ? [] : await page.evaluate(flawsOnScreen, expected).catch((error) => [`${error}`])
      if (isOver)
        return [
          ...flaws,
          `still loading after ${started - first} requests`,
          ...[...open].map((one) => `no response to ${one.url()}`),
        ]
      if (before !== started) quiet = { since: Date.now(), checks: 0 }
      else if (!flaws.length || faults.length) return flaws
      else if (++quiet.checks > QUIET_CHECKS && Date.now() - quiet.since > QUIET_MS) return flaws
      await pause(flaws.length ? 100 : 20)
    }
  }

  /** Leaves the app, which may still write its state, and then clears the phone’s storage. */
  async function wipe() {
    await page.goto('/icons/app.webp')
    await page.evaluate(() => (localStorage.clear(), sessionStorage.clear()))
    await context.clearCookies()
    open.clear()
    faults.length = 0
  }

  const openings: Opening[] = await (await context.request.get('/demo/pages')).json()

  /** Opens a page with new demo data and returns its flaws. With `knobs`, the page may redirect. */
  async function visit(path: string, knobs?: Knobs, as = '') {
    const { address, leadsTo = path } = openings.find((opening) => opening.path === path)!
    await wipe()
    await setKnobs(context, baseURL, { ...newWorld(), ...knobs })
    await page.goto(address + as, { waitUntil: 'commit' })
    const flaws = await lastingFlaws(knobs ? undefined : leadsTo)
    return [...new Set([...faults, ...flaws])]
  }

  /** Opens a page as a guest: the login must appear, and one "back" must leave it. */
  async function visitAsGuest(path: string) {
    const flaws = await visit(path, {}, '&mobile=guest')
    const login = front(page).and(page.locator('[data-path*="/public/login"]'))
    if (flaws.length || !(await login.count())) return [...flaws, 'no login']
    await page.goBack()
    const after = await lastingFlaws()
    return (await login.count()) ? ['"back" leads to the login again'] : [...faults, ...after]
  }

  return { page, visit, visitAsGuest, canOpen: (path: string) => openings.some((opening) => opening.path === path) }
}

export type Tab = Awaited<ReturnType<typeof openBrowserTab>>
