import { readdirSync } from 'node:fs'
import { test as base, expect } from '@playwright/test'
import { pages, type PageSettings } from '../src/config/pages'
import type { Knobs } from './support/phone'
import { openBrowserTab, type Tab } from './support/tab'

const test = base.extend<object, { tab: Tab }>({
  tab: [
    async ({ browser }, use, { project }) => {
      const tab = await openBrowserTab(browser, project.use.baseURL!, 360)
      await use(tab)
      await tab.page.context().close()
    },
    { scope: 'worker' },
  ],
})

// Enough to open a page several times on a busy machine.
test.describe.configure({ timeout: 240_000 })
test.use({ screenshot: 'off' })

const built = readdirSync('src/routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.vue'))
  .map((file) => `/${file.slice(0, -4)}`)
  .sort()

const responses: Record<string, Knobs | undefined> = {
  'normal responses': undefined,
  'empty lists': { count: 0, nulls: 1 },
  'data: null': { hollow: 1 },
  'failing responses': { fail: 1 },
}

// Two attributes mark deliberate exceptions. `data-waits`: endless loading. `data-bare`: a page that may have
// no content below its title bar.
for (const path of built) {
  test(path, async ({ tab }, info) => {
    expect(tab.canOpen(path), 'a built page needs an opening in demo/areas/<area>/index.ts').toBe(true)
    const found: string[] = []
    const settings: PageSettings = pages[path as keyof typeof pages]
    const guests = settings.members ? [['a guest', null] as const] : []
    for (const [name, knobs] of [...Object.entries(responses), ...guests]) {
      const flaws = await (knobs === null ? tab.visitAsGuest(path) : tab.visit(path, knobs))
      if (!flaws.length) continue
      const picture = info.outputPath(`${name.replace(/\W+/g, '-')}.png`)
      await tab.page.screenshot({ path: picture })
      found.push(`with ${name}: ${flaws.join('; ')}\n  ${picture}`)
      if (!knobs) break
    }
    if (found.length) throw Object.assign(new Error(found.join('\n')), { stack: '' })
  })
}
