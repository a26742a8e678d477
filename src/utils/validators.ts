import { toast } from '@/platform/ui'

const MOBILE = /1[3-9]\d{9}$/
const LANDLINE = /\d{4}-\d{6,8}/
const EMAIL = /^[a-z\d]+([-_.][a-z\d]+)*@[a-z\d]+([-_.][a-z\d]+)*\.[a-z]{2,6}$/i
const MONTH_AND_DAY = '(0[1-9]|1[0-2])(0[1-9]|[12]\\d|3[01])'
const IDENTITY = new RegExp(`^[1-9]\\d{5}((18|19|20)\\d{2}${MONTH_AND_DAY}\\d{3}[\\dXx]|\\d{2}${MONTH_AND_DAY}\\d{3})`)

type Value = string | number | null | undefined

/** Shows the first thing that is wrong with the value; `label` names the field in place of the usual text. */
const check =
  (passes: (text: string) => boolean, name: string, mark = '!') =>
  (value: Value, label?: string): boolean => {
    const text = String(value ?? '')
    if (text && passes(text)) return true
    toast((text ? '请输入正确的' : '请输入') + (label ? `${label}!` : name + mark))
    return false
  }

export const $checkMobile = check((text) => MOBILE.test(text), '手机号')
export const $checkEmail = check((text) => EMAIL.test(text), '邮箱')
export const $checkTel = check((text) => MOBILE.test(text) || LANDLINE.test(text), '电话号码')
export const $checkIdentity = check((text) => IDENTITY.test(text), '身份证号', '')

export function $checkPwd(value: string): boolean {
  const password = value ?? ''
  const wrong =
    (password.length < 6 && '密码最少6位哦～') ||
    (password.length > 20 && '密码最多20位哦～') ||
    (/[\u4e00-\u9fa5]/.test(password) && '密码不可以有中文哦～') ||
    (/\s/.test(password) && '密码中不可以有空格哦～')
  if (wrong) toast(wrong)
  return !wrong
}

/** Whether nothing but blanks was entered. */
export const $checkSpace = (text: string) => !text?.trim()

export const isInt = (value: Value) => /^-?\d+$/.test(String(value))
/** A positive whole number without leading zeros. */
export const isPInt = (value: Value) => /^[1-9]\d*$/.test(String(value))
