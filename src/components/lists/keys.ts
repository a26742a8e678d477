import { toRaw } from 'vue'

const ID = /(^id|Id|Sn)$/

/** Returns keys made of each row's ids, so that a swiped row keeps its record when rows are added or removed. */
export function keysOf(rows: readonly unknown[]) {
  const counts = new Map<string, number>()
  return rows.map((row) => {
    // `toRaw` stops Vue from computing the keys again while the user edits a row.
    const fields = Object.entries(Object(toRaw(row)))
    const ids = fields.filter(([name, value]) => ID.test(name) && typeof value !== 'object').map(([, value]) => value)
    const key = ids.join()
    const count = (counts.get(key) ?? 0) + 1
    counts.set(key, count)
    return `${key}#${count}`
  })
}
