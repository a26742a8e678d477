/*
 * Serves settings and the names of the delivery types to sellers. Values follow the order of the
 * names sent, and an unset one gives an empty text.
 */
import type * as calls from '@/api/system/seller/setting'
import { ids, type Answers } from '../../../core'

export default {
  'GET v3/system/seller/mobile/setting/getSettingList': ({ world, data }) =>
    ids(data.str).map((name) => ({ value: world.settings[name] ?? '' })),
  'GET v3/system/seller/mobile/setting/getSupportLogisticsList': () =>
    ['logistics_delivery', 'platform_distribution', 'seller_self_delivery', 'arrive_store_draw', 'no_logistics'].map(
      (name) => ({ name: `logistics_type_${name}` }),
    ),
} satisfies Answers<typeof calls>
