/*
 * Switches between two ways to pay in a shop and measures the work to show each choice. The first
 * run is a warm-up and is dropped.
 */
import { repeat, RUNS } from '../steps.mjs'

export default async function shopPay(phone) {
  const it = await phone({})
  // Without the encoding, `&productId` would end the value of `to`.
  await it.open(`/demo/enter?to=${encodeURIComponent('/expackage/order/pay_offline?goodsId=1690&productId=169001')}`)
  await it.front.getByLabel('金额').fill('68')
  await it.front.getByText('张可用').first().waitFor()
  await it.page.waitForTimeout(2000)
  const [, ...runs] = await repeat(RUNS + 1, async (at) => {
    const { x, y, width, height } = await it.front
      .getByRole('radio')
      .nth((at + 1) % 2)
      .boundingBox()
    const ms = await it.about(() => it.tap(x + width / 2, y + height / 2), 'workOfTap')
    await it.page.waitForTimeout(600)
    return ms
  })
  await it.close()
  return [{ what: 'paying in a shop: work to show a chosen method', runs, unit: 'ms', aim: 17 }]
}
