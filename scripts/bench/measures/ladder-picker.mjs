/*
 * Opens the goods picker of a ladder activity again and again, and each time measures the tap that
 * opens it and then the tap that chooses a goods. It does so with 20 and with 2,000 goods.
 */
import { median, repeat, RUNS } from '../steps.mjs'

const ROW = '.app-page[data-path$="/stepGroup/goods"] article'

async function withGoods(phone, count) {
  const it = await phone({ count })
  const { page, front } = it
  await it.open('/demo/enter?side=seller&to=/seller_activity/stepGroup/add')
  const choices = []
  const openings = await repeat(RUNS, async () => {
    const add = front.getByRole('button', { name: '添加活动商品' })
    const [shown] = await it.about(() => add.tap(), 'fromTap', [ROW])
    await page.waitForTimeout(1000)
    const { x, y } = await front.locator('article').nth(2).boundingBox()
    // The second measure is collected on the side, because `repeat` gathers only what the callback
    // returns.
    choices.push(await it.about(() => it.tap(x + 200, y + 30), 'workOfTap'))
    await page.goBack()
    await page.waitForTimeout(1000)
    return shown
  })
  await it.close()
  return { opening: median(openings), choice: median(choices) }
}

export default async function ladderPicker(phone) {
  // The short list must run first, as it sets the aim: if it opens in 120 ms, the long one may
  // take 240.
  const few = await withGoods(phone, 20)
  const many = await withGoods(phone, 2000)
  return [
    {
      what: 'ladder picker, 2,000 goods: tap to first rows',
      median: many.opening,
      unit: 'ms',
      aim: Math.round(few.opening * 2),
    },
    { what: 'ladder picker, 2,000 goods: work to draw a choice', median: many.choice, unit: 'ms', aim: 17 },
  ]
}
