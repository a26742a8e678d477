/*
 * Adds two functions to `Exposed`, taking a batch and a carrier.
 */
import type { Carrier } from '@/api/system/front/express'
import type { Batch } from './batch'

declare module '@/platform/page/events' {
  interface Exposed {
    takeBatch(batch: Batch): void
    takeCarrier(carrier: Carrier): void
  }
}
