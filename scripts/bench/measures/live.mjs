/**
 * Fills a live room with 5,000 lines, then sends 20 lines and 20 likes a second for ten seconds
 * while it counts long frames. Afterwards it checks that no hearts stay in the document.
 */
const SECONDS = 10

export default async function live(phone) {
  const it = await phone({ flags: ['--autoplay-policy=no-user-gesture-required'] })
  const { page } = it
  await it.open('/demo/enter?page=/extra/live/livePlay')
  await page.waitForFunction(() => document.querySelector('video')?.played.length)
  const say = (text, times) =>
    page.request.post(new URL('/demo/live-say', page.url()).href, {
      data: { liveId: 702, name: '梅婆婆', text, times },
    })
  // The last of the 5,000 lines is sent apart with its own text, so that the script can wait for
  // it.
  await say('带鱼还有吗？', 4999)
  await say('第五千句', 1)
  await page.getByText('第五千句').waitFor()
  await page.waitForTimeout(2000)

  await page.evaluate(() => {
    bench.long = 0
    new PerformanceObserver((list) => (bench.long += list.getEntries().length)).observe({
      type: 'long-animation-frame',
    })
    const heart = document.querySelector('[aria-label=点赞]')
    bench.taps = setInterval(() => heart.click(), 50)
  })
  const start = Date.now()
  for (let at = 1; at <= SECONDS * 20; at++) {
    await say(`第${at}句`, 1)
    await new Promise((resolve) => setTimeout(resolve, start + at * 50 - Date.now()))
  }
  // The comma first stops the likes and then returns the count.
  const long = await page.evaluate(() => (clearInterval(bench.taps), bench.long))
  await page.waitForTimeout(2500)
  const hearts = await page.locator('.heart').count()
  await it.close()
  return [
    {
      what: 'live room: frames over 50 ms with 5,000 lines, 20 lines and 20 likes a second',
      median: long,
      unit: 'frames',
      aim: 0,
    },
    { what: 'live room: hearts left in the document', median: hearts, unit: 'hearts', aim: 0 },
  ]
}
