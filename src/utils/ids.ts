import type { Id } from './types'

/** An id is a number in one answer and a text in the next. Two that are missing are not the same. */
export const sameId = (a?: Id | null, b?: Id | null) => !!a && !!b && String(a) === String(b)
