/** Prices that an order confirmation has shown, by product id. */
export type ShownPrices = Record<number, number>

declare module '../../world' {
  interface World {
    /** The latest shown prices, by member id. */
    shownPrices: Map<number, ShownPrices>
    /** Number of next submits that are accepted, but whose order then fails. */
    failingSubmits: number
  }
}
