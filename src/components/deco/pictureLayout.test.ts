import { expect, test } from 'vitest'
import { layOut, type Box } from './pictureLayout'

const WIDTH = 750.01
const apart = (a: Box, b: Box) =>
  a.left + a.width <= b.left || b.left + b.width <= a.left || a.top + a.height <= b.top || b.top + b.height <= a.top

// [style, how many of nine pictures it draws]
test.each([
  [0, 9],
  [1, 9],
  [2, 9],
  [3, 9],
  [4, 3],
  [5, 9],
  [6, 4],
  [7, 5],
])('pictures of style %i stay on the page and off one another', (style, drawn) => {
  for (let count = 1; count <= 9; count++) {
    const { boxes, height } = layOut(style, Array(count).fill({ width: 750, height: 400 }))
    expect(boxes).toHaveLength(Math.min(count, drawn))
    boxes.forEach((box, at) => {
      expect(box.left + box.width).toBeLessThan(WIDTH)
      expect(box.top + box.height).toBeLessThanOrEqual(height)
      expect(boxes.slice(at + 1).every((other) => apart(box, other))).toBe(true)
    })
  }
})
