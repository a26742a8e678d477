/** A goods as the catalogue lists it: the rest follows from its shop and category. */
export interface Row {
  /** Store id. */
  store: number
  name: string
  brief: string
  /** Name in `demo/emoji.ts`. */
  picture: string
  price: number
  sales: number
  /** { 规格: '5斤装 10斤装+30' }: values, each with what it adds to the price. */
  specs: Record<string, string>
  /** Taken off sale, sold out, another kind of goods. */
  more: { state?: number; stock?: number; kind?: number }
}

export const item = (
  store: number,
  name: string,
  brief: string,
  picture: string,
  price: number,
  sales: number,
  specs: Row['specs'] = {},
  more: Row['more'] = {},
): Row => ({ store, name, brief, picture, price, sales, specs, more })
