/*
 * Tests how `paged` cuts pages and how `demo-count` shortens or lengthens a list, and that
 * `sameId` still matches the changed ids.
 */
import { expect, test } from 'vitest'
import { paged, sameId, type Knobs } from './core'

/**
 * Holds the special cases for repetition: a `storeId` of 0 and an empty `orderSn`.
 */
const rows = [
  { goodsId: 1, orderSn: '202600000000900012', storeId: 0 },
  { goodsId: 2, orderSn: '202600000000900013', storeId: 7 },
  { goodsId: 3, orderSn: '', storeId: 7 },
]
/**
 * Without a count, the total is the number of rows.
 */
const page = (data: Record<string, unknown>, count?: number) => paged({ data, knobs: { count } as Knobs }, rows)

test.each([
  [{}, undefined, [1, 2, 3], 3],
  [{ current: '2', pageSize: '2' }, undefined, [3], 3],
  [{ current: 3, pageSize: 2 }, undefined, [], 3],
  [{ pageSize: 2 }, 0, [], 0],
  [{ pageSize: 2 }, 1, [1], 1],
])('the query %j with demo-count %s returns the goods %j, and %s as the total', (data, count, goodsIds, total) => {
  const { list, pagination } = page(data, count)
  expect(list.map((row) => row.goodsId)).toEqual(goodsIds)
  expect(pagination.total).toBe(total)
})

test('a list lengthened by demo-count repeats its rows under new ids, which still find the original rows', () => {
  const { list, pagination } = page({ current: 100, pageSize: 100 }, 10_000)
  expect([list.length, pagination.total]).toEqual([100, 10_000])
  // Joins the last and the first page: 200 different ids show that no round repeats another's.
  const ids = [...list, ...page({ pageSize: 100 }, 10_000).list].map((row) => row.goodsId)
  expect(new Set(ids).size).toBe(200)
  const [last] = list.slice(-1)
  // The last row has index 9999, which is row 0 in round 3333. Its id is 333300000000001, and the
  // remainder by 1e11 is 1 again.
  expect([sameId(last.goodsId, 1), sameId(last.goodsId, 2), sameId(last.orderSn, rows[0].orderSn)]).toEqual([
    true,
    false,
    true,
  ])
  // Only ids above 0 are raised, so 0 stays 0 in every round.
  expect(last.storeId).toBe(0)
})
