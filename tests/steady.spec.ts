import { expect, front, test } from './fixtures'

// Each of these texts is below parts of the page that load separately.
for (const [address, row] of [
  ['/standard/product/detail?goodsId=1001', '已选'],
  ['/standard/product/detail?goodsId=1007', '高山黄桃 做罐头也香'],
  // The presale of these goods has not begun, so the page shows the normal price.
  ['/standard/product/detail?goodsId=1087', '五仁月饼 真材实料 老师傅现烤'],
  ['/pages/user/user', '常用服务'],
  ['/region/active/index/index?active_id=1', '活动商品'],
])
  test(`"${row}" does not move on a member’s screen when responses arrive late`, async ({ page, enter, world }) => {
    await world({ delay: 800 })
    await enter(address)
    const place = async () => Math.round((await front(page).getByText(row, { exact: true }).boundingBox())!.y)
    await expect(front(page).getByText(row, { exact: true })).toBeVisible()
    const first = await place()
    await page.waitForLoadState('networkidle')
    expect(await place()).toBe(first)
  })
