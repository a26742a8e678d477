import type { DrawCounts, DrawPrize, LotDetail, LotResult, Winner } from '@/api/promotion/front/draw'
import type { MotionSample } from '@/platform/motion'
import { safeDecode, type Query } from '@/platform/page'
import { parseTime } from '@/utils/countdown'

export const askedDraw = ({ scene, drawId }: Query) => Number(scene ? safeDecode(scene) : drawId)

export const RUNNING = 1

export function acStateOf({ startTime, endTime }: Pick<LotDetail, 'startTime' | 'endTime'>, now: number) {
  if (now < parseTime(startTime)) return { flag: 0, desc: '活动未开始', time: startTime }
  if (now > parseTime(endTime)) return { flag: 2, desc: '活动已结束', time: endTime }
  return { flag: RUNNING, desc: '剩余可抽奖次数：', time: '' }
}

export const isWin = ({ isPrize }: Pick<LotResult, 'isPrize'>) => Number(isPrize) === 1
export const isPoints = ({ prizeType }: Pick<LotResult, 'prizeType'>) => Number(prizeType) === 1

/** Returns the page that shows a won prize. */
export const prizePage = (prize: Pick<LotResult, 'prizeType'>) =>
  isPoints(prize) ? '/pages/user/myIntegral' : '/coupon/myCoupon'

export function prizeLine(result: LotResult) {
  if (isPoints(result)) return { figure: Number(result.description), unit: '积分' }
  if (Number(result.couponType) === 2) return { figure: Number(result.publishValue) / 10, unit: '折墟券' }
  return { figure: Number(result.description), unit: '元墟券' }
}

/** Whether the number of points or draws left is unknown. It then stays unknown and does not prevent a draw. */
const isEmpty = (count: unknown) => (count ?? '') === ''

/** Returns why the member cannot draw, or an empty text. */
export function lackOf({ remainNum, integral }: DrawCounts, integralUse: number) {
  if (!isEmpty(remainNum) && Number(remainNum) === 0) return '您的抽奖次数已用完'
  return integralUse > 0 && !isEmpty(integral) && Number(integral) < integralUse ? '您的抽奖积分不足' : ''
}

const withPoints = (counts: DrawCounts, points: number) =>
  isEmpty(counts.integral) ? counts : { ...counts, integral: Number(counts.integral) + points }

export const afterDraw = (counts: DrawCounts, integralUse: number): DrawCounts => ({
  ...withPoints(counts, -Math.max(0, integralUse)),
  remainNum: Number(counts.remainNum) > 0 ? Number(counts.remainNum) - 1 : counts.remainNum,
})

export const afterPrize = (counts: DrawCounts, result: LotResult) =>
  isWin(result) && isPoints(result) ? withPoints(counts, Math.trunc(Number(result.description)) || 0) : counts

export function withWinners(known: Winner[], listed: Winner[]) {
  const ids = new Set(known.map(({ winId }) => winId))
  const added = listed.filter(({ winId }) => !ids.has(winId))
  return added.length ? [...known, ...added] : known
}

export const PLACES = 12
export const NO_PRIZE = -1

type Prizes = Pick<LotDetail, 'drawPrizeVOList' | 'losePrizeDescription' | 'losePrizeImageUrl'>

/** Returns the 12 cells, prizes and blanks in turn. The wheel begins with a blank, the grid with a prize. */
export function placesOf(
  { drawPrizeVOList, losePrizeDescription, losePrizeImageUrl }: Prizes,
  first: 'prize' | 'blank',
) {
  const prizes = drawPrizeVOList ?? []
  const blank: DrawPrize = {
    prizeId: NO_PRIZE,
    prizeName: losePrizeDescription || '谢谢参与',
    prizeImageUrl: losePrizeImageUrl,
  }
  return Array.from(
    { length: PLACES },
    (_, at) => (at % 2 === (first === 'prize' ? 0 : 1) && prizes[(at >> 1) % prizes.length]) || blank,
  )
}

/** Returns the position of a result on the board, or -1 if its prize is not there. */
export const placeOf = (places: DrawPrize[], result: LotResult) =>
  places.findIndex(({ prizeId }) => Number(prizeId) === (isWin(result) ? Number(result.prizeId) : NO_PRIZE))

/** Returns the wheel's total rotation after its next spin. It stops `aside` (1 to 15) degrees inside the sector. */
export const wheelAngle = (runDegs: number, target: number, aside: number) =>
  (Math.floor(runDegs / 360) + 1 + 12) * 360 - 30 * (target + 1) + aside

const LAPS = 4

/** Returns how long the light stays on each cell before the target: three fast laps, then slower and slower. */
export const gridSteps = (target: number) =>
  Array.from({ length: LAPS * PLACES + target }, (_, step) => 80 + 20 * Math.max(0, step + 1 - (LAPS - 1) * PLACES))

/** Returns the size of the scratch card's cover in pixels. */
export function coverOf(windowWidth: number) {
  const [margin, width, height] = [30, 284, 140].map((part) => Math.floor((windowWidth * part) / 414))
  return { margin, width, height }
}

/** Whether at least 65 percent of these RGBA pixels have been scratched off. */
export function isScratched(pixels: ArrayLike<number>) {
  let cleared = 0
  for (let at = 3; at < pixels.length; at += 4) if (pixels[at] < 128) cleared++
  return Number(((cleared * 400) / pixels.length).toFixed(2)) >= 65
}

const SAMPLE_MS = 300
const SHAKE_SPEED = 3500

/** Returns a function that compares each motion sample with the last one and tells whether the phone was shaken. */
export function shakeTest() {
  let last = { time: 0, sum: 0 }
  return ({ x, y, z }: MotionSample, time: number) => {
    const before = last
    if (time - before.time <= SAMPLE_MS) return false
    last = { time, sum: x + y + z }
    return Math.abs(last.sum - before.sum) * 100_000 > SHAKE_SPEED * (time - before.time)
  }
}
