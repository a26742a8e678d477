/** A document is kept by its path and shown by its address. */
export const documentPath = (url: string) => url.replace(/^\/img\//, '')
export const documentUrl = (path?: string) => (path ? `/img/${path}` : '')
