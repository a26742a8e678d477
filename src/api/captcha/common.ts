import { get, postJson } from '@/api/call'

export interface Puzzle {
  id: string
  captcha: {
    backgroundImage: string
    templateImage: string
    backgroundImageWidth: number
    backgroundImageHeight: number
    templateImageWidth: number
  }
}

export interface Track {
  bgImageHeight: number
  bgImageWidth: number
  startTime: Date
  stopTime: Date
  trackList: { type: 'DOWN' | 'MOVE' | 'UP'; t: number; x: number; y: number }[]
}

export const getDragCaptcha = get('v3/captcha/common/getDragCaptcha')<void, Puzzle>

/** Checks the solution of the puzzle. Returns the fields that the request for an SMS code must include. */
export const checkDragCaptcha = postJson('v3/captcha/common/checkDragCaptcha')<
  { id: string; data: Track },
  Record<string, unknown>
>

/** Loads a captcha with a code to type in. `captcha` is a PNG in Base64. */
export const getCaptcha = get('v3/captcha/common/getCaptcha')<void, { captcha: string; key: string }>
