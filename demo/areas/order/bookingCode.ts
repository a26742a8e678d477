/*
 * Draws a square greyscale PNG that resembles a QR code, assembled by hand from chunks. Apart from
 * the corner rings, the cells are bits of a hash over the text and the current minute, not an
 * encoding of the text.
 */
import { crc32, deflateSync } from 'node:zlib'
import { createHash } from 'node:crypto'

const SIZE = 25
const SCALE = 10
const MARGIN = 2

function chunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type), data])
  const length = Buffer.alloc(4)
  length.writeUInt32BE(data.length)
  const check = Buffer.alloc(4)
  check.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, check])
}

/** Rings of the three corners by which a scanner finds a code. */
function corner(x: number, y: number) {
  const near = (n: number) => (n < 8 ? n : n >= SIZE - 8 ? SIZE - 1 - n : -1)
  const [a, b] = [near(x), near(y)]
  // Undefined means "not in a corner". The last test leaves out the bottom right, which has no
  // rings.
  if (a < 0 || b < 0 || (x > 8 && y > 8)) return
  // Distance from the ring centre: 0 and 1 are the dark core, 2 a light gap, 3 the dark ring, 4
  // the light border.
  const ring = Math.max(Math.abs(a - 3), Math.abs(b - 3))
  return ring === 3 || ring <= 1
}

/** A PNG that looks like the code of a text; it changes every minute. */
export function bookingCode(text: string) {
  const bits = createHash('sha512')
    .update(`${text}${Math.floor(Date.now() / 60_000)}`)
    .digest()
  const isDark = (x: number, y: number) => {
    if (x < 0 || y < 0 || x >= SIZE || y >= SIZE) return false
    const at = y * SIZE + x
    // `??` keeps a light corner cell (false) light. Cell 70 reads bit 1 of byte 6.
    return corner(x, y) ?? Boolean((bits[at % 64] >> ((at >> 6) % 8)) & 1)
  }
  const width = (SIZE + 2 * MARGIN) * SCALE
  // Each row is one filter byte plus 290 pixels, as (25 + 4) * 10 = 290.
  const rows = Buffer.alloc((width + 1) * width, 255)
  for (let y = 0; y < width; y++) {
    rows[y * (width + 1)] = 0
    for (let x = 0; x < width; x++) {
      if (isDark(Math.floor(x / SCALE) - MARGIN, Math.floor(y / SCALE) - MARGIN)) rows[y * (width + 1) + x + 1] = 0
    }
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(width, 4)
  header[8] = 8
  return Buffer.concat([
    Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}
