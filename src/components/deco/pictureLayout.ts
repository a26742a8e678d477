import type { DecoEntry } from './types'

/** Position and size of a picture in its group, in rpx. */
export interface Box {
  left: number
  top: number
  width: number
  height: number
}

const GAP = 20
const HALF = 345
const THIRD = 670 / 3

const heightAt = (width: number, { width: w, height: h }: DecoEntry, fallback = width) =>
  w && h ? (width * Number(h)) / Number(w) : fallback

/** Rows of equally wide pictures. The first picture of a row sets the row's height. */
function columns(entries: DecoEntry[], count: number, width: number): Box[] {
  const gap = (710 - count * width) / (count - 1)
  let top = 0
  let height = 0
  return entries.map((entry, index) => {
    const column = index % count
    if (!column) {
      top += index ? height + gap : GAP
      height = heightAt(width, entry)
    }
    return { left: GAP + column * (width + gap), top, width, height }
  })
}

function stacked(entries: DecoEntry[], width: number, gap: number): Box[] {
  let end = 0
  return entries.map((entry) => {
    const box = { left: (750 - width) / 2, top: end + gap, width, height: heightAt(width, entry) }
    end = box.top + box.height
    return box
  })
}

function oneAndTwo([first, second, third]: DecoEntry[]): Box[] {
  const left = { left: GAP, top: GAP, width: HALF, height: heightAt(HALF, first ?? {}) }
  const half = (left.height - GAP) / 2
  const upper = { left: 385, top: GAP, width: HALF, height: heightAt(HALF, second ?? {}, half) }
  return [left, upper, { ...upper, top: upper.top + upper.height + GAP, height: heightAt(HALF, third ?? {}, half) }]
}

/** Two rows of two pictures. Every further picture is wide and has its own row. */
function narrowAndWide(entries: DecoEntry[]): Box[] {
  return entries.map((_, index) => {
    const row = index < 4 ? Math.floor(index / 2) : index - 2
    const left = [GAP, 270, GAP, 500][index] ?? GAP
    return { left, top: GAP + row * (230 + GAP), width: index === 0 || index === 3 ? 230 : 460, height: 230 }
  })
}

function lowAndHigh(): Box[] {
  return [172.5, HALF, HALF, 172.5].map((height, index, heights) => ({
    left: index < 2 ? GAP : 385,
    top: GAP + (index % 2 ? heights[index - 1] + GAP : 0),
    width: HALF,
    height,
  }))
}

function squaresAndTower(): Box[] {
  const squares = [0, 1, 2, 3].map((index) => ({
    left: GAP + (index % 2) * (THIRD + GAP),
    top: GAP + Math.floor(index / 2) * (THIRD + GAP),
    width: THIRD,
    height: THIRD,
  }))
  return [...squares, { left: GAP + 2 * (THIRD + GAP), top: GAP, width: THIRD, height: 2 * THIRD + GAP }]
}

const layouts: ((entries: DecoEntry[]) => Box[])[] = [
  (entries) => stacked(entries, 750, 0),
  (entries) => stacked(entries, 710, GAP),
  (entries) => columns(entries, 2, HALF),
  (entries) => columns(entries, 3, 230),
  oneAndTwo,
  narrowAndWide,
  lowAndHigh,
  squaresAndTower,
]

/** Lays out a group of pictures. `style` is an index of `layouts`. Pictures without a box are not drawn. */
export function layOut(style: number, entries: DecoEntry[]): { boxes: Box[]; height: number } {
  const boxes = (layouts[style]?.(entries) ?? []).slice(0, entries.length)
  const end = Math.max(0, ...boxes.map(({ top, height }) => top + height))
  return { boxes, height: boxes.length && style ? end + GAP : end }
}
