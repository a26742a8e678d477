/** Adds a row to a log that runs from the newest to the oldest, at the place of its time. */
export function addByTime<Field extends string, Row extends Record<Field, string>>(log: Row[], field: Field, row: Row) {
  const older = log.findIndex((other) => other[field] <= row[field])
  log.splice(older < 0 ? log.length : older, 0, row)
  return row
}
