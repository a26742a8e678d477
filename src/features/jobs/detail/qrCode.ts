import { encode } from 'uqr'

/** Capacity in bytes of a version 10 QR code at error correction level M. */
const MAX_BYTES = 213
const FINDER = [true, false, true, true, true, false, true]

/**
 * Rates how hard a QR code is to scan; lower is better. It differs on purpose from the rating inside `encode`: here,
 * areas of one colour count, not lines.
 */
export function penalty(modules: boolean[][]) {
  let score = 0
  let dark = 0
  modules.forEach((line, row) =>
    line.forEach((own, column) => {
      const at = (down: number, right: number) => modules[row + down]?.[column + right]
      let alike = -1
      for (const down of [-1, 0, 1]) for (const right of [-1, 0, 1]) alike += Number(at(down, right) === own)
      if (alike > 5) score += alike - 2
      if (at(0, 1) === own && at(1, 0) === own && at(1, 1) === own) score += 3
      if (FINDER.every((wanted, step) => at(0, step) === wanted)) score += 40
      if (FINDER.every((wanted, step) => at(step, 0) === wanted)) score += 40
      dark += Number(own)
    }),
  )
  return score + 2 * Math.abs((100 * dark) / modules.length ** 2 - 50)
}

/** Encodes a character as UTF-8. Unlike TextEncoder, it does not replace a lone surrogate. */
function utf8(character: string) {
  const point = character.codePointAt(0)!
  if (point < 0xd800 || point > 0xdfff) return [...new TextEncoder().encode(character)]
  return [0xe0 | (point >> 12), 0x80 | ((point >> 6) & 63), 0x80 | (point & 63)]
}

/** Encodes a text as a QR code at level M, without a white margin. Cuts the text after `MAX_BYTES`. */
export function encodeQrCode(text?: string) {
  const bytes = [...(text ?? '')].flatMap(utf8).slice(0, MAX_BYTES)
  const symbols = Array.from({ length: 8 }, (_, mask) => {
    const { version, size, data } = encode(bytes, { ecc: 'M', boostEcc: false, border: 0, maskPattern: mask })
    return { version, mask, size, modules: data }
  })
  const scores = symbols.map(({ modules }) => penalty(modules))
  return symbols[scores.indexOf(Math.min(...scores))]
}
