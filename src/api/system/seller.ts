/*
 * Reads the regions below a given parent for the seller side.
 */
import { get } from '@/utils/request'
import type { Region, RegionParent } from './types'

export const mobileRegionGetRegionByParentCode = (data: RegionParent) =>
  get<Region[]>('v3/system/seller/mobile/region/getRegionByParentCode', data)
