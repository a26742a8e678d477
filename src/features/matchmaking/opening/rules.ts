import type { HomeAddress } from '@/api/member/front/member'
import type { Adoption, CarriedField, Registration } from '@/api/zozorazor/records'
import { isMobile, isSmsCode } from '../shared/texts'

export const birthYears = (now = new Date().getFullYear()) =>
  Array.from({ length: 80 }, (_, at) => now - 21 - at).map((value) => ({ value, label: `${value} 年` }))

export const isComplete = ({ mobile, smsCode, nickname, birthYear }: Registration) =>
  isMobile(mobile) && isSmsCode(smsCode) && !!nickname && birthYear > 0

export const isOffered = ({ selectable, sourceValue }: CarriedField) => !!selectable && !!sourceValue
export const isAdopted = ({ selectable, adoptFlag }: CarriedField) => !!selectable && adoptFlag === 1

export const adoptionsOf = (fields: CarriedField[]): Adoption[] =>
  fields.map((field) => ({ fieldCode: field.fieldCode, adoptFlag: isAdopted(field) ? 1 : 2 }))

export const hasRealName = (fields: CarriedField[]) =>
  ['realname', 'idcard'].every((code) => fields.some((field) => field.fieldCode === code && field.sourceValue))

const LEVELS = ['province', 'city', 'district', 'town', 'committee', 'village'] as const

export const fullAddress = (home?: HomeAddress | null) =>
  [...LEVELS.map((level) => home?.[`${level}Name`]), home?.detailAddress].join('')
