import { emailMessage, identityMessage, mobileMessage, passes, passwordMessage, telMessage } from '@/utils/checks'

type Value = string | number | null | undefined

export const $checkMobile = (value: Value, label?: string) => passes(mobileMessage(value, label))
export const $checkEmail = (value: Value, label?: string) => passes(emailMessage(value, label))
export const $checkTel = (value: Value, label?: string) => passes(telMessage(value, label))
export const $checkIdentity = (value: Value, label?: string) => passes(identityMessage(value, label))
export const $checkPwd = (value: string) => passes(passwordMessage(value))

/** Whether the text is empty or has only spaces. */
export const $checkSpace = (text: string) => !text?.trim()

export const isInt = (value: Value) => /^-?\d+$/.test(String(value))
/** Whether the value is a positive whole number without leading zeros. */
export const isPInt = (value: Value) => /^[1-9]\d*$/.test(String(value))
