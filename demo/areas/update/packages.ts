/*
 * Serves update packages that are made in memory, and their signatures. A package is the JSON of
 * its versions, padded with spaces to a fixed size and sent slowly in pieces.
 */
import { createECDH, createHash, createPrivateKey, sign } from 'node:crypto'
import type { ServerResponse } from 'node:http'
import { setTimeout as wait } from 'node:timers/promises'

const SIZE = 3_000_000
const PIECE = 150_000

export const VERSIONS = {
  apk: { version: '1.1.0', versionCode: '1.1.0' },
  wgt: { version: '1.0.0', versionCode: '1.0.1' },
}

/** Returns the key that signs updates. Only the demonstration phone trusts it: see `phone/installer.ts`. */
function makerKey() {
  // Derived from a fixed text, so the key pair is the same on each run.
  const secret = createHash('sha256').update('demonstration updates').digest()
  const curve = createECDH('prime256v1')
  curve.setPrivateKey(secret)
  // The uncompressed point has 65 bytes: one for the format, then 32 for x and 32 for y.
  const point = curve.getPublicKey()
  const [d, x, y] = [secret, point.subarray(1, 33), point.subarray(33)].map((bytes) => bytes.toString('base64url'))
  return createPrivateKey({ format: 'jwk', key: { kty: 'EC', crv: 'P-256', d, x, y } })
}

/** Serves "app.apk" and "app.wgt" with their signatures (".sig"). Those of a "forged" package are wrong on purpose. */
export async function servePackage(path: string, response: ServerResponse) {
  const [, name, kind, signature] = /\/(app|forged)\.(apk|wgt)(\.sig)?$/.exec(path) ?? []
  if (!name) return response.writeHead(404).end()
  // The JSON is plain ASCII, so padding to `SIZE` characters gives exactly the `content-length`
  // sent below.
  const file = Buffer.from(JSON.stringify(VERSIONS[kind as keyof typeof VERSIONS]).padEnd(SIZE))
  const signed = name === 'app' ? file : Buffer.from(name)
  if (signature) return response.end(sign('sha256', signed, { key: makerKey(), dsaEncoding: 'ieee-p1363' }))
  response.writeHead(200, { 'content-length': SIZE, 'cache-control': 'no-store' })
  // Twenty pieces with a wait of 120 ms after each take at least 2.4 seconds. The loop ends early
  // if the connection closes.
  for (let at = 0; at < SIZE && !response.destroyed; at += PIECE) {
    response.write(file.subarray(at, at + PIECE))
    await wait(120)
  }
  response.end()
}
