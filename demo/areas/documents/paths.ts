import { createHash } from 'node:crypto'

/** A document is kept by its path and shown by its address. */
export const documentPath = (url: string) => url.replace(/^\/img\//, '')
export const documentUrl = (path?: string) => (path ? `/img/${path}` : '')

/** Under which the bank knows a stored file. */
export const bankFileId = (path: string) => createHash('sha256').update(path).digest('hex').slice(0, 20)
