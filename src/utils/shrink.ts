import Compressor from 'compressorjs'

const SHRUNK = {
  /** The height is free: a shop's description pictures are narrow and very long. */
  maxWidth: 1920,
  quality: 0.8,
  convertSize: 2_000_000,
  /** Where the browser turns a portrait photo itself, this would only freeze the page. */
  checkOrientation: !CSS.supports('image-orientation', 'from-image'),
}

/** A phone without memory for another picture may never answer: those that wait must not hang with it. */
const MOST_MS = 30_000

let last: Promise<unknown> = Promise.resolve()

/** One after another: a photo of 3 MB takes 50 MB of memory meanwhile. */
export function shrink(photo: Blob, mimeType = 'auto') {
  const small = last.then(
    () =>
      new Promise<Blob>((success, error) => {
        setTimeout(error, MOST_MS)
        new Compressor(photo, { ...SHRUNK, mimeType, success, error })
      }),
  )
  last = small.catch(() => {})
  return small
}
