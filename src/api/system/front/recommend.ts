import { get } from '@/api/call'
import type { GoodsInfo } from '@/api/goods/front/goods'
import type { Listing } from '@/utils/request'

/** Returns whether the member may use the "推荐" tab of the home page. */
export const recommendIndexType = get('v3/system/front/recommend/index/type')<void, boolean>

export const recommendIndexGoodsList = get('v3/system/front/recommend/index/goodsList')<
  { current: number },
  Listing<GoodsInfo>
>
