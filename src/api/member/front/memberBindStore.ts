import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** Organisation (单位) that has registered the member as one of its people. It has a union shop (对口帮扶馆). */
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
