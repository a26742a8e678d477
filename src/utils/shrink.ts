import Compressor from 'compressorjs'

/** The height is free: a shop's description pictures are narrow and very long. */
const SHRUNK = { maxWidth: 1920, quality: 0.8, convertSize: 2_000_000 }

export const shrink = (photo: Blob) =>
  new Promise<Blob>((success, error) => new Compressor(photo, { ...SHRUNK, success, error }))
