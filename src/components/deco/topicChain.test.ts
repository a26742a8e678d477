/*
 * Checks how a chain of opened topics is passed on by widgets, extended by tapped links and
 * reported by an add to the cart. A case usually stores a chain, calls one function and compares
 * the returned keys. Reading the storage afterwards shows that topicChain leaves the chain alone,
 * while handOnTopicChain rewrites it.
 */
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { cartTopic, handOnTopicChain, topicChain } from './topicChain'

beforeEach(() => storage.clear())

const stored = (...zhuangTiIds: (number | string)[]) => storage.set('saveJinGang', { zhuangTiIds, navigationId: 5 })

// [widget, page properties, stored topic ids, topic ids passed on]
test.each([
  ['list', { decoId: 16 }, [11], '11,16'],
  ['list', { decoId: 16 }, [11, 12, 13, 14], '11,12,13,14'],
  ['list', { decoId: 16, home_zhuangti_id: 7 }, [11], '7'],
  ['list', { decoId: 11 }, [11], '11'],
  ['list', { decoId: '' }, [11], '11'],
  ['goodsCard', { decoId: 16 }, [11], '11'],
  ['goodsCard', { decoId: 16, parentJinGang: 1 }, [11], '11,16'],
  ['goodsCard', { decoId: 16, parentJinGang: 1 }, [11, 12, 13, 14], '11,12,13,14,16'],
  ['goodsCard', { decoId: 16, home_zhuangti_id: 7 }, [11], '11'],
  ['otherCard', { decoId: 16, parentJinGang: 1 }, [11], '11'],
] as const)('widget %s on page %o with the stored topics %o passes on %s', (user, place, ids, handed) => {
  stored(...ids)
  // A list adds topic 16 to [11] but stops at four ids. A goods card adds it only with
  // parentJinGang, then even as the fifth. An empty decoId is appended and removed again, which
  // leaves '11'.
  expect(topicChain(user, { isJinGang: 1, ...place })).toEqual({ isJinGang: 1, zhuangTiIds: handed, navigationId: 5 })
  expect(storage.get<{ zhuangTiIds: string[] }>('saveJinGang')!.zhuangTiIds).toEqual(ids)
  expect(topicChain(user, place)).toEqual({})
})

test('without a stored topic chain, a list starts one, but a goods card passes on no topics', () => {
  expect(topicChain('list', { isJinGang: 1, decoId: 16 })).toEqual({
    isJinGang: 1,
    zhuangTiIds: '16',
    navigationId: '',
  })
  expect(topicChain('goodsCard', { isJinGang: 1, decoId: 16 })).toEqual({ isJinGang: 1 })
})

/**
 * Id 12 differs from the stored 5, so the results show that the tapped entry's id wins.
 */
const tapped = { navigationId: 12, kingkong: true }

// [page properties, tapped entry, stored topic ids, topic ids passed on, whether the opened page may extend the chain]
test.each([
  [{ home_zhuangti_id: 7 }, tapped, [11], '7', 1],
  [{ home_zhuangti_id: 7 }, { ...tapped, kingkong: false }, [], '7', 0],
  [{ isJinGang: 1, parentJinGang: 1, decoId: 16 }, tapped, [11], '11,16', 1],
  [{ isJinGang: 1, parentJinGang: 1, decoId: '11' }, tapped, [11], '11,11', 1],
  [{ isJinGang: 1, parentJinGang: 1, decoId: 16 }, tapped, [11, 12, 13, 14], '11,12,13,14', 1],
  [{ isJinGang: 1, decoId: 16 }, tapped, [11], '11', 0],
  [{ isJinGang: 1, decoId: 16 }, { ...tapped, extendable: true }, [11], '11', 1],
  [{ isJinGang: 1, decoId: 16 }, tapped, [11, ','], '11', 0],
])('a link on %o (%o) with stored topics %o passes on %s', (place, what, ids, handed, parentJinGang) => {
  stored(...ids)
  // The string '11' is not equal to the stored number 11, hence '11,11'. A trailing ',' is
  // dropped. Without kingkong, parentJinGang is 0 even for a link on the home tab.
  expect(handOnTopicChain(place, what)).toEqual({ isJinGang: 1, zhuangTiIds: handed, navigationId: 12, parentJinGang })
  expect(storage.get('saveJinGang')).toMatchObject({ navigationId: 12 })
  expect(storage.get<{ zhuangTiIds: string[] }>('saveJinGang')!.zhuangTiIds.join(',')).toBe(handed)
})

test('a link outside a topic chain leaves the stored chain unchanged', () => {
  stored(11)
  expect(handOnTopicChain({ decoId: 16 }, tapped)).toEqual({})
  expect(storage.get('saveJinGang')).toEqual({ zhuangTiIds: [11], navigationId: 5 })
})

test.each([
  [[11, 12, 13, 14], 14],
  [[11], 16],
])('adding to the cart with the stored topics %o reports topic %i', (ids, decoId) => {
  // Topic 16 joins without a length limit. In [11, 12, 13, 14, 16] the fourth id, 14, is reported;
  // [11, 16] has no fourth, so the last one counts.
  stored(...ids)
  expect(cartTopic({ isJinGang: 1, decoId: 16 })).toEqual({ decoId, navigationId: 5 })
})
