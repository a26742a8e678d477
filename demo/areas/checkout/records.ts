/** Prices that an order confirmation has shown, by product id. */
export type ShownPrices = Record<number, number>

declare module '../../world' {
  interface World {
    /** The latest shown prices, by member id. */
    shownPrices: Map<number, ShownPrices>
    /** How many of the next submits are accepted although their order then fails. */
    failingSubmits: number
  }
}
