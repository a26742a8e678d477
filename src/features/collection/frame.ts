import type { InjectionKey } from 'vue'
import type { ShareLink } from '@/components/share/send'

/** What a page of goods rows does for each of them. */
export interface Frame {
  /** This row is the one being slid; the one before is closed. Rows are told one by one: a list may be long. */
  slides(close?: () => void): void
  share(link: ShareLink): void
}

export const FRAME: InjectionKey<Frame> = Symbol('goods rows')
