/*
 * Turns a verification record and its form into the texts shown once it has been sent in.
 * `submittedRows` lists the entered data, `materialRows` the uploaded pictures, and `millisLeft`
 * with `withdrawWindowText` the time left to withdraw. The functions keep no state: the caller
 * passes in the form, the categories and the current time.
 */
import type { Dictionaries } from '@/api/workcore/records'
import { parseTime, twoDigits } from '@/utils/countdown'
import { joined, periodsText, type Fact } from '../shared/texts'
import { formatServiceRange, WEEKDAYS, type Role, type TextKey, type VerifyForm } from './form'
import { fieldsFor, MATERIAL_NAMES, NO_REGION } from './roles'

export type Categories = NonNullable<Dictionaries['categories']>

/**
 * The values are the ones that `withCard` derives from an ID card number.
 */
export const GENDERS = [
  { value: '1', label: '男' },
  { value: '2', label: '女' },
]

/**
 * Keeps the order of `codes`. A code that no category contains is shown as it is, so `TEA` and
 * `GONE` may give `采茶、GONE`.
 */
export function jobNames(codes: string[], categories: Categories, by = '、') {
  const all = categories.flatMap(({ jobs }) => jobs ?? [])
  return codes.map((code) => all.find((job) => job.code === code)?.name ?? code).join(by)
}

/**
 * Filters `WEEKDAYS` rather than mapping `days`, so the labels follow the order of the week list
 * and not the order in which days were chosen.
 */
export const weekdayText = (days: string[]) =>
  WEEKDAYS.filter(({ value }) => days.includes(value))
    .map(({ label }) => label)
    .join('、')

/** Returns the milliseconds left. The deadline is local time, even if its text names another time zone. */
export const millisLeft = (deadline: string | undefined, now: number) =>
  Math.max(0, parseTime(deadline?.trim()) - now) || 0

/**
 * Less than a full second counts as closed: 999 ms gives 0 seconds. With 125000 ms left, 125
 * seconds are split into 2 minutes and 5 seconds.
 */
export function withdrawWindowText(millis: number, minutes: number) {
  const seconds = Math.floor(millis / 1000)
  if (!seconds) return `提交超过 ${minutes} 分钟，撤回入口已关闭`
  return `${minutes} 分钟内可撤回 · 剩 ${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`
}

export function submittedRows(form: VerifyForm, role: Role, categories: Categories): Fact[] {
  const region = formatServiceRange(form) || NO_REGION
  if (role !== 1) {
    // The company's account number is left out of the rows.
    const shown = fieldsFor(role).filter(({ key }) => key !== 'bankAccount')
    // `district` shows the region text instead of a form value. The cast holds because roles 2 and
    // 3 have no `jobs`, `weekdays` or `periods` field.
    return shown.map(({ key, label }) => [label, key === 'district' ? region : form[key as TextKey]])
  }
  // An empty amount stays empty instead of becoming a lone unit.
  const counted = (amount: string, unit: string) => amount && `${amount} ${unit}`
  return [
    ['真实姓名', form.realName],
    ['身份证号', form.idCardNo],
    ['手机号', form.mobile],
    ['省市区县镇', region],
    ['详细地址', form.address],
    ['年龄', counted(form.age, '岁')],
    ['性别', GENDERS.find(({ value }) => value === form.gender)?.label],
    ['身高', counted(form.heightCm, 'cm')],
    ['体重', counted(form.weightKg, 'kg')],
    ['擅长工种', jobNames(form.jobs, categories, ' · ')],
    ['期望日薪', counted(joined([form.expectedPriceMin, form.expectedPriceMax], ' ~ '), '元 / 日')],
    ['可服务星期', weekdayText(form.weekdays)],
    ['可服务时段', periodsText(form.periods)],
    ['服务范围', form.serviceRange],
    ['工作经验', form.workExperience],
  ]
}

/** Returns the rows about the uploaded pictures. `stored` are their keys. */
export function materialRows(stored: string[], role: Role, approved: boolean): Fact[] {
  const word = approved ? '已核验' : '已上传'
  if (role === 3)
    return [
      ['license', 'legalId'],
      ['publicAccount', 'accountLicense'],
    ].map((pair) => {
      // The count is 0, 1 or 2 and picks the text below: waiting, half done such as `已上传 1/2`, or
      // done. Only a full pair is green.
      const count = pair.filter((key) => stored.includes(key)).length
      return [
        pair.map((key) => MATERIAL_NAMES[key]).join(' + '),
        ['待上传', `${word} 1/2`, word][count],
        count === 2 ? 'green' : 'orange',
      ]
    })
  // Both sides of the ID card share one name, and the set shows it once. The number still counts
  // pictures: two sides and a bank card give two names and 3 项.
  const names = new Set(stored.map((key) => (key.startsWith('idCard') ? '身份证正反面' : MATERIAL_NAMES[key])))
  return [[word, stored.length ? `${joined([...names])}（${stored.length} 项）` : '待上传']]
}
