import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import type { SellerAfterSale } from '@/api/business/seller/afterSale'
import DecisionDialog from './DecisionDialog.vue'

vi.mock('@/api/seller/seller/address', () => ({
  addressList: async () => ({
    state: 200,
    data: {
      list: [
        { addressId: 1, areaInfo: '旧仓', address: '', isDefault: 0 },
        { addressId: 2, areaInfo: '村邮站', address: '', isDefault: 1 },
      ],
    },
  }),
}))

test('the default return address is on top and chosen', async () => {
  const place = document.createElement('div')
  const decide = vi.fn()
  const given = { kind: 'address', info: {} as SellerAfterSale, modelValue: true } as const
  createApp(() => h(DecisionDialog, { ...given, onDecide: decide })).mount(place)
  await vi.waitFor(() => expect(place.textContent).toMatch(/村邮站.*旧仓/))
  ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent.includes('确认'))!.click()
  expect(decide).toHaveBeenCalledWith({ isPass: true, storeAddressId: 2 })
})
