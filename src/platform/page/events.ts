/* eslint-disable @typescript-eslint/no-empty-object-type */

/*
 * Names and data of the events between pages. An area adds its own in `src/features/<area>/events.ts`:
 * `declare module '@/platform/page/events' { interface BusEvents { … } }`.
 */

/** Events of `bus`, between pages that have no direct connection. */
export interface BusEvents {
  store_token_set_over: { isSetStoreToken: 1 }
  recommendGoods: { recommendLen: number }
}

/** Results that editor pages return with `acceptDataFromOpenedPage`. Each area adds its own fields. */
export interface HandedBack {}

/** Events between a page and the page that opened it. */
export interface ChannelEvents {
  acceptDataFromOpenedPage: Partial<HandedBack>
}

/** Functions that a page offers to the page above it: `defineExpose({ … } satisfies Offered)`. */
export interface Exposed {}

export type Offered = Partial<Exposed>
