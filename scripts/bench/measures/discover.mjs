import { median, repeat } from '../steps.mjs'

export default async function discover(phone) {
  const it = await phone({ slower: 1, count: 10_000 })
  await it.open('/demo/enter?to=/pages/index/information')
  await it.page.waitForURL('**/information')
  await it.page.evaluate(() => bench.whenThere('.wall article'))
  await it.page.waitForTimeout(1500)
  const costs = await repeat(32, async (at) => {
    const before = await it.worked()
    // The first column holds the first half of all articles. Each loaded page has its own `.piece` there.
    const pages = at + 2
    const last = `.column:first-child .piece:nth-child(${Math.ceil(pages / 2)}) article:nth-child(${pages % 2 ? 5 : 10})`
    await it.page.evaluate((last) => {
      const page = document.querySelector('.page-scroll')
      page.scrollTop = page.scrollHeight
      return bench.whenThere(last)
    }, last)
    await it.page.waitForTimeout(50)
    return (await it.worked()) - before
  })
  await it.close()
  // Compare medians of pages 2 to 7 and 28 to 33, because single values vary.
  return [
    {
      what: 'work to append page 30 of the discover wall against page 2',
      median: median(costs.slice(26)) / median(costs.slice(0, 6)),
      aim: 1.5,
    },
  ]
}
