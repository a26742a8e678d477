import { chromium } from '@playwright/test'
import { findChromium } from '../chromium.mjs'

const SLOWER = 4
const FINGER_MS = 80

/** Runs in the page before the app's scripts. Adds functions that measure when something is painted. */
function watchScreen(first) {
  const { port1, port2 } = new MessageChannel()
  const afterFrame = []
  port1.onmessage = () => afterFrame.splice(0).forEach((run) => run())
  const soon = (run) => {
    afterFrame.push(run)
    port2.postMessage('')
  }
  const painted = (tell) => requestAnimationFrame(() => soon(() => tell(performance.now())))
  const whenThere = (selector, tell) => {
    const look = () => {
      if (!document.querySelector(selector)) return
      watcher.disconnect()
      painted(tell)
    }
    const watcher = new MutationObserver(look)
    watcher.observe(document, { childList: true, subtree: true })
    look()
  }
  const nextTap = (act) => addEventListener('click', act, { capture: true, once: true })

  window.bench = {
    whenThere: (selector) => new Promise((tell) => whenThere(selector, tell)),
    /** Returns the milliseconds between the next tap and the moment when each selector is painted. */
    fromTap: (selectors) =>
      new Promise((tell) =>
        nextTap(({ timeStamp }) =>
          tell(
            Promise.all(selectors.map((one) => new Promise((there) => whenThere(one, (at) => there(at - timeStamp))))),
          ),
        ),
      ),
    /** Returns the milliseconds of work between the next tap and the frame that shows its result. */
    workOfTap: () =>
      new Promise((tell) =>
        nextTap(() => {
          const start = performance.now()
          let handled = 0
          soon(() => (handled ||= performance.now() - start))
          requestAnimationFrame(() => {
            const frame = performance.now()
            handled ||= frame - start
            soon(() => tell(handled + performance.now() - frame))
          })
        }),
      ),
    first: first && new Promise((tell) => whenThere(first, tell)),
  }
  if (first) void bench.first.then(() => console.debug('painted'))
}

export async function startPhones(url) {
  const launch = (args = []) => chromium.launch({ executablePath: findChromium(), args })
  const browser = await launch()
  let worlds = 0

  /**
   * Opens a phone with demo data of its own. Consent and guide are already done. In the page, `bench.first` resolves
   * when the selector `first` is painted. `flags` start a separate browser with these flags.
   */
  async function phone({ slower = SLOWER, first = '', flags, ...knobs } = {}) {
    const own = flags && (await launch(flags))
    const context = await (own ?? browser).newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
    })
    const cookies = Object.entries({ world: `bench-${process.pid}-${++worlds}`, ...knobs })
    await context.addCookies(cookies.map(([name, value]) => ({ name: `demo-${name}`, value: String(value), url })))
    await context.addInitScript(() => {
      localStorage.setItem('osAgree', '1')
      localStorage.setItem('appGuide', 'true')
    })
    await context.addInitScript(watchScreen, first)
    const page = await context.newPage()
    const cdp = await context.newCDPSession(page)
    await cdp.send('Performance.enable', { timeDomain: 'threadTicks' })
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: slower })

    return {
      page,
      cdp,
      open: (path) => page.goto(url + path),
      close: () => (own ?? context).close(),
      front: page.locator('.app-page:not(.covered):not([inert])').last(),
      /** Taps with a short hold. Playwright's `tap()` lifts the finger while the page still handles the touch. */
      async tap(x, y) {
        await cdp.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
        await page.waitForTimeout(FINGER_MS)
        await cdp.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
      },
      /** Calls the function `name` of `bench` in the page, then taps. Returns the function's result. */
      async about(tap, name, ...values) {
        await page.evaluate(([name, values]) => void (bench.told = bench[name](...values)), [name, values])
        await tap()
        return page.evaluate(() => bench.told)
      },
      /** Returns the processor seconds that the page has used. Other programs don't change this value. */
      async worked() {
        const { metrics } = await cdp.send('Performance.getMetrics')
        return metrics.find(({ name }) => name === 'TaskDuration').value
      },
    }
  }
  return { phone, close: () => browser.close() }
}
