import { decoIndex } from '@/api/system/front/deco'
import { device } from '@/platform/device'

const ask = () => decoIndex({ os: device.isIos ? 'ios' : 'android' })
let asked: ReturnType<typeof ask> | undefined

/** At the start the decoration comes beside the files of the page that will draw it. */
export function askAhead() {
  asked = ask()
  asked.catch(() => {})
}

export function askDecoration() {
  const answer = asked ?? ask()
  asked = undefined
  return answer
}
