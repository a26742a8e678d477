/*
 * Checks the rules of the lottery with worked numbers: where a result lies on the board, how wheel
 * and grid move to it, when a draw is open, how points and draws change, and when scratching or
 * shaking counts.
 */
import { expect, test } from 'vitest'
import {
  acStateOf,
  afterDraw,
  afterPrize,
  coverOf,
  gridSteps,
  isScratched,
  lackOf,
  placeOf,
  placesOf,
  shakeTest,
  wheelAngle,
} from './rules'

/**
 * Prize id 0 is included because it must be treated as a real prize.
 */
const two = { drawPrizeVOList: [0, 7].map((prizeId) => ({ prizeId, prizeName: '' })) }

// With a blank first, prizes fill the odd cells: 0 is at 1 and 7 at 3. The result with `isPrize` 0
// goes to the first blank, although it names prize 7.
test.each([
  ['blank', [1, 3, 0, -1]],
  ['prize', [0, 2, 1, -1]],
] as const)('on a board that begins with a %s, two prizes, no prize and an unknown prize are at %j', (first, found) => {
  const results = [
    { isPrize: 1, prizeId: 0 },
    { isPrize: 1, prizeId: 7 },
    { isPrize: 0, prizeId: 7 },
    { isPrize: 1, prizeId: 9 },
  ]
  expect(results.map((result) => placeOf(placesOf(two, first), result))).toEqual(found)
})

test('the board of a draw without prizes only has cells without a prize', () => {
  expect(placesOf({}, 'prize').map(({ prizeName }) => prizeName)).toEqual(Array(12).fill('谢谢参与'))
})

test('the wheel always turns forwards and stops inside the drawn sector', () => {
  // 13 turns are 4680 degrees, minus 30 for sector 0, plus 15 aside, gives 4665.
  expect(wheelAngle(0, 0, 15)).toBe(4665)
  // Converts the total rotation back to the sector under the pointer. Sector 3 with 1 aside gives
  // 8881, which is 241 within a turn, and 119 / 30 rounds down to 3.
  const underPointer = (target: number, aside: number) =>
    Math.floor((360 - (wheelAngle(4665, target, aside) % 360)) / 30)
  expect([underPointer(3, 1), underPointer(11, 15), underPointer(-1, 1)]).toEqual([3, 11, 11])
  expect(wheelAngle(4665, 11, 1)).toBeGreaterThan(4665 + 11 * 360)
})

test('the light on the grid takes 5.4 to 10.24 seconds to reach its cell', () => {
  // Cell 0 takes 48 steps of 80 ms, and the last 12 add 20, 40 and so on up to 240 ms: 3840 + 1560
  // = 5400.
  expect([0, 11].map((target) => gridSteps(target).reduce((sum, ms) => sum + ms))).toEqual([5400, 10240])
})

test('a draw is open from the first to the last moment of its period', () => {
  const period = { startTime: '2026-01-05 10:00:00', endTime: '2026-01-05 10:00:01' }
  expect([-1, 0, 1000, 1001].map((ms) => acStateOf(period, +new Date(2026, 0, 5, 10) + ms).flag)).toEqual([0, 1, 1, 2])
})

test('only a won prize adds points; an unknown number of points or draws stays unknown and allows a draw', () => {
  const points = { isPrize: 1, prizeType: 1, description: '12.5' }
  // 30 - 20 + 12 = 22, as the fraction of 12.5 is dropped.
  expect(afterPrize(afterDraw({ integral: 30, remainNum: 1 }, 20), points)).toEqual({ integral: 22, remainNum: 0 })
  expect(afterPrize({ integral: 30 }, { ...points, isPrize: 0 })).toEqual({ integral: 30 })
  expect(afterPrize(afterDraw({ integral: null }, 20), points)).toEqual({ integral: null })
  expect(
    [{ integral: null, remainNum: null }, { integral: 2 }, { integral: 2, remainNum: 0 }].map((counts) =>
      lackOf(counts, 3),
    ),
  ).toEqual(['', '您的抽奖积分不足', '您的抽奖次数已用完'])
})

test('the scratch card’s cover fits the window, and counts as scratched off at 65 percent', () => {
  expect(coverOf(375)).toEqual({ margin: 27, width: 257, height: 126 })
  // The array holds 10,000 pixels, and an alpha of 127 is just below the limit of 128.
  const cleared = (pixels: number) => new Uint8Array(40_000).fill(128).fill(127, 0, pixels * 4)
  expect([6499, 6500].map((pixels) => isScratched(cleared(pixels)))).toEqual([false, true])
})

// Over 400 ms a difference of 15 gives 1,500,000, above the limit of 3500 × 400 = 1,400,000, while
// 14 only equals it. A sample after just 300 ms is skipped.
test.each([
  [400, 15, true],
  [400, 14, false],
  [300, 99, false],
])('two motion samples %i ms apart that differ by %i are a shake: %s', (ms, x, shakes) => {
  const isShake = shakeTest()
  isShake({ x: 0, y: 0, z: 10 }, 1e12)
  expect(isShake({ x, y: 0, z: 10 }, 1e12 + ms)).toBe(shakes)
})
