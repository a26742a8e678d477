/* eslint-disable @typescript-eslint/no-empty-object-type */

/*
 * The names by which pages talk to one another, with what each carries. An area adds its own in
 * `src/features/<area>/events.ts`: `declare module '@/platform/page/events' { interface BusEvents { … } }`.
 */

/** Between pages that do not know one another. */
export interface BusEvents {
  store_token_set_over: { isSetStoreToken: 1 }
  recommendGoods: { recommendLen: number }
}

/** Several editors hand their result back under one name; each adds its own fields. */
export interface HandedBack {}

/** Between a page and the one that opened it. */
export interface ChannelEvents {
  acceptDataFromOpenedPage: Partial<HandedBack>
}

/** What a page may offer to the page above it, by `defineExpose({ … } satisfies Offered)`. */
export interface Exposed {}

export type Offered = Partial<Exposed>
