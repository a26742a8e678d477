/** A copy that shares nothing, also of what is reactive. */
export const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))
