/** Goods in short form. `seed.ts` adds everything that follows from their shop and category. */
export interface Row {
  /** Store id. */
  store: number
  name: string
  brief: string
  /** Name in `demo/emoji.ts`. */
  picture: string
  price: number
  sales: number
  /** { 规格: '5斤装 10斤装+30' }: the values to choose from, with a surcharge in yuan behind "+". */
  specs: Record<string, string>
  /** Only for goods that are not for sale, sold out or not physical. `kind` becomes `isVirtualGoods`. */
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
