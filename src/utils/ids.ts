import type { Id } from './types'

/** Whether two ids are the same. Some responses have numbers, others strings. Missing ids are never the same. */
export const sameId = (a?: Id | null, b?: Id | null) => !!a && !!b && String(a) === String(b)
