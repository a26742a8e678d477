/*
 * Rules for a matchmaker's qualification form: reading a backend record into form texts, merging a
 * fresh record with running edits, checking the form, and building the request. The form holds
 * strings throughout; numbers and null appear only in the payload. Masked values are emptied on
 * the way in, so they cannot travel back as real data.
 */
import type { Pledge, Practice, Qualification } from '@/api/zozorazor/matchmaker'
import { firstMessage, between, isMobile, optional } from '@/utils/checks'

export const DEPOSIT_AMOUNT = 1000
/**
 * The `qualType` of a recommendation letter, used both to upload one and to find it in a record.
 */
export const LETTER = 2

const DEFAULT_PROMISES: Pledge[] = [
  { promiseType: 1, promiseTypeDesc: '婚介服务承诺', versionNo: 'V1.0' },
  { promiseType: 2, promiseTypeDesc: '反飞单承诺', versionNo: 'V1.0' },
]

/**
 * An empty list counts as none, too. The defaults have no `isRequired`, so `missingMessage` does
 * not ask for them.
 */
export const promisesOf = ({ promises }: Qualification) => (promises?.length ? promises : DEFAULT_PROMISES)
/**
 * An entry of the right type without a `fileKey` does not count as a letter.
 */
export const hasRecommendLetter = ({ qualifications }: Qualification) =>
  !!qualifications?.some(({ qualType, fileKey }) => qualType === LETTER && fileKey)

/** Trims a text. The backend sends "-" for an empty one. */
export const given = (text?: string) => (text?.trim() === '-' ? '' : (text?.trim() ?? ''))
/** Returns '' for a masked value, which must never be sent back. */
export const unmasked = (text?: string) => (text?.includes('*') ? '' : given(text))

/**
 * Prefers the plain name over the masked field. The village text loses a trailing count:
 * "东村、西村（2）" becomes "东村、西村".
 */
export const formOf = (record: Qualification) => ({
  name: unmasked(record.realName) || unmasked(record.realNameMask),
  mobile: unmasked(record.mobileMask),
  years: String(record.serviceYears ?? ''),
  town: record.serviceTownCode ?? '',
  villages: record.serviceVillageDesc?.replace(/（\d+）$/, '') ?? '',
  scope: record.serviceScopeDesc ?? '',
  goodAt: record.goodAtCrowd ?? '',
  feeMin: String(record.feeMin ?? ''),
  feeMax: String(record.feeMax ?? ''),
})
export type PracticeForm = ReturnType<typeof formOf>

/** Merges a loaded record into the form. Keeps edits made since `before`, and the name if it comes masked. */
export function merged(form: PracticeForm, before: PracticeForm, fresh: PracticeForm): PracticeForm {
  // An edit is a field that differs from `before`: with "3" before, "5" in the form and "4" in the
  // fresh record, "5" stays. An untouched field takes "4".
  const typed = Object.entries(form).filter(([field, value]) => value !== before[field as keyof PracticeForm])
  const all: PracticeForm = { ...fresh, ...Object.fromEntries(typed) }
  // A blank name is replaced by the fresh one or, if that came masked and is therefore empty, by
  // the one in the form.
  return { ...all, name: all.name.trim() ? all.name : fresh.name || form.name }
}

/**
 * The order decides which message shows first. The mobile number and the fees are checked only if
 * filled in, and equal fee limits pass.
 */
export const formMessage = ({ name, mobile, years, feeMin, feeMax }: PracticeForm) =>
  firstMessage(
    !name.trim() && '请填写真实姓名',
    name.trim().length < 2 && '姓名至少 2 个字',
    mobile && !isMobile(mobile) && '平台手机号格式异常，请联系客服',
    optional(between(0, 60, '从业年限需在 0~60 之间'))(years),
    feeMin && feeMax && Number(feeMin) > Number(feeMax) && '费用下限不能大于上限',
  )

/**
 * Letter and pledges are judged by the saved record, town and fees by the current form.
 */
export function missingMessage(record: Qualification, { town, feeMin, feeMax }: PracticeForm) {
  const missing = [
    ...(hasRecommendLetter(record) ? [] : ['村委推荐信']),
    ...promisesOf(record)
      .filter(({ isRequired, signed }) => isRequired === 1 && signed !== 1)
      .map(({ promiseTypeDesc }) => promiseTypeDesc),
    ...(town && feeMin && feeMax ? [] : ['服务区域与费用区间']),
  ]
  return missing.length ? `请先完成：${missing.join('、')}` : undefined
}

/**
 * Keeps an empty text from becoming 0, which is a valid number of years.
 */
const numberOrNull = (text: string) => (text ? Number(text) : null)

export function buildFormPayload(form: PracticeForm): Practice {
  // Splits at commas, "、" and spaces: "东村, 西村、" gives two names, as the empty rest is dropped.
  const villages = form.villages.split(/[,，、\s]+/).filter(Boolean)
  return {
    realName: form.name.trim(),
    mobile: form.mobile,
    serviceYears: numberOrNull(form.years),
    serviceTownCode: form.town,
    serviceVillageJson: villages.length ? JSON.stringify(villages) : null,
    serviceScopeDesc: form.scope,
    goodAtCrowd: form.goodAt,
    feeMin: numberOrNull(form.feeMin),
    feeMax: numberOrNull(form.feeMax),
  }
}

export function signingText({ content, promiseTypeDesc, versionNo }: Pledge) {
  // Quotes at most 120 characters of the pledge and adds "…" only if something was cut.
  const opening = content ? `${content.slice(0, 120)}${content.length > 120 ? '…' : ''}\n\n` : ''
  return `${opening}确认签署《${promiseTypeDesc}》${versionNo ?? ''}？签署后具有约束力。`
}
