/** Whether a flag is 1. The backend sends flags as numbers or as strings. */
export const isSet = (flag: unknown) => Number(flag) === 1

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  !!value && typeof value === 'object' && !Array.isArray(value)

export const recordsIn = <Row>(list: unknown) => (Array.isArray(list) ? (list.filter(isRecord) as Row[]) : [])

export const pick = <Source, Key extends keyof Source>(source: Source, keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, source[key]])) as Pick<Source, Key>
