/*
 * Taps goods in a list, one after another, and times how soon the detail page appears and how soon
 * its footer is there too. After each visit it goes back, so every run starts from the list.
 */
import { DETAIL, goBack, openList, repeat, RUNS, tapGoods } from '../steps.mjs'

export default async function goodsPage(phone) {
  const it = await phone()
  await openList(it)
  const [, ...runs] = await repeat(RUNS + 1, async (at) => {
    // The times come back in the order of the selectors: first the page, then its footer.
    const [frame, full] = await it.about(() => tapGoods(it, at), 'fromTap', [DETAIL, `${DETAIL} footer`])
    await it.page.waitForTimeout(1000)
    await goBack(it)
    await it.page.waitForTimeout(800)
    return { frame, full }
  })
  await it.close()
  return [
    {
      what: 'from a tap on a goods to the new page',
      runs: runs.map(({ frame }) => frame),
      unit: 'ms',
      aim: 100,
    },
    {
      what: 'from a tap on a goods to its whole first screen, opened before',
      runs: runs.map(({ full }) => full),
      unit: 'ms',
      aim: 100,
    },
  ]
}
