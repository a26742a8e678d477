import Compressor from 'compressorjs'

const SHRUNK = {
  /** The height has no limit, since the description pictures of shops are narrow and very long. */
  maxWidth: 1920,
  quality: 0.8,
  convertSize: 2_000_000,
  /** Rotates portrait photos, where the browser does not do so itself. This blocks the page for a moment. */
  checkOrientation: !CSS.supports('image-orientation', 'from-image'),
}

/** Time limit for a photo. A phone that lacks memory may never finish one, and would block the next ones. */
const MAX_MS = 30_000

let last: Promise<unknown> = Promise.resolve()

/** Shrinks photos one at a time, since a photo of 3 MB needs 50 MB of memory meanwhile. */
export function shrink(photo: Blob, mimeType = 'auto') {
  const small = last.then(
    () =>
      new Promise<Blob>((success, error) => {
        setTimeout(error, MAX_MS)
        new Compressor(photo, { ...SHRUNK, mimeType, success, error })
      }),
  )
  last = small.catch(() => {})
  return small
}
