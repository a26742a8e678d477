import { readdirSync } from 'node:fs'
import { expect, front, test } from './fixtures'

/** What a page needs to be told; all others open without a query. */
const queries: Record<string, string> = {}

const built = readdirSync('src/routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.vue'))
  .map((file) => `/${file.slice(0, -4)}`)
  .sort()

for (const [answers, knobs] of [
  ['normal answers', {}],
  ['failing answers', { fail: 1 }],
] as const) {
  test.describe(answers, () => {
    for (const path of built) {
      test(path, async ({ page, world, faults }) => {
        await world({ state: 'signed-in', ...knobs })
        await page.goto(path + (queries[path] ?? ''))
        await expect(front(page)).toBeVisible()
        await page.waitForLoadState('networkidle')
        await page.waitForTimeout(200)
        expect(faults).toEqual([])
      })
    }
  })
}
