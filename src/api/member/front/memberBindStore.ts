import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** A shop that has registered the member as a unit member (单位会员). */
export interface Unit {
  unionStoreId: Id
  unionStoreLogo?: string
  storeName: string
  duties?: string
}

export const memberBindStoreList = get('v3/member/front/memberBindStore/list')<
  { pageSize: number },
  { list: Unit[] | null }
>
