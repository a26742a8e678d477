// Tests the main user flows in WebKit, the browser engine of iPhones. It handles "back", videos and file inputs
// differently from Chromium.
import { spawn } from 'node:child_process'
import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { serve } from './serve.mjs'

const DRIVER = '/usr/bin/WebKitWebDriver'
const PATIENCE_MS = 20_000
/**
 * The port follows from the process id, so that parallel runs seldom collide: process 12345 gets
 * 4500 + 345 = 4845.
 */
const driverUrl = `http://127.0.0.1:${4500 + (process.pid % 500)}`

// Exits with code 0, so a machine without these programs doesn't count as a failure.
if (!existsSync(DRIVER) || !existsSync('/usr/bin/Xvfb')) {
  console.log('Skipped. Install webkit2gtk-driver and xvfb (Debian or Ubuntu) to run these tests.')
  process.exit()
}

async function call(path, body, method = 'POST') {
  const answer = await fetch(driverUrl + path, {
    method,
    body: method === 'POST' ? JSON.stringify(body ?? {}) : undefined,
  })
  // WebDriver wraps results and errors alike in `value`, so an error is recognised by its `error`
  // field.
  const { value } = await answer.json()
  if (value?.error) throw new Error(`${value.error} ${value.message}`)
  return value
}

/** Repeats `look` until it returns a value. */
async function until(what, look) {
  for (const end = Date.now() + PATIENCE_MS; ; await pause(100)) {
    // An error before the deadline counts as "not yet"; after it, the error itself is passed on.
    // Falsy results are retried too, so `look` must return something truthy.
    const found = await look().catch((error) => (Date.now() > end ? Promise.reject(error) : undefined))
    if (found) return found
    if (Date.now() > end) throw new Error(`not found: ${what}`)
  }
}

/** Runs in the page. Returns the last visible element with exactly this name, or else the smallest that contains it. */
function find(kind, name) {
  // Drops whitespace and private-use characters, which icon fonts use, so names to look for must
  // contain no spaces. An aria-label takes precedence over the text.
  const nameOf = (one) => (one.ariaLabel ?? one.textContent).replace(/[\ue000-\uf8ff\s]/g, '')
  const isSeen = (one) => one.checkVisibility({ visibilityProperty: true }) && !one.closest('[inert]')
  const found = [...document.querySelectorAll(kind)].filter((one) => nameOf(one).includes(name) && isSeen(one))
  const isSmallest = (one) => !found.some((other) => other !== one && one.contains(other))
  return found.findLast((one) => nameOf(one) === name) ?? found.findLast(isSmallest)
}

const app = await serve()
/**
 * `detached` gives the driver its own process group, so that the negative id on exit also ends
 * what xvfb-run started.
 */
const driver = spawn('xvfb-run', ['-a', DRIVER, `--port=${new URL(driverUrl).port}`], {
  detached: true,
  stdio: 'ignore',
})
process.on('exit', () => process.kill(-driver.pid))
// A signal would otherwise end the process without its "exit" handlers and leave the driver
// running.
for (const signal of ['SIGHUP', 'SIGINT']) process.on(signal, () => process.exit(1))

const { sessionId } = await until('the driver', () => call('/session', { capabilities: {} }))
const tab = (path, body, method) => call(`/session/${sessionId}/${path}`, body, method)
const open = (address) => tab('url', { url: app + address })
/**
 * The function is sent as source text, so it can use its arguments and the page's globals but no
 * variables of this module.
 */
const run = (work, ...args) => tab('execute/sync', { script: `return (${work})(...arguments)`, args })
/**
 * WebDriver returns an element as an object whose one value is its id. No match gives undefined,
 * which makes `until` try again.
 */
const element = (kind, name) => until(name, async () => Object.values((await run(find, kind, name)) ?? {})[0])
const tap = async (name, kind = 'button, a, [role=tab]') => {
  await element(kind, name)
  // Wait until the page stands still. The app also ignores taps that follow each other too fast.
  await pause(600)
  // A successful click answers null, which `until` would take for "not found", hence the
  // comparison. Each try looks the element up again, because a redraw may have replaced it.
  await until(name, async () => (await tab(`element/${await element(kind, name)}/click`)) === null)
}
const type = async (name, text, kind = 'input, textarea') => tab(`element/${await element(kind, name)}/value`, { text })
const shows = (path) =>
  until(path, () => run((path) => !!document.querySelector(`[data-path="${path}"]:not(.covered, [inert])`), path))

const ENTER = '\ue007'
const flows = {
  async 'back closes a page and leaves the app open'() {
    // Open the app by a link on another page.
    await run((href) => {
      document.body.replaceChildren(Object.assign(document.createElement('a'), { href, textContent: '打开' }))
    }, '/demo/enter?to=/pages/user/user')
    await tap('打开')
    await shows('/pages/user/user')
    await tap('设置')
    await shows('/user_middle/set/set')
    await tab('back')
    await shows('/pages/user/user')
  },

  async 'a product is found, ordered and paid for'() {
    await open('/demo/enter?to=/pages/search/search')
    await shows('/pages/search/search')
    // The empty name fits any visible field, and ENTER submits the search.
    await type('', `苹果${ENTER}`)
    await shows('/standard/product/list')
    await tap('红富士苹果', '*')
    await shows('/standard/product/detail')
    await tap('立即购买')
    await tap('立即购买', '.van-popup button')
    await tap('提交订单')
    await tap('余额支付', '*')
    await tap('立即支付')
    await type('支付密码', '246810')
    await tap('确认支付')
    await shows('/expackage/order/tradeSuccess')
  },

  async 'a document is uploaded'() {
    await open('/demo/enter?to=/seller_register/operate/index/companySettled&mobile=13800138020')
    await shows('/seller_register/operate/index/companySettled')
    // Fill the file input directly, because nobody could close the system's file dialog.
    await run(() => void (HTMLInputElement.prototype.click = () => {}))
    await tap('身份证头像面')
    await tap('从相册选择')
    const [field] = Object.values(
      await until('the picker', () => run(() => document.querySelector('input[type=file]'))),
    )
    // WebDriver fills a file input with an absolute path; this one is resolved from the working
    // directory, so start the script in the project's root.
    await tab(`element/${field}/value`, { text: resolve('public/icons/192.png') })
    await tap('确定')
    await element('button', '查看身份证头像面')
  },
}

try {
  // Consent and guide are already done.
  await open('/demo/')
  await run(() => void Object.assign(localStorage, { osAgree: '1', appGuide: 'true' }))
  for (const [name, walk] of Object.entries(flows)) {
    const start = Date.now()
    // A flow that passes returns undefined. A failed one sets the exit code, and the next still
    // runs.
    const failure = await walk().catch((error) => error)
    if (failure) process.exitCode = 1
    console.log(
      `${failure ? 'FAIL' : 'ok  '} ${name}, ${Math.round((Date.now() - start) / 1000)} s`,
      failure?.message ?? '',
    )
  }
} finally {
  // Ends the browser session. An error here is ignored so that it can't replace an earlier one.
  await tab('', undefined, 'DELETE').catch(() => {})
}
// The running driver would keep the process alive; exiting also triggers the handler that kills
// it.
process.exit()
