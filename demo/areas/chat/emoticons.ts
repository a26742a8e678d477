/*
 * Serves the app's emoticons as GIF pictures. The number in the address picks a file by its
 * position in the table, the file is converted at its first request, and the result stays in
 * memory for later ones.
 */
import type { ServerResponse } from 'node:http'
import sharp from 'sharp'

/** Files of the emoji package, in the order of the app's emoticon table. */
const FILES = `
1f999 1f434 2601-fe0f 1f4aa 1f440 1f981 1f43c 1f430 1f9b8 1f626 1f49e 1f381 1f642 1f601 1f604 1f60a 1f97a 1f443 1f632 1f633
1f61c 1f910 1f612 1f970 1f62d 1f92d 1f618 1f637 1f606 1f644 1f60f 1f624 1f92b 1f635 1f623 1f92e 1f971 1f917 1f621 2753
1f60b 1f44b 1f914 1f613 1f62a 1f634 1f911 1f61e 1f60e 1f60d 1f620 1f44f 1f974 1f622 1f62b 1f611 1f608 1f92c 2764-fe0f 1f494`
  .trim()
  .split(/\s+/)

const made = new Map<string, Promise<Buffer>>()

export async function serveEmoticon(address: string, response: ServerResponse) {
  // `emo_01.gif` gives index 0. `emo_00.gif` gives -1 and an address without a number gives NaN,
  // so both end in a 404.
  const file = FILES[Number(/emo_(\d\d)\.gif/.exec(address)?.[1]) - 1]
  if (!file) return void response.writeHead(404).end()
  const source = `node_modules/@lobehub/fluent-emoji-3d/assets/${file}.webp`
  // Keeps the promise and not the bytes, so requests that arrive during a conversion share it.
  if (!made.has(file)) made.set(file, sharp(source).resize(96).gif({ effort: 1 }).toBuffer())
  const bytes = await made.get(file)
  response.writeHead(200, { 'content-type': 'image/gif', 'cache-control': 'public, max-age=604800' }).end(bytes)
}
