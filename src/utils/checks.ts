import { toast } from '@/platform/ui'

/** Returns the error message for a value, or undefined if it is valid. */
export type Check = (value: unknown) => string | undefined
type Finding = string | false | null | undefined

const asText = (value: unknown) => String(value ?? '')

/** Whether a value is missing, only spaces or an empty list. 0 and false count as values. */
export const isBlank = (value: unknown) => (Array.isArray(value) ? !value.length : !asText(value).trim())
export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)
export const isCardNumber = (text: string) => /^(\d{15}|\d{17}[\dXx])$/.test(text)

export const required =
  (message: string): Check =>
  (value) =>
    isBlank(value) ? message : undefined

/** Checks by a function or pattern: `must(isMobile, '手机号码不正确')`. Wrap it in `optional()` to allow an empty value. */
export const must =
  (test: RegExp | ((text: string) => boolean), message: string): Check =>
  (value) =>
    (test instanceof RegExp ? test.test(asText(value)) : test(asText(value))) ? undefined : message

export const optional =
  (check: Check): Check =>
  (value) =>
    isBlank(value) ? undefined : check(value)

export const longest = (length: number, message: string) => must((text) => text.length <= length, message)

const numberOf = (text: string) => (/^\s*-?(\d+\.?\d*|\.\d+)\s*$/.test(text) ? Number(text) : NaN)
export const positive = (message: string) => must((text) => numberOf(text) > 0, message)
export const between = (least: number, most: number, message: string) =>
  must((text) => numberOf(text) >= least && numberOf(text) <= most, message)

/** Returns the first message of a form's checks: `firstMessage(!name && '请输入姓名', mobileMessage(phone))`. */
export const firstMessage = (...findings: Finding[]) => findings.find(Boolean) || undefined

/** Shows the first message as a toast. Returns whether there was none: `if (!passes(…)) return`. */
export function passes(...findings: Finding[]) {
  const message = firstMessage(...findings)
  if (message) toast(message)
  return !message
}

/** Allows text before the number, such as a country code. `isMobile` allows none. */
const MOBILE = /1[3-9]\d{9}$/
const LANDLINE = /\d{4}-\d{6,8}/
const EMAIL = /^[a-z\d]+([-_.][a-z\d]+)*@[a-z\d]+([-_.][a-z\d]+)*\.[a-z]{2,6}$/i
const MONTH_AND_DAY = '(0[1-9]|1[0-2])(0[1-9]|[12]\\d|3[01])'
const IDENTITY = new RegExp(`^[1-9]\\d{5}((18|19|20)\\d{2}${MONTH_AND_DAY}\\d{3}[\\dXx]|\\d{2}${MONTH_AND_DAY}\\d{3})`)

/** Makes a check for a required value. Its message names the field by `label`, or else by `name`. */
const usual =
  (test: (text: string) => boolean, name: string, mark = '!') =>
  (value: unknown, label?: string) => {
    const text = asText(value)
    if (text && test(text)) return undefined
    return (text ? '请输入正确的' : '请输入') + (label ? `${label}!` : name + mark)
  }

export const mobileMessage = usual((text) => MOBILE.test(text), '手机号')
export const emailMessage = usual((text) => EMAIL.test(text), '邮箱')
export const telMessage = usual((text) => MOBILE.test(text) || LANDLINE.test(text), '电话号码')
export const identityMessage = usual((text) => IDENTITY.test(text), '身份证号', '')

export function passwordMessage(value: unknown) {
  const password = asText(value)
  return firstMessage(
    password.length < 6 && '密码最少6位哦～',
    password.length > 20 && '密码最多20位哦～',
    /[\u4e00-\u9fa5]/.test(password) && '密码不可以有中文哦～',
    /\s/.test(password) && '密码中不可以有空格哦～',
  )
}
