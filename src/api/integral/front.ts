import type { Paging } from '@/utils/pagedList'
import { get, type Listing } from '@/utils/request'
import type { IntegralGoods, IntegralLabel } from './types'

export const integralMallList = (data: { labelId?: number | string } = {}) =>
  get<{ list: IntegralLabel[] }>('v3/integral/front/integral/mall/list', data)

export const integralMallRecommendList = (data: Paging) =>
  get<Listing<IntegralGoods>>('v3/integral/front/integral/mall/recommendList', { ...data })

/** How many points orders the member has. */
export const integralOrderOrderCount = () => get<number>('v3/integral/front/integral/order/orderCount')
