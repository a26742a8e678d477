/*
 * Keeps the address shown on the goods page, the id sent with an order and the freight in step.
 * Choices come from this page, from the stored id when the page is shown again, or from the loaded
 * address list. A region affects only the text and the freight, whereas an address also sets
 * `state.sourceId`. The freight is requested only for a place chosen on this page.
 */
import { computed, reactive, shallowRef } from 'vue'
import { goodsCalculateExpress } from '@/api/goods/front/goods'
import { memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import type { Place } from '@/components/region/regionTree'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, reportRefusal, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { same } from '../product'
import type { GoodsPage } from '../state'

export type Delivery = ReturnType<typeof useDelivery>

/** Manages the delivery address on a goods page and loads the freight. */
export function useDelivery({ state, onLoaded, onChosen }: GoodsPage) {
  const addressList = shallowRef<OrderAddress[]>([])
  /** Address chosen on this page. A `region` can be chosen instead, to see its freight. */
  const chosenId = shallowRef<Id>('')
  const region = shallowRef<{ text: string; cityCode?: string } | null>(null)

  /** Address last chosen for an order, on this page or the order page. */
  const storedId = shallowRef<Id>('')
  usePage().on('show', () => {
    const id = state.rules.prefersStoredAddress && storage.get<Id>('addressId')
    // An unchanged id stops here, so a region chosen on this page survives when the page is merely
    // shown again.
    if (!id || same(id, storedId.value)) return
    storedId.value = state.sourceId = id
    // A place chosen here would hide the stored address, so it is replaced, and the freight is
    // updated with it. If nothing was chosen, `address` follows `storedId` by itself.
    if (chosenId.value || region.value) checkAddress({ addressId: id })
  })

  const withId = (id?: Id) => addressList.value.find(({ addressId }) => same(addressId, id))
  const chosen = computed(() => withId(chosenId.value))
  // The first match wins: chosen here, stored, default, first in the list. An id that is not in
  // the list falls through to the next step.
  const address = computed(
    () =>
      chosen.value ??
      withId(storedId.value) ??
      addressList.value.find(({ isDefault }) => Number(isDefault) === 1) ??
      addressList.value[0],
  )
  const curAddress = computed(() => {
    if (region.value) return region.value.text
    return address.value ? address.value.addressAll + address.value.detailAddress : ''
  })

  const addresses = useLoad(() => dataOf(memberAddressList()), {
    immediate: false,
    report: sayNothing,
    onLoad({ list }) {
      if (!list?.length) return
      addressList.value = list
      // `address` is computed from `addressList`, so the list must be set first. The non-empty
      // list guarantees an address here.
      state.sourceId = address.value.addressId
    },
  })

  // A region without a city code gives undefined and does not fall back to the chosen address,
  // whose freight would not match the text on show.
  const cityCode = computed(() => (region.value ? region.value.cityCode : chosen.value?.cityCode))
  const freight = useLoad(
    () => dataOf(goodsCalculateExpress({ cityCode: cityCode.value!, productId: state.productId })),
    {
      immediate: false,
      report: reportRefusal,
      onLoad: (expressFee) => (state.deliverInfo = { ...state.deliverInfo, expressFee }),
    },
  )
  /** Loads the freight to the chosen place. If no place is chosen, the freight in the goods response applies. */
  const getUserEx = () => (cityCode.value ? freight.reload({ keep: false }) : freight.cancel())

  // A guest has no addresses to load, but the freight is still updated for a chosen region.
  onLoaded(() => Promise.all([isSignedIn() && addresses.reload(), getUserEx()]))
  onChosen(getUserEx)

  function checkAddress({ addressId }: Pick<OrderAddress, 'addressId'>) {
    chosenId.value = storedId.value = state.sourceId = addressId
    region.value = null
    storage.set('addressId', addressId)
    void getUserEx()
  }

  function successSelectAddress(places: Place[]) {
    // The city is the second place. If only "福建省" was picked, there is no city code, and
    // `getUserEx` requests nothing.
    region.value = { text: places.map(({ name }) => name).join(''), cityCode: places[1]?.code }
    void getUserEx()
  }

  return reactive({ addressList, curAddress, checkAddress, successSelectAddress })
}
