import type * as calls from '@/api/seller/seller/lcgAccount'
import { depositoryOf } from '../../../areas/seller/home/depository'
import type { Answers } from '../../../core'

export default {
  'GET v3/seller/seller/lcgAccount/getAccountDetail': ({ world, seller }) => depositoryOf(world, seller().storeId),
  'GET v3/seller/seller/lcgAccount/savePopState': ({ world, seller, data }) =>
    void (depositoryOf(world, seller().storeId).popState = Number(data.state)),
} satisfies Answers<typeof calls>
