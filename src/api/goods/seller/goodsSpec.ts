import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { SpecValue } from './goodsRecord'

export const goodsSpecList = get('v3/goods/seller/mobile/goodsSpec/list')<
  { pageSize: number },
  Listing<{ specId: Id; specName: string; valueList?: SpecValue[] | null }>
>

/** Adds a specification and returns its id. If the name exists: state 255 with the id of the existing one. */
export const goodsSpecAdd = post('v3/goods/seller/goodsSpec/add')<{ specName: string; state: 1; sort: 1 }, Id | null>

export const goodsSpecBatchAddSpecValue = post('v3/goods/seller/mobile/goodsSpec/batchAddSpecValue')<
  { specId: Id; specValues: string },
  SpecValue[]
>
