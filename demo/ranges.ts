import type { OutgoingHttpHeaders, ServerResponse } from 'node:http'

/** Returns the bytes that a `Range` header selects: undefined for the whole file, null if they lie outside of it. */
export function rangeOf(header: string | undefined, length: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!from && !to) return undefined
  const first = from ? Number(from) : Math.max(0, length - Number(to))
  const last = from && to ? Math.min(Number(to), length - 1) : length - 1
  return first <= last ? { first, last } : null
}

/** Sends a file, or the requested part of it. Browsers cannot seek in a video without this. */
export function sendRanged(response: ServerResponse, headers: OutgoingHttpHeaders, bytes: Buffer) {
  const range = rangeOf(response.req.headers.range, bytes.length)
  if (range === null) return void response.writeHead(416, { 'content-range': `bytes */${bytes.length}` }).end()
  const piece = range ? bytes.subarray(range.first, range.last + 1) : bytes
  response.writeHead(range ? 206 : 200, {
    ...headers,
    'accept-ranges': 'bytes',
    'content-length': piece.length,
    ...(range && { 'content-range': `bytes ${range.first}-${range.last}/${bytes.length}` }),
  })
  response.end(piece)
}
