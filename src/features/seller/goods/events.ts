import type { SpecsAndProducts } from './spec/handOver'

declare module '@/platform/page/events' {
  interface HandedBack {
    /** Products that a specification editor returns to the goods form. */
    data: SpecsAndProducts
  }
}
