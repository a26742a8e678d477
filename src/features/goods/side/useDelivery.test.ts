/*
 * Checks how the delivery address follows a choice made on another page. The order page is
 * imitated by writing an address id to the storage and firing "show". The stubbed page object
 * hands over the function registered with `onLoaded`, so the test decides when the addresses load.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { rules } from '../promoter/rules'
import type { GoodsPage } from '../state'
import { goodsState } from '../testing'
import { useDelivery, type Delivery } from './useDelivery'

const HOME = { addressId: 1, isDefault: 1, addressAll: '红旗村', detailAddress: '12号' }
const FATHER = { addressId: 2, addressAll: '双桥镇', detailAddress: '粮站旁' }
const WORK = { addressId: 3, addressAll: '西湖区', detailAddress: '6楼' }
vi.mock('@/api/member/front/memberAddress', () => ({
  memberAddressList: async () => ({ state: 200, data: { list: [HOME, FATHER, WORK] } }),
}))
vi.mock('@/api/goods/front/goods', () => ({ goodsCalculateExpress: async () => ({ state: 200, data: 8 }) }))
vi.mock('@/utils/login', () => ({ isSignedIn: () => true }))

// Each case leaves a different choice on the goods page before the order page's choice arrives.
// The last one sets a region, which would otherwise hide any address.
test.each<[string, (delivery: Delivery) => void]>([
  ['nothing', () => {}],
  ['another address', (delivery) => delivery.checkAddress(FATHER)],
  ['a region', (delivery) => delivery.successSelectAddress([{ name: '福建省', code: '35' }])],
])('an address chosen on the order page replaces the one on the goods page, where %s was chosen', async (_, choose) => {
  storage.set('addressId', FATHER.addressId)
  const state = goodsState({ rules })
  let load: () => unknown = () => {}
  const goods = { state, onLoaded: (run: typeof load) => (load = run), onChosen() {} } as unknown as GoodsPage
  const { page, result, close } = onPage(() => useDelivery(goods))
  page.fire('show')
  // An order that is placed before the addresses have loaded uses the stored address.
  expect(state.sourceId).toBe(FATHER.addressId)
  // The stored address wins over HOME, although HOME is the default one.
  await load()
  expect(result.curAddress).toBe('双桥镇粮站旁')
  choose(result)

  storage.set('addressId', WORK.addressId)
  page.fire('show')
  expect([state.sourceId, result.curAddress]).toEqual([WORK.addressId, '西湖区6楼'])
  // A later load sets `sourceId` again from the list, and it must arrive at the same address.
  await load()
  expect([state.sourceId, result.curAddress]).toEqual([WORK.addressId, '西湖区6楼'])
  close()
})
