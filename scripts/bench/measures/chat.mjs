/*
 * Opens a seller or buyer chat with a given length of history and measures two things: the work to
 * show one more message, and the changes to the rows while someone types. The same steps run with
 * 20 and then with 2,000 messages. The work is reported as the ratio of the two medians, so the
 * speed of the machine largely cancels out. The typing count comes from the long chat alone.
 */
import { median, repeat, RUNS } from '../steps.mjs'

/** Measures a chat whose first page of history has `count` messages. */
async function withMessages(phone, count) {
  const it = await phone({ state: 'long-chat', count })
  const { page } = it
  await it.open('/demo/enter?page=/standard/chat/detail')
  await page
    .locator('[role=log] article')
    .nth(count - 1)
    .waitFor({ timeout: 120_000 })
  await page.waitForTimeout(3000)

  const say = new URL('/demo/chat-say', page.url()).href
  // The first run is dropped as a warm-up, which leaves 2 * RUNS + 1 values. That number is odd,
  // so the median is one real run.
  const [, ...runs] = await repeat(2 * RUNS + 2, async (at) => {
    const before = await it.worked()
    await page.request.post(say, { data: { as: 'shop', memberId: 1001, storeId: 102, text: `第${at}句` } })
    // Wait without searching for the new row: the search itself costs work, and more in a long list.
    await page.waitForTimeout(700)
    return ((await it.worked()) - before) * 1000
  })
  // The index starts at 0. If 20 messages were loaded and 12 sent, 11 runs are kept and the last
  // row has index 31, which is 20 + 11.
  await page
    .locator('[role=log] article')
    .nth(count + runs.length)
    .waitFor()

  await page.evaluate(() => {
    bench.changes = 0
    const all = { subtree: true, childList: true, attributes: true, characterData: true }
    new MutationObserver(({ length }) => (bench.changes += length)).observe(document.querySelector('[role=log]'), all)
  })
  await page.locator('footer input').pressSequentially('hello')
  const changes = await page.evaluate(() => bench.changes)
  await it.close()
  return { work: median(runs), changes }
}

export default async function chat(phone) {
  const [short, long] = [await withMessages(phone, 20), await withMessages(phone, 2000)]
  return [
    {
      what: 'chat: work to show a new message, 2,000 loaded against 20',
      median: long.work / short.work,
      aim: 1.5,
    },
    { what: 'chat: changes to the rows while typing', median: long.changes, unit: 'changes', aim: 0 },
  ]
}
