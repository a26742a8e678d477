import type { InjectionKey } from 'vue'
import type { ShareLink } from '@/components/share/send'

/** Functions that a `GoodsFrame` offers to its rows. */
export interface Frame {
  /** Called by a row that is being slid, with the function that closes it. Closes the row that was slid before. */
  slides(close?: () => void): void
  share(link: ShareLink): void
}

export const FRAME: InjectionKey<Frame> = Symbol('goods rows')
