import { chromium } from '@playwright/test'
import { findChromium } from '../install.mjs'

const SLOWER = 4

/** Runs in the page before its own scripts: tells when something can be seen. */
function watchScreen(first) {
  const painted = (tell) => requestAnimationFrame(() => setTimeout(() => tell(performance.now())))
  const whenThere = (selector, tell) =>
    requestAnimationFrame(() => {
      const found = document.querySelector(selector)
      if (found?.getBoundingClientRect().height) setTimeout(() => tell(performance.now()))
      else whenThere(selector, tell)
    })
  window.bench = {
    painted: () => new Promise(painted),
    whenThere: (selector) => new Promise((tell) => whenThere(selector, tell)),
    /** Milliseconds from the next tap until the selector is on screen. */
    fromTap: (selector) =>
      new Promise((tell) =>
        addEventListener('click', ({ timeStamp }) => whenThere(selector, (at) => tell(at - timeStamp)), { capture: true, once: true }),
      ),
  }
  if (first) window.bench.first = window.bench.whenThere(first)
}

export async function startPhones(url) {
  const browser = await chromium.launch({ executablePath: findChromium() })
  let worlds = 0

  /** A fresh phone that has passed consent and guide, with a market of its own. */
  async function phone({ slower = SLOWER, first = '', ...knobs } = {}) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true })
    const cookies = Object.entries({ world: `bench-${++worlds}`, ...knobs })
    await context.addCookies(cookies.map(([name, value]) => ({ name: `demo-${name}`, value: String(value), url })))
    await context.addInitScript(() => {
      localStorage.setItem('osAgree', '1')
      localStorage.setItem('appGuide', 'true')
    })
    await context.addInitScript(watchScreen, first)
    const page = await context.newPage()
    const cdp = await context.newCDPSession(page)
    await cdp.send('Performance.enable', { timeDomain: 'threadTicks' })
    if (slower > 1) await cdp.send('Emulation.setCPUThrottlingRate', { rate: slower })

    return {
      page,
      cdp,
      open: (path) => page.goto(url + path),
      close: () => context.close(),
      front: page.locator('.app-page:not(.covered)').last(),
      /** Processor seconds of the page so far, whatever else the machine does. */
      async worked() {
        const { metrics } = await cdp.send('Performance.getMetrics')
        return Object.fromEntries(metrics.map(({ name, value }) => [name, value]))
      },
    }
  }
  return { phone, close: () => browser.close() }
}
