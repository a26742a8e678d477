/*
 * Swipes through 200 videos and checks that the player keeps few elements and little memory. The
 * heap is read after 50 swipes and again after 150 more, and the elements are counted at the end.
 */
import { repeat } from '../steps.mjs'

export default async function player(phone) {
  // Turn off the compilers: the machine code that they keep adding would count as memory.
  const it = await phone({ slower: 1, count: 10_000, flags: ['--js-flags=--no-opt --no-maglev --no-sparkplug'] })
  // `%3F` is an encoded question mark, so `video_id` stays part of the inner path.
  await it.open('/demo/enter?to=/extra/svideo/svideoPlay%3Fvideo_id=801')
  await it.page.waitForSelector('.work[data-place="1"] video', { state: 'attached' })
  async function swipe(times) {
    await repeat(times, () =>
      it.page.evaluate(async () => {
        // The work that is not inert is the current one. From place 7 the swipe goes to place 8.
        const next = `[data-place="${Number(document.querySelector('.work:not([inert])').dataset.place) + 1}"]`
        await bench.whenThere(`.cell${next}`)
        document.querySelector(`.cell${next}`).scrollIntoView()
        // Wait until the next work is active and has its video, or the following swipe would start
        // from the old place.
        await bench.whenThere(`.work${next}:not([inert]) video`)
      }),
    )
    await it.page.waitForTimeout(1000)
    await it.cdp.send('HeapProfiler.collectGarbage')
    return (await it.cdp.send('Runtime.getHeapUsage')).usedSize
  }
  const [early, late] = [await swipe(50), await swipe(150)]
  const [videos, cells] = [await it.page.locator('video').count(), await it.page.locator('.cell').count()]
  await it.close()
  return [
    { what: 'video elements in the player after 200 swipes', median: videos, aim: 3 },
    { what: 'cells in the player after 200 swipes', median: cells, aim: 50 },
    { what: 'memory of the player after 200 swipes against 50', median: late / early, aim: 1.2 },
  ]
}
