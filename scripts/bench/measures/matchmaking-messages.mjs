import { repeat, RUNS } from '../steps.mjs'

const MESSAGES = 500

/** Runs in the page. Returns the longest frame until the card is drawn as read. */
const longestFrame = (card) =>
  new Promise((tell, fail) => {
    setTimeout(() => fail(new Error('the message was not marked read')), 15_000)
    let [last, longest, after] = [performance.now(), 0, 0]
    const frame = () => {
      const now = performance.now()
      ;[last, longest] = [now, Math.max(longest, now - last)]
      if (!card.classList.contains('unread') && ++after > 3) tell(longest)
      else requestAnimationFrame(frame)
    }
    requestAnimationFrame(frame)
  })

export default async function matchmakingMessages(phone) {
  const it = await phone({ count: MESSAGES })
  await it.open('/demo/enter?page=/ly/message/index')
  const cards = it.front.locator('.message')
  for (let held = 20; held < MESSAGES; held += 20) {
    await cards.nth(held - 1).waitFor({ state: 'attached' })
    await it.front.getByRole('button', { name: '加载更多' }).dispatchEvent('click')
  }
  await cards.nth(MESSAGES - 1).waitFor({ state: 'attached' })

  const runs = await repeat(RUNS, async () => {
    // Choose a message without a link, so that the list stays open.
    const card = await it.front.locator('.message.unread:not(:has(.van-icon-arrow))').first().elementHandle()
    // Rows get their real height only near the screen, which moves the card. So scroll to it several times.
    await repeat(3, async () => {
      await card.evaluate((element) => element.scrollIntoView({ block: 'center' }))
      await it.page.waitForTimeout(400)
    })
    const { x, y } = await card.boundingBox()
    const [ms] = await Promise.all([card.evaluate(longestFrame), it.tap(x + 150, y + 30)])
    return ms
  })
  await it.close()
  return [{ what: `${MESSAGES} messages: longest frame while one is marked read`, runs, unit: 'ms', aim: 50 }]
}
