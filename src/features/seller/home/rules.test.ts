import { expect, test } from 'vitest'
import { figureGroups, linkOf, menuOf, scannedOrderPage, toolsOf } from './rules'

const labels = (rows: { label: string }[]) => rows.map(({ label }) => label).join(' ')

test.each([
  [undefined, '订单核销'],
  [2, '活动管理 财务管理 物流管理 地址管理 评价管理 订单核销'],
  [3, '活动管理 评价管理 单位会员 订单核销'],
  [100, '活动管理 财务管理 物流管理 地址管理 评价管理 二维码管理 订单核销'],
])('a shop of type %s has the tools "%s"', (type, tools) => expect(labels(toolsOf(type))).toBe(tools))

test('a union shop has figures of unit members, and no menu entry for business categories', () => {
  expect(labels(menuOf(3))).toBe('网店信息 网店分类 平台协议 设置')
  expect(figureGroups({}, 3)[3].figures.map(({ value }) => value)).toEqual(['0', '0', '0', '0', '0'])
})

test('amounts have two decimals, and a missing figure is 0', () => {
  const [trade] = figureGroups({ sellerTodaySummary: { orderSubmitNum: 7, orderPayNum: null, orderSubmitAmount: 0 } })
  expect(trade.figures.map(({ value }) => value)).toEqual(['7', '0', '0.00', '0'])
})

test.each([
  ['/seller_order/detail?orderSn=2026001&onlyOwner=1', true],
  ['/seller_order/detail?orderSn=2026001&amp;onlyOwner=1', true],
  ['/seller_order/detail?orderSn=2026001', false],
  ['/seller_order/detail?orderSn=2026001&onlyOwner=0', false],
  ['/seller_order/detail?orderSn=1%26from%3Dx&onlyOwner=1', false],
  ['/seller_order/detail?orderSn=2026001&onlyOwner=1&from=x', false],
  ['/pages/index/webview?url=https://evil.example&orderSn=2026001&onlyOwner=1', false],
  ['你好', false],
])('scanning "%s" opens an order: %s', (text, opens) =>
  expect(scannedOrderPage(text)).toEqual(
    opens ? { path: '/seller_order/detail', query: { orderSn: '2026001', onlyOwner: '1' } } : undefined,
  ),
)

test.each(['{type:', '', 'null', '7'])('a message link that reads "%s" is ignored', (text) =>
  expect(linkOf(text)).toBeUndefined(),
)
