import type { ReserveField } from '@/api/business/front/orderOperate'
import { toast } from '@/platform/ui'
import { $checkEmail, $checkIdentity, $checkMobile } from '@/utils/validators'

/** How a field is typed in, by `reserveType`: 1 mobile, 2 ID card, 3 number, 5 e-mail, else text. */
const inputs: Record<number, { inputmode: 'numeric' | 'text' | 'email'; maxlength: number }> = {
  1: { inputmode: 'numeric', maxlength: 11 },
  2: { inputmode: 'text', maxlength: 18 },
  3: { inputmode: 'numeric', maxlength: 50 },
  5: { inputmode: 'email', maxlength: 30 },
}
export const inputOf = ({ reserveType }: ReserveField) => inputs[reserveType] ?? { inputmode: 'text', maxlength: 50 }

const refuse = (text: string) => {
  toast(text)
  return false
}

/** Whether a field can go with the order; says what is wrong with it. */
export function checkPreMsg({
  reserveType,
  reserveValue: value = '',
  reserveName: label,
  isRequired,
}: ReserveField): boolean {
  const required = Number(isRequired) === 1
  if (!value && !required) return true
  switch (Number(reserveType)) {
    case 1:
      return $checkMobile(value, label)
    case 2:
      return $checkIdentity(value, label) || (!required && refuse(`请输入正确的${label}`))
    case 5:
      return $checkEmail(value, label)
  }
  if (!value) return refuse(`请输入${label}`)
  return Number(reserveType) !== 3 || !required || /\d/.test(value) || refuse(`请输入正确的${label}`)
}
