/*
 * Lays out one to nine equal pictures in each style and checks the box count, the bounds and every
 * pair for overlap.
 */
import { expect, test } from 'vitest'
import { layOut, type Box } from './pictureLayout'

/**
 * Slightly over 750, because the strict comparison below must accept full-width boxes ending
 * exactly at 750.
 */
const WIDTH = 750.01
/**
 * Touching edges count as apart, since layout 0 stacks pictures without a gap.
 */
const apart = (a: Box, b: Box) =>
  a.left + a.width <= b.left || b.left + b.width <= a.left || a.top + a.height <= b.top || b.top + b.height <= a.top

// [layout, pictures drawn out of nine, height of the group]
test.each([
  [0, 9, 3600],
  [1, 9, 3608],
  [2, 9, 1040],
  [3, 9, 428],
  [4, 3, 428],
  [5, 9, 1770],
  [6, 4, 577.5],
  [7, 5, 506.7],
])('pictures in layout %i neither overlap nor leave the page', (style, drawn, groupHeight) => {
  for (let count = 1; count <= 9; count++) {
    const { boxes, height } = layOut(style, Array(count).fill({ width: 750, height: 400 }))
    expect(boxes).toHaveLength(Math.min(count, drawn))
    // One decimal allows for thirds: layout 7 gives 506.67, the table says 506.7.
    if (count === 9) expect(height).toBeCloseTo(groupHeight, 1)
    boxes.forEach((box, at) => {
      expect(box.left + box.width).toBeLessThan(WIDTH)
      expect(boxes.slice(at + 1).every((other) => apart(box, other))).toBe(true)
    })
  }
})
