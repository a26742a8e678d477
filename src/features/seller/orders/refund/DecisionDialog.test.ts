/*
 * Mounts the real dialog on a routed page, with the address request replaced by the shared `shop`
 * record. The tests change `shop` to make the request fail, wait or return other addresses, and
 * then read the dialog's text and click its buttons. As `shop` outlives each test, every test sets
 * the addresses it needs.
 */
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import type { SellerAfterSale } from '@/api/business/seller/afterSale'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { providePage } from '@/platform/page/page'
import DecisionDialog from './DecisionDialog.vue'

/**
 * Vitest moves `vi.mock` above the imports, so the state that its factory uses has to be hoisted
 * too.
 */
const shop = vi.hoisted(() => ({ addresses: [] as object[], isLost: false, late: Promise.resolve() }))
vi.mock('@/api/seller/seller/address', async (original) => ({
  ...(await original<object>()),
  async addressList() {
    // The request waits here, so a test can hold it open by putting an unresolved promise in
    // `late`.
    await shop.late
    if (shop.isLost) throw new TransportFailure('lost')
    // Returns a copy, so that sorting the response cannot reorder the list in `shop`.
    return { state: 200, data: { list: [...shop.addresses] } }
  },
}))

function open() {
  const place = document.createElement('div')
  const decide = vi.fn()
  const given = { kind: 'address', info: {} as SellerAfterSale, modelValue: true } as const
  const page = Object.assign(router.navigate('/seller_order/refundDetail?afsSn=1')!, { mounted: true })
  // The wrapper exists to provide the page, which has to happen in the setup of a component above
  // the dialog.
  const dialog = defineComponent(() => {
    providePage(page)
    return () => h(DecisionDialog, { ...given, onDecide: decide })
  })
  createApp(dialog).mount(place)
  // Clicks the first button whose text contains the name, and throws if there is none.
  const confirm = (name = '确认') =>
    [...place.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name))!.click()
  return { page, place, decide, confirm }
}

test('return addresses that are loading or failed to load do not count as missing; nothing is submitted', async () => {
  Object.assign(shop, { addresses: [], isLost: true })
  const { page, place, decide, confirm } = open()
  await vi.waitFor(() => expect(place.textContent).toContain('退货地址加载失败'))
  shop.isLost = false
  confirm('重试')
  await vi.waitFor(() => expect(place.textContent).toContain('暂无退货地址'))

  // The user comes back after adding the first address.
  let answer = () => {}
  Object.assign(shop, { addresses: [{ addressId: 3, areaInfo: '村邮站', address: '' }] })
  shop.late = new Promise((resolve) => (answer = resolve))
  // Showing the page again makes the dialog reload its addresses, this time with a request that
  // stays open until `answer` is called.
  page.fire('show')
  await vi.waitFor(() => expect(place.textContent).toContain('正在加载退货地址'))
  confirm()
  // The list known so far is empty, yet confirming neither submits a decision nor opens the form
  // for a new address.
  expect([decide.mock.calls, router.current.path]).toEqual([[], page.path])
  answer()
  await vi.waitFor(() => expect(place.textContent).toContain('村邮站'))
  shop.late = Promise.resolve()
})

test('the default return address is on top and chosen', async () => {
  shop.addresses = [
    { addressId: 1, areaInfo: '旧仓', address: '', isDefault: 0 },
    { addressId: 2, areaInfo: '村邮站', address: '', isDefault: 1 },
  ]
  const { place, decide, confirm } = open()
  await vi.waitFor(() => expect(place.textContent).toMatch(/村邮站.*旧仓/))
  confirm()
  // The default address comes second in the response, so its id shows that the dialog sorted the
  // list before it chose.
  expect(decide).toHaveBeenCalledWith({ isPass: true, storeAddressId: 2 })
})

test('a shop without a return address can add one and go on with it', async () => {
  shop.addresses = []
  const { place, decide, confirm } = open()
  await vi.waitFor(() => expect(place.textContent).toContain('暂无退货地址'))
  confirm('去添加')
  expect(router.current).toMatchObject({ path: '/seller_address/index/add_address', query: { type: '2' } })
  shop.addresses = [{ addressId: 3, areaInfo: '村邮站', address: '' }]
  // Leaving the form without a delay shows the dialog's page again, and the address saved
  // meanwhile appears.
  router.current.leave(undefined, 0)
  await vi.waitFor(() => expect(place.textContent).toContain('村邮站'))
  confirm()
  expect(decide.mock.calls).toEqual([[{ isPass: true, storeAddressId: 3 }]])
})
