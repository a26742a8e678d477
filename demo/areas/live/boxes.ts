/* Reads only as much of fragmented MP4 as is needed to cut a recording into segments and measure them. */

interface Box {
  type: string
  body: Buffer
  end: number
}

/** Returns the complete boxes at the start of the bytes. */
function boxesOf(bytes: Buffer) {
  const boxes: Box[] = []
  for (let at = 0; at + 8 <= bytes.length;) {
    const isLong = bytes.readUInt32BE(at) === 1
    const head = isLong ? 16 : 8
    if (at + head > bytes.length) break
    const size = isLong ? Number(bytes.readBigUInt64BE(at + 8)) : bytes.readUInt32BE(at)
    if (size < head || at + size > bytes.length) break
    boxes.push({
      type: bytes.toString('latin1', at + 4, at + 8),
      body: bytes.subarray(at + head, at + size),
      end: at + size,
    })
    at += size
  }
  return boxes
}

const inside = (bytes: Buffer, [type, ...deeper]: string[]): Buffer[] =>
  boxesOf(bytes)
    .filter((box) => box.type === type)
    .flatMap(({ body }) => (deeper.length ? inside(body, deeper) : [body]))

/** Reads the field after the two times of a header, which are twice as long in version 1. */
const afterTimes = (header: Buffer) => header.readUInt32BE(header[0] ? 20 : 12)

/** Returns the length of those optional fields that the flags switch on. */
const lengthOf = (box: Buffer, fields: Record<number, number>) =>
  Object.entries(fields).reduce((sum, [flag, length]) => sum + (box.readUInt32BE(0) & Number(flag) ? length : 0), 0)

function ticksOf(traf: Buffer) {
  const [tfhd] = inside(traf, ['tfhd'])
  const usual = tfhd.readUInt32BE(0) & 0x8 ? tfhd.readUInt32BE(8 + lengthOf(tfhd, { 0x1: 8, 0x2: 4 })) : 0
  let ticks = 0
  for (const trun of inside(traf, ['trun'])) {
    const first = 8 + lengthOf(trun, { 0x1: 4, 0x4: 4 })
    const step = lengthOf(trun, { 0x100: 4, 0x200: 4, 0x400: 4, 0x800: 4 })
    const count = trun.readUInt32BE(4)
    if (!(trun.readUInt32BE(0) & 0x100)) ticks += count * usual
    else for (let at = 0; at < count; at++) ticks += trun.readUInt32BE(first + at * step)
  }
  return ticks
}

/** Returns the length of a segment's video, or of its sound if it has no video. */
function secondsOf(init: Buffer, segment: Buffer) {
  const tracks = inside(init, ['moov', 'trak']).map((trak) => {
    const id = afterTimes(inside(trak, ['tkhd'])[0])
    const own = inside(segment, ['moof', 'traf']).filter((traf) => inside(traf, ['tfhd'])[0].readUInt32BE(4) === id)
    const ticks = own.reduce((sum, traf) => sum + ticksOf(traf), 0)
    const isPicture = inside(trak, ['mdia', 'hdlr'])[0].toString('latin1', 8, 12) === 'vide'
    return { isPicture, seconds: ticks / afterTimes(inside(trak, ['mdia', 'mdhd'])[0]) }
  })
  return tracks.find(({ isPicture }) => isPicture)?.seconds || Math.max(...tracks.map(({ seconds }) => seconds))
}

/** Cuts received bytes into the init segment, complete segments, and an incomplete rest. */
export function cut(arrived: Buffer, init?: Buffer) {
  const segments: { init: Buffer; bytes: Buffer; seconds: number }[] = []
  let from = 0
  for (const { type, end } of boxesOf(arrived)) {
    if (type !== 'moov' && type !== 'mdat') continue
    const bytes = arrived.subarray(from, end)
    from = end
    if (type === 'moov') init = bytes
    else if (init) segments.push({ init, bytes, seconds: secondsOf(init, bytes) })
  }
  return { init, segments, rest: arrived.subarray(from) }
}
