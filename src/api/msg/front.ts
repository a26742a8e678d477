/*
 * Requests verification codes for a mobile. Two of the calls must carry the fields of a solved
 * puzzle, the third does without.
 */
import { get } from '@/utils/request'

/** What the solved puzzle answered. */
interface Solved {
  grant_type: 'drag'
  /**
   * Lets the puzzle's other fields through under whatever names they arrive.
   */
  [field: string]: unknown
}

export const commonsSmsCodeSend = (data: Solved & { mobile: string; type: 'free' }) =>
  get('v3/msg/front/commons/smsCodeSend', data)
export const commonsGetCaptchaSend = (
  data: Solved & { verifyType: 2; mobile: string; verifyCode: string; verifyKey: string },
) => get('v3/msg/front/commons/getCaptchaSend', data)
/** Without a puzzle. */
export const commonsSmsCode = (data: { mobile: string; type: string }) => get('v3/msg/front/commons/smsCode', data)
