/*
 * Passes the calls for the sliding puzzle and the picture code to the login area, which creates
 * and checks them.
 */
import type { Routes } from '../core'
import { checkTrack, newPictureCode, newPuzzle } from '../areas/login/captcha'

export default {
  'GET getDragCaptcha': (call) => newPuzzle(call),
  'POST checkDragCaptcha': (call) => checkTrack(call, call.data.id, call.data.data),
  'GET getCaptcha': (call) => newPictureCode(call),
} satisfies Routes
