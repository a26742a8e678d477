/*
 * Connects the captcha calls to the login area: two create a drag puzzle or picture code, and one
 * checks a drag track by its id.
 */
import type * as calls from '@/api/captcha/common'
import { checkTrack, newPictureCode, newPuzzle } from '../../areas/login/captcha'
import type { Answers } from '../../core'

export default {
  'GET v3/captcha/common/getDragCaptcha': (call) => newPuzzle(call),
  'POST v3/captcha/common/checkDragCaptcha': (call) => checkTrack(call, call.data.id, call.data.data),
  'GET v3/captcha/common/getCaptcha': (call) => newPictureCode(call),
} satisfies Answers<typeof calls>
