import { beforeEach, expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { storage } from '@/platform/storage'
import { session, useStore } from '@/store'
import { renewStores } from '@/store/define'
import { Refusal } from '@/utils/request'
import { completeLogin } from './completeLogin'
import { fillCart, guestCartInfo, leaveCartBehind, shortLine } from './guestCart'
import { bindPromoter } from './promoter'

const sent = vi.fn()
let isOffline = false
const leave = vi.fn()
const settled = () => new Promise((resolve) => setTimeout(resolve))
const page = { later: (_ms: number, act: () => void) => act() }
const record = { access_token: 'a', refresh_token: 'r', memberId: 7, spreaderMsg: '已绑定' }

beforeEach(() => {
  storage.clear()
  renewStores()
  sent.mockReset()
  leave.mockReset()
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (isOffline) throw new Error('no network')
    sent(new URL(url).pathname.split('/').at(-1), String(body))
    return new Response('{"state":200}')
  })
})

test('binding a member to a promoter is retried after a network failure, and done only once', async () => {
  storage.set('u', 'p1')
  isOffline = true
  await completeLogin(page, record, { leave })
  await settled()
  expect(storage.get('u')).toBe('p1')
  isOffline = false
  // Scanned codes contain "0" if there is no promoter.
  await bindPromoter('0')
  // The sellers' backend has no promoters.
  session.changeSide('storeMember')
  await bindPromoter()
  session.changeSide('member')
  expect(sent).not.toHaveBeenCalled()
  await bindPromoter()
  await bindPromoter()
  expect(sent.mock.calls).toEqual([['editRelation', 'spreaderMemberId=p1']])
})

test('a login binds the member to the promoter once, and removes the guest’s and the seller’s stored data', async () => {
  const gone = { u: 'p1', cart_list: {}, SELLER_INFO: {}, STORE_STATUS: 200 }
  for (const [key, value] of Object.entries(gone)) storage.set(key, value)
  await completeLogin(page, record, { isTuiShou: 1, report: 'activity', leave })
  await settled()
  expect(Object.keys(gone).filter((key) => key in localStorage)).toEqual([])
  expect(storage.get('tuiShouBindStatus')).toBe('已绑定')
  expect(storage.get('userInfo')!.loginTime! % 1000).toBe(0)
  expect(leave).toHaveBeenCalledOnce()

  await completeLogin(page, record, { leave })
  expect(storage.get('tuiShouBindStatus')).toBeUndefined()
  expect(sent.mock.calls).toEqual([
    ['editRelation', 'spreaderMemberId=p1'],
    ['recordActivity', 'terminalType=1&memberId=7'],
  ])
})

test('the login of another member removes the stored data of the previous one', async () => {
  const store = useStore()
  store.login({ ...record, memberId: 6 })
  storage.set('addressId', 5)
  await completeLogin(page, record, { leave })
  expect(storage.get('addressId')).toBeUndefined()
  expect(storage.get('USER_ACCESS_TOKEN')).toBe('a')
  storage.set('addressId', 5)
  await completeLogin(page, record, { leave })
  expect(storage.get('addressId')).toBe(5)
})

test('a login sends the ticked lines of the guest cart', () => {
  expect(guestCartInfo()).toBeUndefined()
  const line = (productId: number, isChecked: number) => ({
    goodsId: 1,
    productId,
    buyNum: 2,
    productPrice: 3,
    isChecked,
    goodsName: '米',
  })
  const shop = (...cartList: object[]) => ({ promotionCartGroupList: [{ cartList }] })
  storage.set('cart_list', { storeCartGroupList: [shop(line(1, 0)), shop(line(2, 1))] })
  expect(JSON.parse(guestCartInfo()!)).toEqual([{ goodsId: 1, productId: 2, buyNum: 2, productPrice: 3, checked: 1 }])
  expect(guestCartInfo(shortLine)).toBe('[{"productId":2,"buyNum":2}]')
  storage.set('cart_list', { storeCartGroupList: [shop(line(1, 0))] })
  expect(guestCartInfo()).toBe('[]')
})

const line = (productId: number, buyNum: number) => ({ productId, buyNum, isChecked: 1 })
const cart = (...cartList: object[]) => ({ storeCartGroupList: [{ promotionCartGroupList: [{ cartList }] }] })

test.each([
  ['add', 0],
  ['add', 1],
  ['checkedCarts', 1],
  ['add', 2],
])(
  'a guest’s unticked goods reach the member’s cart and stay unticked, even if "%s" fails %i times',
  async (lost, times) => {
    const carts = times > 1 ? 2 : 1
    const held: Record<string, unknown>[] = []
    storage.set('cart_list', cart(line(1, 1), { ...line(2, 3), isChecked: 0 }))
    vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
      const call = url.split('/').at(-1)!
      const sent = Object.fromEntries(new URLSearchParams(String(body)))
      if (call === 'add') held.push({ ...sent, cartId: 9, buyNum: Number(sent.number), isChecked: 1 })
      if (call === 'checkedCarts' && sent.cartIds === '9') held[0].isChecked = Number(sent.checked)
      if (call === lost && times-- > 0) throw new Error('no network')
      return Response.json({ state: 200, data: url.includes('cart/') ? cart(...held) : 0 })
    })
    await completeLogin(page, record, { leave })
    expect([leave.mock.calls.length, storage.get('cart_list')]).toEqual([1, undefined])
    for (let opened = 0; opened < carts; opened++) await fillCart()
    expect(held).toEqual([expect.objectContaining({ productId: '2', buyNum: 3, isChecked: 0 })])
    await fillCart()
    expect(held).toHaveLength(1)
  },
)

test('guest goods that have reached the member’s cart are not added again after they were removed there', async () => {
  const added: string[] = []
  let isDown = true
  storage.set('cart_list', cart({ ...line(2, 3), isChecked: 0 }))
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (isDown && url.includes('cartList')) throw new Error('no network')
    if (url.endsWith('add')) added.push(String(body))
    return Response.json({ state: 200, data: url.includes('cart/') ? cart() : 0 })
  })
  await completeLogin(page, record, { leave })
  await fillCart()
  isDown = false
  await fillCart()
  expect(added).toEqual(['productId=2&number=3'])
})

test.each([
  ['a cart that has some of them', 255, cart(line(1, 2), line(2, 1)), ['productId=2&number=2', 'productId=3&number=1']],
  ['an empty cart', 500, null, ['productId=1&number=2', 'productId=2&number=3', 'productId=3&number=1']],
])('after a login without a response, only the missing guest goods are added to %s', async (_, code, held, added) => {
  storage.set('cart_list', cart(line(1, 2), line(2, 3), line(3, 1)))
  const lost = Promise.reject(new TransportFailure('lost'))
  await expect(completeLogin(page, lost, { leave })).rejects.toThrow()
  expect(guestCartInfo()).toBeUndefined()

  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (!url.includes('cart/add')) return Response.json({ state: 200, data: held })
    sent(String(body))
    // The second product is sold out.
    return Response.json({ state: String(body).startsWith('productId=2') ? code : 200 })
  })
  await completeLogin(page, record, { leave })
  await fillCart()
  expect(storage.get('cart_list')).toBeUndefined()
  expect(sent.mock.calls.flat()).toEqual(added)
})

test('all goods of the guest cart are added after a login that omits it, such as a host app’s or the one after two refusals', async () => {
  const added: string[] = []
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (url.endsWith('cart/add')) added.push(String(body))
    return Response.json({ state: 200, data: url.includes('cartList') ? cart(line(1, 3)) : 0 })
  })
  const refused = async (state: number) => {
    await expect(completeLogin(page, Promise.reject(new Refusal({ state, data: null })), { leave })).rejects.toThrow()
    return guestCartInfo() === undefined
  }
  const logIn = async () => {
    await completeLogin(page, record, { leave })
    await fillCart()
    return added.splice(0)
  }
  const fill = () => storage.set('cart_list', cart(line(1, 2)))
  fill()
  // A host app's login never includes the guest cart, so the member's three pieces are others.
  leaveCartBehind()
  expect(await logIn()).toEqual(['productId=1&number=2'])
  fill()
  expect(await refused(500)).toBe(true)
  // The member's three pieces may include the guest's two.
  expect(await logIn()).toEqual([])
  // A single refusal may be about a mistyped code. After a successful login, refusals are counted from 0 again.
  for (let login = 0; login < 2; login++) {
    fill()
    expect([await refused(255), await refused(255)]).toEqual([false, true])
    expect(await logIn()).toEqual(['productId=1&number=2'])
  }
})

test('guest goods that the backend failed to add are retried when the cart opens, but not forever', async () => {
  let state = 500
  storage.set('cart_list', cart({ ...line(2, 3), isChecked: 0 }))
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (url.endsWith('cart/add')) sent(String(body))
    return Response.json({ state: url.endsWith('cart/add') ? state : 200, data: url.includes('cart/') ? cart() : 0 })
  })
  await completeLogin(page, record, { leave })
  await fillCart()
  state = 429
  await fillCart()
  state = 200
  for (let opened = 0; opened < 3; opened++) await fillCart()
  expect(sent.mock.calls).toEqual(Array(3).fill(['productId=2&number=3']))

  state = 500
  storage.set('cart_list', cart({ ...line(2, 3), isChecked: 0 }))
  await completeLogin(page, record, { leave })
  for (let opened = 0; opened < 20; opened++) await fillCart()
  expect(sent.mock.calls.length).toBeLessThan(10)
})

test('guest goods added despite an error are not added again, and the member’s own goods stay ticked', async () => {
  const added: string[] = []
  const unticked: string[] = []
  let held = [{ ...line(3, 1), cartId: 9 }]
  storage.set('cart_list', cart({ ...line(2, 3), isChecked: 0 }, { ...line(3, 2), isChecked: 0 }))
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    const sent = Object.fromEntries(new URLSearchParams(String(body)))
    if (url.endsWith('checkedCarts')) unticked.push(sent.cartIds)
    if (!url.endsWith('cart/add')) return Response.json({ state: 200, data: url.includes('cart/') ? cart(...held) : 0 })
    added.push(sent.productId)
    if (sent.productId === '2') held.push({ ...line(2, 3), cartId: 8 })
    return Response.json({ state: 500 })
  })
  await completeLogin(page, record, { leave })
  await fillCart()
  held = held.filter(({ productId }) => productId === 3)
  await fillCart()
  expect([added, unticked]).toEqual([['2', '3', '3'], ['8']])
})

test('if a member returns to the seller’s side while guest goods are being added, the rest waits for the cart', async () => {
  storage.set('cart_list', cart({ ...line(2, 3), isChecked: 0 }, { ...line(3, 1), isChecked: 0 }))
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (url.endsWith('cart/add')) {
      sent(session.side, String(body))
      session.changeSide('storeMember')
    }
    return Response.json({ state: 200, data: url.includes('cart/') ? cart() : 0 })
  })
  await completeLogin(page, record, { leave })
  await fillCart()
  expect(sent.mock.calls).toEqual([['member', 'productId=2&number=3']])
  session.changeSide('member')
  await fillCart()
  expect(sent.mock.calls.slice(1)).toEqual([['member', 'productId=3&number=1']])
})
