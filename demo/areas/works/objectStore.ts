/*
 * Plays an object store for uploading and playing videos, with the files in a temporary folder and
 * the bookkeeping in `world.objectStore`. A client first gets a token from `newCredential`. It
 * then puts a file in one request, or opens an upload, puts numbered parts and completes it, which
 * joins the parts under the key. Reads need no token. `fails` provokes errors by counting down the
 * failures set for a part or for the credentials.
 */
import { randomUUID } from 'node:crypto'
import { createReadStream, createWriteStream, existsSync, mkdtempSync, rmSync, statSync } from 'node:fs'
import { appendFile, readFile, rm } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { pipeline } from 'node:stream/promises'
import { MINUTE, refuse, type Call } from '../../core'
import { rangeOf } from '../../ranges'
import type { World } from '../../world'

/* The part of an object store's interface that the upload of large videos uses. */

const TOKEN_MS = 15 * MINUTE
const BUCKET = 'market-videos'

// During development this module is reloaded. The folder is kept until the server ends.
const kept = globalThis as { objectFolder?: string }

/**
 * Encodes the whole name, so a key with slashes becomes one file name in a flat folder. The folder
 * is made on first use; `exit` handlers can't wait for promises, hence the synchronous removal.
 */
function fileOf(name: string) {
  if (!kept.objectFolder) {
    const folder = (kept.objectFolder = mkdtempSync(join(tmpdir(), 'market-videos-')))
    process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  }
  return join(kept.objectFolder, Buffer.from(name).toString('base64url'))
}

/**
 * The first comparison keeps `--` from storing NaN for a name without a count. A count of 2 gives
 * true, true, then false, and stays at 0.
 */
const fails = ({ objectStore: { failures } }: World, what: string) => failures[what] > 0 && failures[what]-- > 0

export function newCredential(world: World) {
  if (fails(world, 'credentials')) refuse(255, '获取上传凭证失败')
  const securityToken = randomUUID()
  world.objectStore.tokens[securityToken] = Date.now() + TOKEN_MS
  return {
    accessKeyId: `STS.${world.newId()}`,
    accessKeySecret: randomUUID(),
    securityToken,
    bucket: BUCKET,
    region: 'cn-hangzhou',
  }
}

function sendXml(response: ServerResponse, status: number, root: string, fields: Record<string, string>) {
  const inner = Object.entries(fields).map(([name, value]) => `<${name}>${value}</${name}>`)
  response.writeHead(status, { 'content-type': 'application/xml' })
  response.end(`<?xml version="1.0" encoding="UTF-8"?><${root}>${inner.join('')}</${root}>`)
}

function sendObject(file: string, request: IncomingMessage, response: ServerResponse) {
  const { size } = statSync(file)
  const range = rangeOf(request.headers.range, size)
  // `null` stands for a range that can't be served; without a range the whole file goes out with
  // 200. Bytes 100 to 199 of 1000 give 206 and a length of 100, since both ends are included.
  if (range === null) return void response.writeHead(416, { 'content-range': `bytes */${size}` }).end()
  response.writeHead(range ? 206 : 200, {
    'content-type': 'video/mp4',
    'x-content-type-options': 'nosniff',
    'accept-ranges': 'bytes',
    'content-length': range ? range.last - range.first + 1 : size,
    ...(range && { 'content-range': `bytes ${range.first}-${range.last}/${size}` }),
  })
  // Video players close the connection once they have enough data: this is no error.
  return pipeline(createReadStream(file, range && { start: range.first, end: range.last }), response).catch(() => {})
}

export async function serveObjects({ world, data, headers }: Call, request: IncomingMessage, response: ServerResponse) {
  const Key = request.url!.split('?')[0].replace(/^\/+/, '')
  const { tokens, uploads } = world.objectStore
  // Reads and discards the rest of the body before answering, so a client that is still sending
  // can finish; `close` covers one that breaks off.
  async function fail(status: number, Code: string) {
    await new Promise((resolve) => request.resume().once('close', resolve).once('end', resolve))
    sendXml(response, status, 'Error', { Code, Message: Code })
  }
  async function keep(name: string) {
    // A broken upload gets no success answer. The etag is random and says nothing about the
    // content.
    const isWhole = await pipeline(request, createWriteStream(fileOf(name))).then(
      () => true,
      () => false,
    )
    if (isWhole) response.writeHead(200, { etag: `"${randomUUID()}"` }).end()
  }

  if (request.method === 'GET')
    return existsSync(fileOf(Key)) ? sendObject(fileOf(Key), request, response) : fail(404, 'NoSuchKey')
  // For an unknown token `undefined > Date.now()` is false, so the negated form rejects it just
  // like an expired one.
  if (!(tokens[headers['x-oss-security-token'] ?? ''] > Date.now())) return fail(403, 'InvalidSecurityToken')

  // The parameter counts by its presence, whatever its value.
  if ('uploads' in data) {
    const UploadId = randomUUID()
    uploads[UploadId] = Key
    return sendXml(response, 200, 'InitiateMultipartUploadResult', { Bucket: BUCKET, Key, UploadId })
  }
  if (!data.uploadId) return request.method === 'PUT' ? keep(Key) : fail(405, 'MethodNotAllowed')
  // An upload id is tied to the key it was opened for; unknown and completed ids end here too.
  if (uploads[data.uploadId] !== Key) return fail(404, 'NoSuchUpload')
  if (request.method === 'PUT')
    return fails(world, data.partNumber) ? fail(503, 'ServiceUnavailable') : keep(`${data.uploadId}.${data.partNumber}`)

  // Parts are joined in the order in which the request body lists them, not sorted by number.
  const numbers = [...(await text(request)).matchAll(/<PartNumber>(\d+)</g)].map(([, number]) => number)
  const parts = numbers.map((number) => fileOf(`${data.uploadId}.${number}`))
  // Checked before anything is deleted, so after this error the upload stays open and can still be
  // completed.
  if (!parts.length || !parts.every(existsSync)) return sendXml(response, 400, 'Error', { Code: 'InvalidPart' })
  delete uploads[data.uploadId]
  // One part after another, because each append must land behind the previous one.
  for (const part of parts) {
    await appendFile(fileOf(Key), await readFile(part))
    await rm(part)
  }
  sendXml(response, 200, 'CompleteMultipartUploadResult', { Bucket: BUCKET, Key })
}
