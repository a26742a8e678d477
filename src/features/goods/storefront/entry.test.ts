import { expect, test } from 'vitest'
import { posterOf, readPoster, readQuery } from './entry'

const scene = (text: string) => ({ scene: encodeURIComponent(encodeURIComponent(text)) })

test.each<[string, Record<string, string>, object, string]>([
  ['a link', { productId: '1', goodsId: '2', u: '%E4%B9%99', promotionId: '' }, { productId: '1', goodsId: '2' }, '乙'],
  ['a code with two ids', scene('1,2'), { productId: '1', goodsId: '2' }, ''],
  ['a code with the promoter in third place', scene('1,2,9'), { productId: '1', goodsId: '2', promotionId: '9' }, '9'],
  ['a code with a promotion', scene('1,2,9,104'), { promotionId: '9', promotionType: '104' }, ''],
  ['a code with all parts', scene('1,2,9,104,77,1'), { promotionId: '9' }, '77'],
  [
    'a cash-back queue',
    { freeQueueId: '5', freeQueueActivity: '602', promotionId: '3' },
    { promotionId: '5', promotionType: '602' },
    '',
  ],
  [
    'a queue of another kind than cash-back',
    { freeQueueId: '5', freeQueueActivity: '1', promotionId: '3' },
    { promotionId: '3' },
    '',
  ],
])('ids, activity and promoter are read from %s', (_, query, preParam, spreaderMemberId) => {
  const entry = readQuery(query)
  expect(entry).toMatchObject({ preParam, spreaderMemberId, payOffline: null })
  expect(posterOf(query)).toBeUndefined()
})

test('a 0 in a code or a link means that there is no union shop or no activity', () => {
  expect(readQuery(scene('1,2,0,0,77'))).toMatchObject({ spreaderMemberId: '77' })
  const codes = readPoster({}, { productId: 1, goodsId: 2, promotionId: 0, promotionType: 0, unionStoreId: 0 })
  expect(codes.preParam).toEqual({ productId: '1', goodsId: '2' })
  const ofCoins = { productId: '1', promotionPacketId: '0' }
  expect(readQuery({ ...ofCoins, unionStoreId: '0', promotionId: '0' }).preParam).toEqual(ofCoins)
})

test('goods that are paid at the shop open the payment page instead of the goods page', () => {
  const to = (entry: ReturnType<typeof readQuery>) => (entry.payOffline as { query: object }).query
  const nothing = { goodsId: '', productId: '', storeName: '', isLong: 0, promotionId: '', promotionType: '' }
  expect(to(readQuery({ isVirtualGoods: '4', goodsId: '2', freeQueueId: '5', freeQueueActivity: '602' }))).toEqual({
    ...nothing,
    goodsId: '2',
    promotionId: '5',
    promotionType: '602',
  })
  expect(to(readQuery(scene('1,2,,,,4,小店,1')))).toEqual({
    ...nothing,
    goodsId: '2',
    productId: '1',
    storeName: '小店',
    isLong: '1',
  })
  expect(to(readPoster({}, { isVirtualGoods: 4, goodsId: 2, payChannelType: 1 }))).toEqual({
    ...nothing,
    goodsId: '2',
    isLong: 1,
  })
})

test('a scanned poster sets the union shop, but no promoter', () => {
  expect(posterOf(scene('p88'))).toBe('p88')
  expect(readPoster(scene('p88'), { productId: 1, goodsId: 2, unionStoreId: 30 })).toMatchObject({
    preParam: { productId: '1', goodsId: '2', unionStoreId: '30' },
    spreaderMemberId: '',
  })
  expect(readPoster({}, null).preParam).toEqual({})
})
