import type * as calls from '@/api/seller/seller/store'
import { refuse, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/store/detail': ({ world, member }) => {
    const { storeId } = member()
    return world.stores.find((store) => store.storeId === storeId) ?? refuse(267, '您还没有开通网店')
  },
} satisfies Answers<typeof calls>
