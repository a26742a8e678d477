import { decoIndex } from '@/api/system/front/deco'
import { device } from '@/platform/device'
import { sayNothing } from '@/utils/request'

const ask = () => decoIndex({ os: device.isIos ? 'ios' : 'android' })
let asked: ReturnType<typeof ask> | undefined

/** At the start the decoration comes beside the files of the page that will draw it. */
export function askAhead() {
  asked = ask()
  // The page that takes the answer over deals with its failure.
  asked.catch(sayNothing)
}

export function askDecoration() {
  const answer = asked ?? ask()
  asked = undefined
  return answer
}
