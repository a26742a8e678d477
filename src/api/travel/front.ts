/*
 * Reads the delivery packages of one order; the list may be null.
 */
import { get } from '@/utils/request'
import type { LogisticsPackage } from './types'

export const logisticsDetailsGet = (data: { orderNo: string }) =>
  get<{ logisticsDetailsPackages: LogisticsPackage[] | null }>('v3/travel/front/logistics/details/get', data)
