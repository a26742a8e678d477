import { createHash } from 'node:crypto'

/** Returns the path under which a document is stored. `documentUrl` returns its address. */
export const documentPath = (url: string) => url.replace(/^\/img\//, '')
export const documentUrl = (path?: string) => (path ? `/img/${path}` : '')

/** Returns the bank's id for a stored file. */
export const bankFileId = (path: string) => createHash('sha256').update(path).digest('hex').slice(0, 20)
