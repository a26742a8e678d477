import { computed, shallowRef } from 'vue'
import { memberAddressDel, memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, reportBriefly } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { defaultFirst } from './rules'

/** The member's addresses, the default one on top. */
export function useAddressList() {
  const page = usePage()
  const store = useStore()
  /** The row that the member is asked about. */
  const deleting = shallowRef<OrderAddress>()

  const addresses = useLoad(async () => (await dataOf(memberAddressList(), null))?.list ?? [], {
    onLoad: store.operateAddressData,
  })
  const addressList = computed(() => defaultFirst(addresses.data ?? []))

  /** With a delay the rows are out of date, and go at once. */
  function getAddressList(delay = 0) {
    if (!delay) return addresses.reload()
    addresses.data = undefined
    page.timeout(addresses.reload, delay)
  }

  const confirmDelete = useSubmit(
    async () => {
      const { addressId } = deleting.value!
      await accepted(memberAddressDel({ addressIds: addressId }))
      addresses.data = addresses.data?.filter((row) => row.addressId !== addressId)
      deleting.value = undefined
      toast('删除成功', { icon: 'success' })
      void addresses.reload()
    },
    { report: reportBriefly },
  )

  return { addresses, addressList, deleting, getAddressList, confirmDelete }
}
