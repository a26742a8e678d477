import type { OrderAddress, RegionCodes, RegionNames } from '@/api/member/front/memberAddress'
import type { Place } from '@/components/region/regionTree'
import { telMessage } from '@/utils/checks'

/** Text in place of the region until one is chosen. */
export const NO_REGION = '请选择所在地区'
const ALLOWED = /^[\u4e00-\u9fa5a-zA-Z\d-]*$/

const LEVELS = ['province', 'city', 'district', 'town', 'committee', 'village'] as const

/** Returns the six levels of an address, province first. Levels that were not chosen have an empty code. */
export const levelsOf = (record: RegionCodes & RegionNames): Place[] =>
  LEVELS.map((level) => ({ code: String(record[`${level}Code`] || ''), name: record[`${level}Name`] ?? '' }))

export const regionText = (places: Place[]) => places.map(({ name }) => name).join('') || NO_REGION

/** Returns the chosen region as fields for the backend. */
export function regionCodes(places: Place[]): Required<RegionCodes> {
  const code = (level: number, none: '' | 0) => places[level]?.code || none
  return {
    provinceCode: code(0, ''),
    cityCode: code(1, ''),
    districtCode: code(2, 0),
    townCode: code(3, 0),
    committeeCode: code(4, 0),
    villageCode: code(5, 0),
  }
}

/** Returns what is wrong with a receiver's name, or ''. */
export function nameFault(memberName: string) {
  const { length } = memberName.trim()
  if (!length) return '请填写收货人姓名'
  return length < 2 ? '收货人姓名为2~25个字' : ''
}

/** Returns what is wrong with the region or the detailed address, or ''. */
export function placeFault({ addressAll, detailAddress }: Pick<OrderAddress, 'addressAll' | 'detailAddress'>) {
  if (addressAll === NO_REGION) return NO_REGION
  if (!detailAddress.trim()) return '请填写详细地址'
  if (detailAddress.length < 5) return '详细地址至少填写5个字'
  return ALLOWED.test(detailAddress.replace(/\s/g, '')) ? '' : '详细地址不能输入特殊字符'
}

const LONGEST_PHONE = 11

/**
 * Keeps the digits and hyphens of a phone number. A mobile number also loses its hyphens and a leading "86", which
 * phones fill in. A number that is too long is not cut, because that would make another number. The form refuses it.
 */
export function phoneText(typed: string) {
  const text = typed.replace(/[^\d-]/g, '')
  const mobile = text.replace(/-/g, '').replace(/^86(?=1\d{10}$)/, '')
  return mobile.startsWith('1') ? mobile : text
}

export const phoneFault = (phone: string) =>
  phone.length > LONGEST_PHONE ? `电话最多${LONGEST_PHONE}个字符，请改填手机号` : telMessage(phone)

/** Returns the addresses with the default one on top. */
export function defaultFirst<Row extends Pick<OrderAddress, 'isDefault'>>(list: Row[]) {
  const chosen = list.find((row) => Number(row.isDefault))
  return chosen ? [chosen, ...list.filter((row) => row !== chosen)] : list
}
