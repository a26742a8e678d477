/*
 * Checks the pure functions of rankings and seckill with tables of inputs: button texts, the
 * choice of a stage, banner parsing and share paths.
 */
import { expect, test } from 'vitest'
import type { SeckillRow, SeckillStage } from '@/api/promotion/front/seckill'
import { rankAddress } from './ranks'
import { bannerEntries, firstStage, shopWord, zoneWord } from './seckill'

test.each([
  [{ state: 2 }, '立即抢购', '去抢购'],
  [{ state: 2, secKillProgress: '100%' }, '已抢光', '已抢完'],
  [{ state: 3 }, '已结束', undefined],
  [{ state: 1 }, '预约抢购', '设置提醒'],
  [{ state: 1, isRemind: true }, '已预约抢购', '取消提醒'],
  [{ state: 1, productStock: 0 }, '已抢光', '设置提醒'],
])('the button of the seckill row %o says "%s" in the zone and "%s" in a shop', (more, inZone, inShop) => {
  // The defaults describe a row in stock, so only the fields named in a case decide its text.
  const row = { secKillProgress: '10%', seckillStock: 5, productStock: 5, ...more } as SeckillRow
  expect([zoneWord(row)?.text, shopWord(row)?.text]).toEqual([inZone, inShop])
})

// Stage ids are the positions in the list. The text "2" matches id 2, while the unknown "9" falls
// back to the running stage at position 1.
test.each([
  [[3, 2, 2, 1], undefined, 2],
  [[3, 2, 1], '2', 2],
  [[3, 2, 1], '9', 1],
  [[3, 1], undefined, 0],
])('of stages with the states %j, opened with stage %s, stage %i is selected', (states, entered, selected) => {
  const stages = states.map((state, stageId) => ({ state, stageId }) as SeckillStage)
  expect(firstStage(stages, entered)?.stageId).toBe(selected)
})

// The four texts end at different points: the default "[]", the parse error, the array check and
// the filter.
test.each(['', '{', '{}', '[null,{"imgUrl":""}]'])('the banner text %j contains no slides', (text) =>
  expect(bannerEntries(text)).toEqual([]),
)

test('the link to a shared ranking contains the topic chain', () => {
  const chain = { isJinGang: 1, zhuangTiIds: '7,21', navigationId: '3' }
  expect(rankAddress()).toBe('standard/rank/aggr')
  // Without a ranking id, the chain alone forms the query.
  expect(rankAddress(undefined, chain)).toBe('standard/rank/aggr?isJinGang=1&zhuangTiIds=7,21&navigationId=3')
  expect(rankAddress('5', chain)).toBe('standard/rank/detail?rankId=5&isJinGang=1&zhuangTiIds=7,21&navigationId=3')
})
