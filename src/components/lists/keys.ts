import { toRaw } from 'vue'

const ID = /(^id|Id|Sn)$/

/**
 * What tells the rows of a list apart, so that each stays itself when others come or go: an open swipe, or a waiting
 * thumb, must not find another record. Rows without an id of their own keep their place.
 */
export function keysOf(rows: readonly unknown[]) {
  const counts = new Map<string, number>()
  return rows.map((row) => {
    // What is typed into a row must not make it another one.
    const fields = Object.entries(Object(toRaw(row)))
    const ids = fields.filter(([name, value]) => ID.test(name) && typeof value !== 'object').map(([, value]) => value)
    const key = ids.join()
    const count = (counts.get(key) ?? 0) + 1
    counts.set(key, count)
    return `${key}#${count}`
  })
}
