/** Inserts a row into a log that is sorted from newest to oldest. */
export function addByTime<Field extends string, Row extends Record<Field, string>>(log: Row[], field: Field, row: Row) {
  const older = log.findIndex((other) => other[field] <= row[field])
  log.splice(older < 0 ? log.length : older, 0, row)
  return row
}
