/** Parses a record or list that a field holds as JSON; undefined for anything else. */
export function recordIn<Shape extends object>(text: unknown): Partial<Shape> | undefined {
  try {
    const value = JSON.parse(String(text))
    return value && typeof value === 'object' ? value : undefined
  } catch {
    return undefined
  }
}
