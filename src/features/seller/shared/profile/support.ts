import type { HelpRange } from '@/api/seller/seller/apply'
import { storage } from '@/platform/storage'

export const [NATIONWIDE, CHOSEN_REGIONS] = [1, 2]

/** Regions that a union shop supports (对口帮扶地). */
export interface Support extends HelpRange {
  /** Names of the chosen provinces. */
  regionName?: string[]
}

declare module '@/platform/page/events' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface HandedBack extends Support {}
}

const listed = <Row>(rows?: Row[]) => (Array.isArray(rows) ? rows : [])

export function storedSupport() {
  const { helpRangeType, regionData, regionName } = storage.get<Support | null>('SELLER_SUPPORT_DATA') ?? {}
  return { helpRangeType, regionData: listed(regionData), regionName: listed(regionName) }
}

export const storeSupport = (support: Support) => storage.set('SELLER_SUPPORT_DATA', support)

export const supportText = ({ helpRangeType, regionName }: Support) =>
  helpRangeType === NATIONWIDE ? '全国' : (regionName ?? []).join(',')
