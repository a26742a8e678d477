import type * as calls from '@/api/video/front/author'
import { bindingOf, bindStateOf } from '../../../areas/shop/bindings'
import { askedStore } from '../../../areas/shop/stores'
import type { Answers } from '../../../core'

export default {
  // Who has a shop may go live.
  'GET v3/video/front/video/author/personPage': ({ member }) => ({ roleType: member().storeId ? 2 : 1 }),
  'GET v3/video/front/video/author/detail': (call) => {
    const { memberId, memberMobile } = call.member()
    const { storeId, storeName } = askedStore(call)
    return {
      storeId,
      storeName,
      telphone: memberMobile,
      videoBindState: bindStateOf(call.world, memberId, storeId),
      videoBindRemark: bindingOf(call.world, memberId, storeId)?.remark ?? '',
    }
  },
} satisfies Answers<typeof calls>
