import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const goodsLabelList = get('v3/goods/seller/goodsLabel/list')<
  { pageSize: number },
  Listing<{ labelId: Id; labelName: string }>
>
