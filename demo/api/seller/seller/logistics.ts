/*
 * Sets the shop's freeFreightFrom; a missing limit counts as 0, and a negative or non-numeric one
 * is refused.
 */
import type * as calls from '@/api/seller/seller/logistics'
import { refuse, type Answers } from '../../../core'

export default {
  'POST /v3/seller/seller/mobile/logistics/setFreeFreight': ({ data, seller }) => {
    const amount = Number(data.freeFreightLimit ?? 0)
    seller().freeFreightFrom = amount >= 0 ? amount : refuse(255, '免运费额不正确')
  },
} satisfies Answers<typeof calls>
