import { expect, test } from 'vitest'
import type { DecoItem } from '@/components/deco/types'
import { areaCodes, seckillTime } from '@/features/decoration/blocks'
import { itemsOf, prepareItems } from '@/features/decoration/record'
import { goodsToMark, keepDrawn, limitText, markGoods } from './rules'

const item = (type: string, fields: object = {}): DecoItem => ({ type, ...fields })

test('navigation blocks that do not swipe are numbered; a notice gets the headline for its place on the page', () => {
  const nav = item('nav', { is_show: 1, show_set: 'no-turn' })
  const items = [
    nav,
    item('nav', { is_show: 1, show_set: 'turn' }),
    item('gonggao', { publication_type: 1, jump_type: 2, front_page_title: '开墟' }),
    nav,
  ]
  const headlines = [
    { id: 5, indexMark: '2_0' },
    { id: 6, indexMark: '2_0' },
    { id: 7, indexMark: '0_0' },
  ]
  const prepared = prepareItems(items, { headlines })
  expect(prepared.map(({ navIndex }) => navIndex)).toEqual([0, undefined, undefined, 1])
  expect(prepared[2]).toMatchObject({ headlinesId: 6, leadList: ['开墟'] })
  expect(prepareItems([item('gonggao', { publication_type: 1, jump_type: 0 })], {})[0].leadList).toBeUndefined()
})

test('phones of one brand show another picture for the promoter link', () => {
  const group = item('tupianzuhe', {
    data: [
      { url_type: 'goods', img: 'a' },
      { url_type: 'spreader_center', img: 'b' },
    ],
  })
  expect(prepareItems([group], {}, 'own.png')[0].data).toEqual([
    { url_type: 'goods', img: 'a' },
    { url_type: 'spreader_center', img: 'own.png', img_path: 'own.png' },
  ])
  expect(prepareItems([group], {})[0]).toBe(group)
})

test.each([
  ['{"a":1}', 0],
  ['[{"type":"nav"}]', 1],
  ['no JSON', 0],
  ['', 0],
])('a decoration with the data "%s" has %i items', (data, count) => {
  expect(itemsOf({ data })).toHaveLength(count)
})

test('incomplete entries are removed from their block', () => {
  const items = [
    { type: 'top_cat_nav', data: [null, { img: 'a' }] },
    { type: 'nav', data: [{ name: 7 }, 'x'] },
    { type: 'dapei', data: { info: '', img: 'a' } },
    { type: 'wengdian', data: { info: [null, { storeId: 1 }] } },
    { type: 'gonggao', info: { decoVillageMarketAreaList: [null] } },
    { type: 'more_tab', data: [{ info: {} }] },
  ]
  expect(itemsOf({ data: JSON.stringify(items) })).toEqual([
    { type: 'top_cat_nav', data: [{ img: 'a' }] },
    { type: 'nav', data: [{ name: '7' }] },
    { type: 'dapei', data: { info: [], img: 'a' } },
    { type: 'wengdian', data: { info: [{ storeId: 1 }] } },
    { type: 'gonggao', info: { decoVillageMarketAreaList: [] } },
    { type: 'more_tab', data: [{ info: [] }] },
  ])
})

test('the kinds of goods in tabs are requested by id; goods whose kind is unchanged keep their object', () => {
  const goods = [{ goodsId: 1 }, { goodsId: 2, isVirtualGoods: 1 }]
  const tabs = item('more_tab', {
    data: [
      { data_type: 'goods', ids: [1, 2], info: goods },
      { data_type: 'svideo', ids: [9] },
      { data_type: 'dapei', ids: '3' },
    ],
  })
  expect(goodsToMark([tabs, item('nav')])).toBe('1,2,3')
  const [first, second] = markGoods(
    [tabs],
    [
      { goodsId: '1', isVirtualGoods: 3 },
      { goodsId: 2, isVirtualGoods: 1 },
    ],
  )[0].data[0].info
  expect(first).toEqual({ goodsId: 1, isVirtualGoods: 3 })
  expect(second).toBe(goods[1])
})

test('blocks that are unchanged in a new decoration keep their object and its loaded contents', () => {
  const drawn = [item('a', { list: [1] }), item('b')]
  const { items, texts } = keepDrawn(
    [item('new'), item('a')],
    drawn,
    [item('a'), item('b')].map((one) => JSON.stringify(one)),
  )
  expect(items[1]).toBe(drawn[0])
  expect(items[0]).toEqual(item('new'))
  expect(keepDrawn([item('a')], items, texts).items[0]).toBe(drawn[0])
})

test.each([
  [
    'running',
    { state: '1', startTime: '2026-01-01 00:00:00', endTime: '2026-01-03 01:01:01' },
    { d: 1, h: 1, m: 1, s: 1 },
  ],
  [
    'announced',
    { state: '0', startTime: '2026-01-02 00:00:59', endTime: '2026-01-03 01:01:01' },
    { d: 0, h: 0, m: 0, s: 59 },
  ],
  ['over', { state: '1', endTime: '2026-01-01 00:00:00' }, { d: 0, h: 0, m: 0, s: 0 }],
  ['without end time', { state: '1', endTime: '' }, { d: 0, h: 0, m: 0, s: 0 }],
])('remaining time of a seckill that is %s', (_, seckill, parts) => {
  expect(seckillTime(seckill, new Date(2026, 0, 2).getTime())).toEqual(parts)
})

test('a request for headlines contains each region code once, sorted by level', () => {
  const areas = [{ level_id: '0_11_21' }, { level_id: '0_11_22__5' }]
  const notice = item('gonggao', { showLevel: 2, info: { decoVillageMarketAreaList: areas } })
  expect(areaCodes(notice)).toEqual({
    showLevel: 2,
    pageSize: 10000,
    provinceCode: '11',
    cityCode: '21,22',
    townCode: '5',
  })
})

test('a coupon tells how many of its kind one member may take', () => {
  const rest = '本次可领取一张墟券，请进入【领券中心】领取剩余墟券。'
  expect([1, 0, 3].map(limitText)).toEqual(['限领1张', `不限制领取次数，${rest}`, `限领3张，${rest}`])
})
