export type Fact = [label: string, value: string | number | null | undefined]

/** Rows that stand only under a condition. */
export const when = <Row>(condition: unknown, ...rows: Row[]) => (condition ? rows : [])
