/*
 * Checks which page a notice link opens, which links open nothing, and which line breaks are
 * removed from a text.
 */
import { expect, test } from 'vitest'
import { removeBr, targetOf } from './rules'

// "constructor" must not find a member that plain objects inherit. The text 'null' is valid JSON,
// but has no `type` to read.
test.each([
  ['{"type":"order_news","orderSn":"7"}', { path: '/expackage/order/detail', query: { orderSn: '7' } }],
  [
    '{"type":"order_new","orderSn":"7","orderType":"integral_order"}',
    { path: '/standard/point/order/detail', query: { orderSn: '7' } },
  ],
  ['{"type":"constructor"}', undefined],
  ['{"type":', undefined],
  ['null', undefined],
  [null, undefined],
])('a notice with the link %s opens %j', (link, target) => expect(targetOf(link)).toEqual(target))

test('line breaks written as visible characters are removed, real ones stay', () => {
  expect(removeBr('甲\\r\\n乙↵丙\n丁')).toBe('甲乙丙\n丁')
})
