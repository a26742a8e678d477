/** Prices that an order confirmation showed, by product. */
export type ShownPrices = Record<number, number>

declare module '../../world' {
  interface World {
    /** The last ones, by member. */
    shownPrices: Map<number, ShownPrices>
    /** Submits that are still to fail after they were accepted. */
    failingSubmits: number
  }
}
