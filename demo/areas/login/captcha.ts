/*
 * Makes two kinds of captcha and checks the answers: a sliding puzzle drawn as SVG, and four
 * digits drawn as PNG. Both keep their answer in `world.captchas` under the id that the client
 * gets. A puzzle passes through `newPuzzle`, `checkTrack` and `usePuzzle` in this order, a picture
 * code through `newPictureCode` and `checkPictureCode`. If `knobs.captcha` is "any", the answers
 * are not compared.
 */
import { crc32, deflateSync } from 'node:zlib'
import { refuse, type Call } from '../../core'
import { emojiAddress } from '../../pictures'

const WIDTH = 300
const HEIGHT = 180
const PIECE = 56
/** Allowed distance from the gap, in pixels. */
const TOLERANCE = 6

const scenes = [
  { sky: '#cfe8ff', land: '#b9dfa0', things: ['house-with-garden', 'tractor', 'sunflower'] },
  { sky: '#ffe9c9', land: '#e9cf9c', things: ['basket', 'ear-of-corn', 'tomato'] },
  { sky: '#dff3ee', land: '#a9d6b4', things: ['teapot', 'leaf', 'honey-pot'] },
]

const address = (svg: string) => `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`

function drawPuzzle(at: number, x: number, y: number) {
  const { sky, land, things } = scenes[at % scenes.length]
  const pictures = things.map(
    (name, n) =>
      `<image href="${emojiAddress(name)}" x="${12 + n * 98}" y="${34 + ((at + n) % 3) * 18}" width="88" height="88"/>`,
  )
  const scene = `<rect width="300" height="180" fill="${sky}"/><path d="M0 118q75-34 150-6t150-8v76H0z" fill="${land}"/>${pictures.join('')}`
  // The tag is left open so that each use can add its own attributes. The outline is a square with
  // round knobs on the top and right sides; each of these sides is 20 + 16 + 20 = 56 pixels long,
  // which must match `PIECE`.
  const shape = `<path d="M${x} ${y}h20a9 9 0 1 1 16 0h20v20a9 9 0 1 1 0 16v20h-56z"`
  const open = (width: number, from: number) =>
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="180" viewBox="${from} 0 ${width} 180">`
  // The piece has a knob on its right side.
  const pieceWidth = PIECE + 14
  // Both pictures show the same scene. The view of the piece starts at `x` and has the full
  // height, so the piece is already at the right height and only has to be moved sideways.
  return {
    backgroundImage: address(`${open(WIDTH, 0)}${scene}${shape} fill="#1c2733" opacity=".55"/></svg>`),
    templateImage: address(
      `${open(pieceWidth, x)}<clipPath id="c">${shape}/></clipPath><g clip-path="url(#c)">${scene}</g>${shape} fill="none" stroke="#fff" stroke-width="2"/></svg>`,
    ),
    backgroundImageWidth: WIDTH,
    backgroundImageHeight: HEIGHT,
    templateImageWidth: pieceWidth,
    templateImageHeight: HEIGHT,
  }
}

export function newPuzzle({ world }: Call) {
  const id = world.newSn()
  const turn = Number(id.slice(-6))
  // The gap starts between 90 and 219, so the piece with its knob ends at 289 at most, inside the
  // width of 300. For a turn of 5, 305 % 130 is 45 and the gap starts at 135.
  const x = 90 + ((turn * 61) % 130)
  world.captchas.set(id, { answer: String(x), passed: false })
  // The height lies between 30 and 109. This leaves room for the upper knob, and the square ends
  // at 165 at most, above the lower edge at 180.
  return { id, captcha: drawPuzzle(turn, x, 30 + ((turn * 29) % 80)) }
}

interface Track {
  trackList?: { type: string; t: number; x: number; y: number }[]
}

/** Checks the drag for a puzzle. It needs several steps and must end on the gap. A wrong drag deletes the puzzle. */
export function checkTrack({ world, knobs }: Call, id: unknown, track: Track = {}) {
  const puzzle = world.captchas.get(String(id))
  const points = track.trackList ?? []
  const moves = points.filter((point) => point.type === 'MOVE')
  // The last point has to be the release, and its `x` is compared with the left edge of the gap.
  // For the answer 135, the values 129 to 141 fit.
  const end = points.at(-1)
  const fits =
    puzzle &&
    !puzzle.passed &&
    end?.type === 'UP' &&
    moves.length > 2 &&
    Math.abs(end.x - Number(puzzle.answer)) <= TOLERANCE
  // An unknown id is refused even when `knobs.captcha` is "any". The puzzle is deleted before
  // `refuse`, because the code counts on that call not returning.
  if (!puzzle || (knobs.captcha !== 'any' && !fits)) {
    world.captchas.delete(String(id))
    refuse(255, '校验失败，请重新验证')
  }
  puzzle.passed = true
  return { id }
}

/** Deletes a solved puzzle: it allows only one SMS code. */
export function usePuzzle({ world }: Call, id: unknown) {
  if (!world.captchas.get(String(id))?.passed) refuse(255, '请先完成拼图验证')
  world.captchas.delete(String(id))
}

// Each digit has 3 × 5 dots. A number stands for one row, as three bits.
const digits = ['75557', '26227', '71747', '71717', '55711', '74717', '74757', '71111', '75757', '75717']

/**
 * A PNG chunk is the length of the body, the type, the body and a checksum. The checksum covers
 * the type and the body but not the length, so these two are joined first.
 */
const chunk = (type: string, body: Buffer) => {
  const length = Buffer.alloc(4)
  length.writeUInt32BE(body.length)
  const typed = Buffer.concat([Buffer.from(type), body])
  const sum = Buffer.alloc(4)
  sum.writeUInt32BE(crc32(typed))
  return Buffer.concat([length, typed, sum])
}

/** Draws four digits as a PNG, the only format that the app accepts here. */
function drawDigits(text: string) {
  const dot = 8
  const width = (text.length * 4 + 1) * dot
  const height = 7 * dot
  const rows = Array.from({ length: height }, (_, y) => {
    // Each PNG row begins with a filter byte, where 0 means no filter. The pixels therefore start
    // at index 1, and pixel `x` is written to `x + 1`.
    const row = Buffer.alloc(width + 1, 238)
    row[0] = 0
    for (let x = 0; x < width; x++) {
      // Every second digit stands a little lower.
      const place = Math.floor(x / dot / 4)
      // Each digit takes four columns of 8 pixels: -1 is the gap before it, 0 to 2 are its dots.
      // Pixel 20 lies in column 1, the middle of the first digit.
      const column = (Math.floor(x / dot) % 4) - 1
      const line = Math.floor((y - (place % 2) * 5) / dot) - 1
      // Rows above and below a digit, and the closing gap after the last one, find no entry here
      // and count as 0, which means no dots.
      const bits = Number(digits[Number(text[place])]?.[line] ?? 0)
      // The mask 4, 2 or 1 selects the dot from left to right, so a row value of 5 sets the left
      // and right dots. The other branch scatters specks over the background.
      if (column >= 0 && bits & (4 >> column)) row[x + 1] = 60
      else if ((x * 7 + y * 13) % 97 === 0) row[x + 1] = 150
    }
    return row
  })
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // 8 bits per pixel, grey.
  header[8] = 8
  const signature = Buffer.from([137, 80, 78, 71, 13, 10, 26, 10])
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(Buffer.concat(rows))),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

export function newPictureCode({ world }: Call) {
  const key = world.newSn()
  // The result lies between 1000 and 9999, so it has four digits without padding. For a key ending
  // in 000005, 39595 % 9000 is 3595 and the answer is 4595.
  const answer = String(1000 + ((Number(key.slice(-6)) * 7919) % 9000))
  world.captchas.set(key, { answer, passed: false })
  return { key, captcha: drawDigits(answer).toString('base64') }
}

export function checkPictureCode({ world, knobs }: Call, key: unknown, code: unknown) {
  if (knobs.captcha !== 'any' && (!code || world.captchas.get(String(key))?.answer !== String(code)))
    refuse(255, '图形验证码不正确')
}
