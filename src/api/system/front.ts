import type { Paging } from '@/utils/pagedList'
import { get, post, type Listing } from '@/utils/request'
import type { GoodsInfo } from '../goods/types'
import type { Region, RegionParent } from './types'

export const regionGetRegionByParentCode = (data: RegionParent) =>
  get<Region[]>('v3/system/front/region/getRegionByParentCode', data)

export interface DecoPage {
  /** JSON of the items; empty without decoration. */
  data: string
  /** JSON of the open-screen pictures. */
  showTip?: string | null
  headlines?: { id: number | string; indexMark: string }[] | null
  decoId?: number | string
  name?: string
  siteName?: string
  title?: string
  subTitle?: string
  /** Of a topic: 1 with the floating cart. */
  cartButton?: number | string | null
  /** Of a topic: the picture it is shared with. */
  posterImg?: string | null
}

export const decoIndex = (data: { os: string; type?: 'integral' }) =>
  get<DecoPage | null>('v3/system/front/deco/index', data)
export const decoSpecial = (data: { decoId: number | string; type: 'topic' }) =>
  get<DecoPage | null>('v3/system/front/deco/special', data)
export const decoStoreIndex = (data: { storeId: number | string; os: string }) =>
  get<DecoPage | null>('v3/system/front/deco/storeIndex', data)
/** Whether the member may open a link that the editor has locked. */
export const decoLubotuAuth = (data: { lunboCheckId: number | string; urlType?: string; os: 'app' }) =>
  get<boolean>('v3/system/front/deco/lubotuAuth', data)

/** Whether the member may use the home's "推荐" tab. */
export const recommendIndexType = () => get<boolean>('v3/system/front/recommend/index/type')
export const recommendIndexGoodsList = (data: { current: number }) =>
  get<Listing<GoodsInfo>>('v3/system/front/recommend/index/goodsList', data)
/** Codes of areas by level ("cityCode"), several joined by ",". */
export const headlinesGetLevelHeadlinesIndex = (data: Record<string, unknown>) =>
  post<{ id: number | string; title: string }[] | null>('v3/system/front/headlines/getLevelHeadlinesIndex', data)

/** Values of the named settings (joined by ","), in the order of their names. */
export const settingGetSettings = (data: { names: string }) =>
  get<(string | null)[]>('v3/system/front/setting/getSettings', data)
export const settingGetBlessingCoverList = (data: { pageSize: number }) =>
  get<{ list: { coverPath: string }[] }>('v3/system/front/setting/getBlessingCoverList', data)
export const agreementDetail = (data: { agreementCode: string }) =>
  get<{ title: string; content: string }>('v3/system/front/agreement/detail', data)
export interface Agreement {
  title: string
  agreementCode: string
}
export const agreementList = (data: Paging) => get<Listing<Agreement>>('v3/system/front/agreement/list', data)
/** Terminal: 2 Android, 3 iOS, 4 HarmonyOS, else 1. */
export const employeeRecordActivity = (data: { terminalType: number; memberId?: number }) =>
  post('v3/system/front/system/employee/recordActivity', data)
/** Why an order is cancelled (104) or money asked back (105 before delivery, 106 after it, 107 with a return). */
export const reasonList = (data: { type: 104 | 105 | 106 | 107 }) =>
  get<{ reasonId: number | string; content: string }[] | null>('v3/system/front/reason/list', data)
