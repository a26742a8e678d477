import { ref, shallowRef } from 'vue'
import { memberAddressDel, memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { isOk, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { defaultFirst } from './rules'

const REFUSAL_MS = 700

/** The member's addresses, the default one on top. */
export function useAddressList() {
  const page = usePage()
  const store = useStore()
  const addressList = shallowRef<OrderAddress[]>([])
  const loadingState = ref<'first_loading' | 'complete' | 'failed'>('first_loading')
  /** The row that the member is asked about. */
  const deleting = shallowRef<OrderAddress>()
  let loads = 0

  async function load() {
    const own = ++loads
    if (!addressList.value.length) loadingState.value = 'first_loading'
    try {
      const answer = await memberAddressList()
      if (own !== loads) return
      if (!isOk(answer)) throw answer
      const list = answer.data.list ?? []
      store.operateAddressData(list)
      addressList.value = defaultFirst(list)
      loadingState.value = 'complete'
    } catch (error) {
      if (own !== loads) return
      loadingState.value = 'failed'
      reportFailure(error)
    }
  }

  /** With a delay the rows are out of date, and go at once. */
  function getAddressList(delay = 0) {
    if (!delay) return load()
    addressList.value = []
    loadingState.value = 'first_loading'
    page.timeout(load, delay)
  }

  const confirmDelete = useSubmit(async () => {
    const { addressId } = deleting.value!
    const answer = await memberAddressDel({ addressIds: addressId })
    if (!isOk(answer)) return toast(answer.msg ?? '', { duration: REFUSAL_MS })
    addressList.value = addressList.value.filter((row) => row.addressId !== addressId)
    deleting.value = undefined
    toast('删除成功', { icon: 'success' })
    void load()
  })

  void load()
  return { addressList, loadingState, deleting, getAddressList, confirmDelete }
}
