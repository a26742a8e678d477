import { computed, ref } from 'vue'
import { memberAddressDel, memberAddressList } from '@/api/member/front/memberAddress'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { accepted, reportBriefly, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { defaultFirst } from './rules'

/** Loads the member's addresses, with the default one on top. */
export function useAddressList() {
  const store = useStore()
  /** Address whose deletion the member has to confirm. */
  const deletingId = ref<Id>()

  const addresses = useLoad(() => rowsOf(memberAddressList()), {
    onLoad: store.operateAddressData,
    renews: true,
  })
  const addressList = computed(() => defaultFirst(addresses.data ?? []))

  const confirmDelete = useSubmit(
    async () => {
      const addressId = deletingId.value!
      await accepted(memberAddressDel({ addressIds: addressId }))
      addresses.data = addresses.data?.filter((row) => row.addressId !== addressId)
      toast('删除成功', { icon: 'success' })
      void addresses.reload()
    },
    { report: reportBriefly, each: () => deletingId.value },
  )

  /** The address to delete, or undefined if it no longer exists. The page then closes the dialog. */
  const deleting = computed(() => addressList.value.find(({ addressId }) => addressId === deletingId.value))
  return { addresses, addressList, deletingId, deleting, confirmDelete }
}
