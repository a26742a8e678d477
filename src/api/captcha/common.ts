import { get, postJson } from '@/utils/request'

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

export const getDragCaptcha = () => get<Puzzle>('v3/captcha/common/getDragCaptcha')
/** Answers the fields that the request for an SMS code has to carry. */
export const checkDragCaptcha = (data: { id: string; data: Track }) =>
  postJson<Record<string, unknown>>('v3/captcha/common/checkDragCaptcha', data)
/** A code to read from a picture (PNG in Base64). */
export const getCaptcha = () => get<{ captcha: string; key: string }>('v3/captcha/common/getCaptcha')
