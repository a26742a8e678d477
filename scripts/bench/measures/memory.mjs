/*
 * Opens and closes a goods page 200 times, reads the heap, and does the same again on the same
 * phone. If closed pages stay in memory, the second reading is clearly larger than the first.
 */
import { DETAIL, goBack, openList, repeat, tapGoods } from '../steps.mjs'

export default async function memory(phone) {
  // Turn off the compilers: the machine code that they keep adding would count as memory.
  const it = await phone({ slower: 1, flags: ['--js-flags=--no-opt --no-maglev --no-sparkplug'] })
  await openList(it)
  const used = async () => {
    await it.page.waitForTimeout(1000)
    // Collect garbage first, so that only objects still in use count.
    await it.cdp.send('HeapProfiler.collectGarbage')
    return (await it.cdp.send('Runtime.getHeapUsage')).usedSize
  }
  const round = async () => {
    await repeat(200, async (at) => {
      await it.about(() => tapGoods(it, at), 'fromTap', [`${DETAIL} footer`])
      await it.page.waitForTimeout(250)
      await goBack(it)
      await it.page.waitForTimeout(50)
    })
    return used()
  }
  // The rounds must run in this order: the first reading follows 200 visits, the second 400.
  const [first, second] = [await round(), await round()]
  await it.close()
  return [{ what: 'memory after 400 pages opened and closed against 200', median: second / first, aim: 1.05 }]
}
