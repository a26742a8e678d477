/** Returns a deep copy, also of a reactive value. */
export const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))
