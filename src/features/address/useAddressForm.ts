/*
 * Holds the state of the address form and submits it. When editing, the form is filled first from
 * the stored list and then from the loaded record; when adding, it starts empty. On submit, the
 * rules check the fields, the region list is turned into codes, and the page is left after the
 * backend's answer.
 */
import { reactive } from 'vue'
import {
  memberAddressAdd,
  memberAddressDetail,
  memberAddressEdit,
  type OrderAddress,
} from '@/api/member/front/memberAddress'
import type { Place } from '@/components/region/regionTree'
import { passes } from '@/utils/checks'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { levelsOf, nameFault, NO_REGION, phoneFault, placeFault, regionCodes } from './rules'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { session, useStore } from '@/store'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const BACK_MS = 800

/** Form to add a delivery address, or to edit the one with `addressId`. */
export function useAddressForm(addressId: string) {
  const page = usePage()
  const addressData = reactive({
    memberName: '',
    telMobile: '',
    addressAll: NO_REGION,
    detailAddress: '',
    isDefault: false,
    selAddressData: [] as Place[],
  })

  // `codes` collects the remaining properties, from which `levelsOf` reads region codes and names.
  // `Number` comes before `!!` because the string "0" would otherwise count as true.
  const show = ({ memberName, telMobile, addressAll, detailAddress, isDefault, ...codes }: OrderAddress) =>
    page.persistEdits(addressData, {
      ...{ memberName, telMobile, addressAll, detailAddress, isDefault: !!Number(isDefault) },
      selAddressData: levelsOf(codes),
    })

  // Show the address from the list until its record has loaded. Typed text stays when the record arrives.
  const rows = useStore().addressList as OrderAddress[]
  // `addressId` is a string here, while a row's id may be a number, so both are compared as
  // strings.
  const known = rows.find((row) => String(row.addressId) === addressId)
  if (known) show(known)
  else if (!addressId) page.persistForm(addressData)
  // Without an `addressId` there is no record to fetch, so the load does not start by itself.
  const record = useLoad<OrderAddress | null>(() => dataOf(memberAddressDetail({ addressId })), {
    immediate: !!addressId,
    fill: (address) => show(address!),
  })
  // `undefined` means that the record is still awaited, and `null` that a new address has none.
  // The next line relies on this difference: changes are tracked only once there is something to
  // compare with.
  record.data = addressId ? known : null
  useUnsavedWarning(useChanges(() => (record.data === undefined ? undefined : addressData)).isChanged)

  /** Adds an address. After a lost response, the member must confirm before the same address is submitted again. */
  const adding = duplicateGuard(
    'address',
    () => addressData.telMobile + addressData.addressAll + addressData.detailAddress,
    {
      question: '上次提交的结果尚未确认，可能已经成功。请先返回地址列表查看，避免重复添加。',
    },
  )
  const confirm = useSubmit(async () => {
    const { memberName, telMobile, addressAll, detailAddress, isDefault } = addressData
    // Each rule returns '' if its field is fine. On a fault nothing is sent and the page stays
    // open.
    if (!passes(nameFault(memberName), phoneFault(telMobile), placeFault(addressData))) return

    const fields = {
      key: session.token,
      memberName,
      ...regionCodes(addressData.selAddressData),
      addressAll,
      detailAddress,
      telMobile,
      isDefault: isDefault ? 1 : 0,
    }
    // Only adding goes through the guard. An edit names its `addressId`, so sending it twice does
    // not create a second address.
    const answer = addressId
      ? await accepted(memberAddressEdit({ ...fields, addressId }))
      : await adding.send(() => accepted(memberAddressAdd(fields)))
    toast(answer.msg ?? '')
    return page.leave(undefined, BACK_MS)
  })

  return { record, addressData, confirm }
}
