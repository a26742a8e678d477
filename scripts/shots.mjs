// Takes screenshots of an area's pages and puts four of them on each sheet.
import { mkdirSync, readdirSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import sharp from 'sharp'
import { runnerImport } from 'vite'
import { findLightChromium } from './chromium.mjs'
import { pagesOf } from './pages.mjs'
import { serve } from './serve.mjs'

const USAGE = `Usage: npm run shots -- <area | page>… [--width 360] [--full] [--knobs count=0] [--out folder]
--full: the whole length of each page. --knobs: count=0 empties the lists, fail=1 makes all requests fail.`
const PER_SHEET = 4
const MAX_HEIGHT = 3000
const [GAP, LABEL] = [12, 40]

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    width: { type: 'string', default: '390' },
    full: { type: 'boolean' },
    knobs: { type: 'string' },
    out: { type: 'string', default: 'node_modules/.cache/shots' },
    help: { type: 'boolean' },
  },
})
/**
 * Text that is no number gives NaN, which shows the usage just as 0 does.
 */
const width = Number(values.width)
if (values.help || !width) {
  console.log(USAGE)
  process.exit(values.help ? 0 : 2)
}
/**
 * `count=0,fail=1` becomes `{ count: '0', fail: '1' }`. The values stay strings.
 */
const knobs = values.knobs && Object.fromEntries(values.knobs.split(',').map((pair) => pair.split('=')))

/**
 * Enlarges the window if the whole page is wanted, waits for pictures and fonts, and then restores
 * the size, so that the next page opens in a normal window.
 */
async function pictureOf(page) {
  const screen = page.viewportSize()
  if (values.full) {
    const hidden = await page.evaluate(() => {
      const boxes = document.querySelectorAll('.app-page:not(.covered):not([inert]) *')
      const scrolling = [...boxes].filter((box) => /auto|scroll/.test(getComputedStyle(box).overflowY))
      // Takes the box that hides the most. If it shows 700 of 2000 pixels, a window of 800 grows
      // by 1300 to 2100. The 0 serves pages without such a box.
      return Math.max(0, ...scrolling.map((box) => box.scrollHeight - box.clientHeight))
    })
    await page.setViewportSize({ width, height: Math.min(screen.height + hidden, MAX_HEIGHT) })
  }
  await page.evaluate(async () => {
    // Some pictures and popups appear shortly after the page.
    await new Promise((later) => setTimeout(later, 300))
    // Pictures below the window are left out, because those that load lazily might not arrive
    // while they are out of view.
    const drawn = [...document.images].filter((image) => image.getBoundingClientRect().top < innerHeight)
    const loaded = Promise.allSettled([document.fonts.ready, ...drawn.map((image) => image.decode())])
    // A broken picture does not stop the run, because `allSettled` ignores failures, and a slow
    // one delays it by 3 seconds at most.
    await Promise.race([loaded, new Promise((late) => setTimeout(late, 3000))])
  })
  const { height } = page.viewportSize()
  const picture = await page.screenshot({ animations: 'disabled' })
  await page.setViewportSize(screen)
  return { picture, height }
}

/**
 * Visits the pages one after another in a single tab. Pages that have no opening are reported and
 * get no picture.
 */
async function shoot(paths) {
  const url = await serve()
  const { openBrowserTab } = (await runnerImport('./tests/support/tab.ts')).module
  const browser = await chromium.launch({ executablePath: findLightChromium() })
  const shots = []
  try {
    const tab = await openBrowserTab(browser, url, width)
    for (const path of paths) {
      if (tab.canOpen(path)) shots.push({ path, flaws: await tab.visit(path, knobs), ...(await pictureOf(tab.page)) })
      else console.log(`${path} has no opening`)
    }
    return shots
  } finally {
    // Closes the browser after an error too. The server from `serve()` keeps running until the
    // process exits.
    await browser.close()
  }
}

function label({ path, flaws }) {
  // Replaces `<`, `&` and everything outside printable ASCII by spaces, because the text goes into
  // the SVG unescaped.
  const line = (y, fill, text) =>
    `<text y="${y}" fill="${fill}" font-family="sans-serif" font-size="14">${text.replace(/[^ -~]|[<&]/g, ' ')}</text>`
  const lines = line(16, '#fff', path) + line(33, '#ff9c8f', flaws.join('; ').slice(0, 80))
  return Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${LABEL}">${lines}</svg>`)
}

function sheet(shots) {
  // With a width of 390, the pictures start at 12, 414, 816 and 1218. `leftOf(4)` is 1620, the
  // width of a full sheet with its right gap.
  const leftOf = (at) => GAP + at * (width + GAP)
  // The tallest picture sets the height. Shorter ones leave the background visible below them.
  const height = LABEL + Math.max(...shots.map((shot) => shot.height)) + GAP
  return sharp({ create: { width: leftOf(shots.length), height, channels: 3, background: '#333' } }).composite(
    shots.flatMap((shot, at) => [
      { input: label(shot), left: leftOf(at), top: 0 },
      { input: shot.picture, left: leftOf(at), top: LABEL },
    ]),
  )
}

/**
 * A page that belongs to two of the named areas is photographed twice.
 */
const paths = positionals.flatMap(pagesOf)
if (!paths.length) {
  console.error(`No pages found.\n${USAGE}`)
  process.exit(2)
}
const shots = await shoot(paths)

mkdirSync(values.out, { recursive: true })
// Removes the sheets of earlier runs, as a run with fewer pages would leave some of them among the
// new ones. Other files in the folder stay.
for (const name of readdirSync(values.out)) if (/^sheet-\d+\.png$/.test(name)) rmSync(join(values.out, name))
// Nine pictures give three sheets, the last with a single picture. If no page could be opened, no
// sheet is written.
for (let at = 0; at < shots.length; at += PER_SHEET) {
  const own = shots.slice(at, at + PER_SHEET)
  const file = resolve(values.out, `sheet-${at / PER_SHEET + 1}.png`)
  await sheet(own).toFile(file)
  console.log([file, ...own.map(({ path, flaws }) => `  ${path}  ${flaws.join('; ')}`.trimEnd())].join('\n'))
}
// Ends the process explicitly, because the preview server is still listening and would keep it
// alive.
process.exit()
