/** The record or list that a field holds as JSON text; anything else counts as nothing. */
export function recordIn<Shape extends object>(text: unknown): Partial<Shape> | undefined {
  try {
    const value = JSON.parse(String(text))
    return value && typeof value === 'object' ? value : undefined
  } catch {
    return undefined
  }
}
