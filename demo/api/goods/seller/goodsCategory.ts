import type * as calls from '@/api/goods/seller/goodsCategory'
import { categoryTree } from '../../../areas/seller/settlement/lists'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/goods/seller/mobile/goodsCategory/getCateList': (call) => whole(call, categoryTree(call.world)),
} satisfies Answers<typeof calls>
