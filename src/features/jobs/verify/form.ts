/*
 * Turns a stored verification into editable form fields and back into a request body. `formOf`
 * fills gaps with defaults, `withRegion` supplies the fields to merge after a new region is
 * chosen, and `bodyOf` trims and encodes the result. An empty town in the form means the whole
 * district; for a worker, `bodyOf` puts the district's name back in its place.
 */
import type { JobVerification, Period, PlaceNames, VerifyBody } from '@/api/workcore/records'
import { appSettings } from '@/config/settings'
import { storedArea } from '../region/area'
import { dateTime, parsed, parsePeriods, verifyState } from '../shared/texts'

const TEXTS = [
  'realName',
  'idCardNo',
  'mobile',
  'workExperience',
  'province',
  'city',
  'district',
  'town',
  'address',
  'serviceRange',
  'enterpriseName',
  'creditCode',
  'legalPerson',
  'legalPersonMobile',
  'contactName',
  'contactMobile',
  'bankAccount',
  'settleBankCard',
  'expectedPriceMin',
  'expectedPriceMax',
  'healthCertExpireTime',
] as const
const NUMBERS = ['age', 'gender', 'heightCm', 'weightKg'] as const

export type TextKey = (typeof TEXTS)[number] | (typeof NUMBERS)[number]
export type Role = 1 | 2 | 3

/** Fields of the verification form. Numbers are kept as text, as typed. */
export type VerifyForm = Record<TextKey, string> & {
  jobs: string[]
  weekdays: string[]
  periods: Period[]
  /** Stored paths of the uploaded pictures, by the keys of `MATERIAL_NAMES`. */
  materials: Record<string, string>
  agreed: boolean
}

export const WEEKDAYS = [...'一二三四五六日'].map((day, at) => ({ value: String(at + 1), label: `周${day}` }))
export const AGE_RULE = '年龄需大于 18 岁且小于 60 岁'
/**
 * Both limits are exclusive: 18 and 60 fail. So does an empty text, which becomes 0.
 */
export const isValidAge = (age: string | number) => Number(age) > 18 && Number(age) < 60
/**
 * A record without a status counts as not submitted, so it is editable.
 */
export const isEditable = ({ status }: JobVerification) =>
  [verifyState.NOT_SUBMITTED, verifyState.REJECTED, verifyState.WITHDRAWN].includes(Number(status ?? 0))

/**
 * 松阳县 with 古市镇 gives "松阳县 · 古市镇". A town that is missing or repeats the district gives "松阳县 · 全区",
 * and no district gives ''.
 */
export function formatServiceRange({ district, town }: { district?: string; town?: string }) {
  const name = town?.trim()
  return district ? `${district} · ${name && name !== district ? name : '全区'}` : ''
}

/** Returns the form fields for a chosen region. Empties a worker's address: it is derived from the region on saving. */
export const withRegion = (names: PlaceNames, role: Role) => ({
  ...names,
  serviceRange: formatServiceRange(names),
  ...(role === 1 && { address: '' }),
})

const listOf = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

function materialsOf(text: unknown): Record<string, string> {
  const map = parsed(text)
  // Lists, numbers and null are valid JSON too, so parsing alone does not prove that this is a
  // map.
  if (!map || typeof map !== 'object' || Array.isArray(map)) return {}
  return Object.fromEntries(Object.entries(map).filter(([, path]) => typeof path === 'string'))
}

export function formOf(record: JobVerification): VerifyForm {
  // `||` also turns 0 into '', so a stored age of 0 shows as an empty field.
  const texts = Object.fromEntries([...TEXTS, ...NUMBERS].map((key) => [key, String(record[key] || '')]))
  const weekdays = listOf(record.availableWeekdays)
  const periods = parsePeriods(record.availablePeriods)
  // For a whole district, the town is stored as the district's name or as "全区".
  const isWhole = [record.district, '全区'].includes(texts.town)
  // The spread comes first so that the cleaned values below replace the raw texts. Without stored
  // weekdays all seven are chosen.
  return {
    ...(texts as Record<TextKey, string>),
    province: record.province || appSettings.jobsHomeRegion[0],
    city: record.city || appSettings.jobsHomeRegion[1],
    town: isWhole ? '' : texts.town,
    serviceRange: formatServiceRange(record) || texts.serviceRange,
    healthCertExpireTime: record.healthCertExpireTime ? dateTime(record.healthCertExpireTime, true) : '',
    jobs: listOf(record.jobCodes),
    weekdays: weekdays.length ? weekdays : WEEKDAYS.map(({ value }) => value),
    periods: periods.length ? periods : [{ start: '08:00', end: '18:00' }],
    materials: materialsOf(record.materialJson),
    agreed: record.agreementAgreed === 1,
  }
}

export function bodyOf(form: VerifyForm, roleType: Role): VerifyBody {
  const expiry = form.healthCertExpireTime.trim()
  const town = form.town || form.district || storedArea().town || appSettings.jobsDefaultTown
  // Later spreads win: for a worker, `town` and `address` replace the plain form texts. A number
  // that is empty, 0 or unreadable becomes undefined. An expiry of ten characters is a bare day
  // and gets midnight added.
  return {
    ...Object.fromEntries(TEXTS.map((key) => [key, form[key].trim()])),
    ...Object.fromEntries(NUMBERS.map((key) => [key, Number(form[key]) || undefined])),
    ...(roleType === 1 && { town, address: form.address || form.serviceRange || town }),
    roleType,
    healthCertExpireTime: expiry.length === 10 ? `${expiry} 00:00:00` : expiry || undefined,
    jobCodes: form.jobs.join(),
    availableWeekdays: form.weekdays.join(),
    availablePeriods: JSON.stringify(form.periods),
    materialJson: JSON.stringify(form.materials),
    agreementAgreed: form.agreed,
  }
}

/** Reads the mobile number from the login token. Returns '' if it has none. */
export function mobileFromToken(token = '') {
  try {
    // The middle part of the token is base64url, but `atob` expects "+" and "/". A token without
    // dots has no such part, which throws and ends in ''.
    return String(JSON.parse(atob(token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/'))).member_mobile ?? '')
  } catch {
    return ''
  }
}

/** Returns the URL of a stored path. */
export const materialSource = (path = '') =>
  !path || /^(https?:)?\/\//i.test(path) ? path : appSettings.imgUrl + path.replace(/^\//, '')
