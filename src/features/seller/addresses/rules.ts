/*
 * Converts a seller address between its six separate region codes and the list of places used for
 * regions, and checks the form's contact, phone and place. The order province, city, area, town,
 * community, village is shared by both conversions and must stay the same.
 */
import { RETURN_ADDRESS, type SentAddress } from '@/api/seller/seller/address'
import type { Place } from '@/components/region/regionTree'
import { phoneFault, placeFault } from '@/features/address/rules'
import { firstMessage } from '@/utils/checks'

export const KINDS = [
  { label: '发货地址', type: 1 },
  { label: '退货地址', type: RETURN_ADDRESS },
]

/**
 * Missing or zero codes become empty strings, and names stay blank. No address gives an empty
 * list.
 */
export const placesOf = (one?: SentAddress): Place[] =>
  one
    ? [one.provinceCode, one.cityCode, one.areaCode, one.townCode, one.communityCode, one.villageCode].map((code) => ({
        code: String(code || ''),
        name: '',
      }))
    : []

export function codesOf(places: Place[]) {
  const [provinceCode = '', cityCode = ''] = places.map(({ code }) => code)
  // Levels not chosen become 0, whereas province and city fall back to an empty string.
  const [areaCode, townCode, communityCode, villageCode] = [2, 3, 4, 5].map((level) => places[level]?.code || 0)
  return { provinceCode, cityCode, areaCode, townCode, communityCode, villageCode }
}

export const faultOf = (form: Pick<SentAddress, 'contactName' | 'telphone' | 'areaInfo' | 'address'>) =>
  firstMessage(
    !form.contactName.trim() && '请填写请输入联系人',
    form.contactName.trim().length < 2 && '联系人为2~25个字',
    phoneFault(form.telphone),
    placeFault({ addressAll: form.areaInfo, detailAddress: form.address }),
  )
