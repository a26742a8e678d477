import type { HandOver } from './spec/handOver'

declare module '@/platform/page/events' {
  interface HandedBack {
    /** From a specification editor to its goods form. */
    data: HandOver
  }
}
