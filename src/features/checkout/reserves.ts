import type { ReserveField } from '@/api/business/front/orderOperate'
import { unspaced, type Clean } from '@/components/forms/cleaning'
import { emailMessage, identityMessage, mobileMessage, passes } from '@/utils/checks'

interface Input {
  kind?: 'mobile'
  inputmode?: 'numeric' | 'email'
  clean?: Clean
  maxlength?: number
}

/** Input settings by `reserveType`: 1 mobile number, 2 ID card, 3 number, 5 e-mail. Other types are plain text. */
const inputs: Record<number, Input | undefined> = {
  1: { kind: 'mobile' },
  2: { clean: unspaced, maxlength: 18 },
  3: { inputmode: 'numeric', maxlength: 50 },
  5: { inputmode: 'email', maxlength: 30 },
}
export const inputOf = ({ reserveType }: ReserveField) => inputs[reserveType] ?? { maxlength: 50 }

function reserveMessage({ reserveType, reserveValue: value = '', reserveName: label, isRequired }: ReserveField) {
  const required = Number(isRequired) === 1
  if (!value && !required) return
  switch (Number(reserveType)) {
    case 1:
      return mobileMessage(value, label)
    case 2:
      return identityMessage(value, label) && (required ? identityMessage(value, label) : `请输入正确的${label}`)
    case 5:
      return emailMessage(value, label)
  }
  if (!value) return `请输入${label}`
  return Number(reserveType) === 3 && required && !/\d/.test(value) && `请输入正确的${label}`
}

/** Returns whether a field is valid. If not, a toast says what is wrong. */
export const checkPreMsg = (field: ReserveField) => passes(reserveMessage(field))
