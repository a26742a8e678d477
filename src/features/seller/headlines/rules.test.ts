import { expect, test } from 'vitest'
import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import type { SellerHeadline } from '@/api/system/seller/headlines'
import { filterOf } from '@/components/lists/filters'
import {
  emptyLink,
  filterFields,
  formOf,
  linkMessage,
  reasonsOf,
  sentOf,
  sortMessage,
  targetOf,
  withGoods,
} from './rules'

const record = (more: Partial<SellerHeadline>) =>
  ({ clickType: 2, content: '正文', sort: 0, ...more }) as SellerHeadline

test('a text headline and a link headline each send only their own content', () => {
  const form = formOf(record({ urlType: 'keyword', urlInfo: '{"url":"蜂蜜"}' }))
  expect(sentOf(form)).toMatchObject({
    sort: '0',
    content: '',
    urlInfo: '{"info":"","url":"蜂蜜","url_type":"keyword"}',
  })
  expect(sentOf({ ...form, clickType: 1 })).toMatchObject({ content: '正文', urlInfo: '""', urlType: 'keyword' })
})

test.each(['""', '{broken', 'null', '7'])('a stored link or audit remark of %s counts as empty', (text) => {
  const broken = record({ urlType: 'goods', urlInfo: text, auditState: 2, headlinesAuditRemark: { passRemark: text } })
  expect([formOf(broken).urlInfo, targetOf(broken).value, reasonsOf(broken)]).toEqual([emptyLink(), '', []])
})

test('choosing the same goods again removes it', () => {
  const goods = { goodsId: 5, productId: 51 } as SellerGoodsListItem
  const chosen = withGoods(emptyLink('goods'), goods)
  expect(chosen).toMatchObject({ url: 5, info: { defaultProductId: 51 } })
  expect(withGoods(chosen, goods)).toEqual(emptyLink('goods'))
})

test.each([
  ['goods', '', '请选择商品'],
  ['keyword', ' ', '请输入关键字'],
  ['url', 'https://a.test', false],
  ['webShop', '', undefined],
])('checking a link of type "%s" to "%s" returns %s', (urlType, url, message) =>
  expect(linkMessage({ ...formOf(record({ urlType })), urlInfo: { ...emptyLink(urlType), url } })).toBe(message),
)

test('0 is a valid sort number and a valid state filter', () => {
  expect(['0', '-1', 'a'].map(sortMessage)).toEqual(['', '请输入大于0的排序值', '排序只能输入纯数字'])
  expect(filterOf(filterFields(false, []), { state: 0, auditState: 2 })).toEqual({ state: 0 })
})
