export type Fact = [label: string, value: string | number | null | undefined]

/** Returns the rows if the condition holds, otherwise none. */
export const when = <Row>(condition: unknown, ...rows: Row[]) => (condition ? rows : [])
