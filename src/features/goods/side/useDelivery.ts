import { computed, reactive, shallowRef } from 'vue'
import { goodsCalculateExpress } from '@/api/goods/front/goods'
import { memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import type { Place } from '@/components/region/regionTree'
import { storage } from '@/platform/storage'
import { isOk, reportFailure } from '@/utils/request'
import type { Id } from '@/utils/types'
import { same } from '../product'
import type { GoodsPage } from '../state'

const noAnswer = () => undefined

export type Delivery = ReturnType<typeof useDelivery>

/** Where the goods would go, and what that costs. */
export function useDelivery({ state, onLoaded, onChosen }: GoodsPage) {
  const addressList = shallowRef<OrderAddress[]>([])
  /** What the buyer chose here: one of the addresses, or a region to look up its freight. */
  const chosenId = shallowRef<Id>('')
  const region = shallowRef<{ text: string; cityCode?: string } | null>(null)

  const chosen = computed(() => addressList.value.find(({ addressId }) => same(addressId, chosenId.value)))
  const address = computed(
    () => chosen.value ?? addressList.value.find(({ isDefault }) => Number(isDefault) === 1) ?? addressList.value[0],
  )
  const curAddress = computed(() => {
    if (region.value) return region.value.text
    return address.value ? address.value.addressAll + address.value.detailAddress : ''
  })

  async function getAddressList() {
    if (!storage.get('USER_ACCESS_TOKEN')) return
    const answer = await memberAddressList().catch(noAnswer)
    if (!answer || !isOk(answer) || !answer.data.list?.length) return
    addressList.value = answer.data.list
    state.sourceId = address.value.addressId
  }

  let asked = 0
  /** Goods answers bring the freight to the member's own place; it is asked for when the buyer chose another. */
  async function getUserEx() {
    const own = ++asked
    const cityCode = region.value ? region.value.cityCode : chosen.value?.cityCode
    if (!cityCode) return
    const answer = await goodsCalculateExpress({ cityCode, productId: state.productId }).catch(noAnswer)
    if (own !== asked || !answer) return
    if (isOk(answer)) state.deliverInfo = { ...state.deliverInfo, expressFee: answer.data }
    else reportFailure(answer)
  }

  onLoaded(() => {
    void getAddressList()
    void getUserEx()
  })
  onChosen(getUserEx)

  function checkAddress({ addressId }: OrderAddress) {
    chosenId.value = state.sourceId = addressId
    region.value = null
    storage.set('addressId', addressId)
    void getUserEx()
  }

  function successSelectAddress(places: Place[]) {
    region.value = { text: places.map(({ name }) => name).join(''), cityCode: places[1]?.code }
    void getUserEx()
  }

  return reactive({ addressList, curAddress, checkAddress, successSelectAddress })
}
