/*
 * Typed reads for regional showrooms: banners, rule text, areas and goods. `ShowroomArea` extends
 * `ShowroomScope`, so a row from the area query already holds the ids that narrow a further area
 * query or, together with paging, the goods query.
 */
import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Query for a regional showroom. `seckillId` is the showroom's id. */
export interface ShowroomScope {
  seckillId: Id
  seckillRegionId?: Id
  townCode?: string
}

export interface ShowroomArea extends ShowroomScope {
  seckillName: string
  seckillRegionName: string
}

export interface ShowroomGoods {
  productId: Id
  goodsImage?: string
  goodsName: string
  goodsBrief?: string
  seckillPrice?: Amount
  productPrice?: Amount
}

/**
 * The list may be null and an entry may lack its path, so check both before showing a picture.
 */
export const exhibitionHallBanner = get('v3/promotion/front/exhibitionHall/banner')<
  { seckillId: Id },
  { bannerImagePath?: string }[] | null
>
export const exhibitionHallCmsInfo = get('v3/promotion/front/exhibitionHall/cmsInfo')<
  { seckillId: Id },
  { ruleDesc?: string | null }
>
export const exhibitionHallRegionQuery = get('v3/promotion/front/exhibitionHallRegion/query')<
  ShowroomScope,
  ShowroomArea[] | null
>
export const exhibitionHallRegionGoodsList = get('v3/promotion/front/exhibitionHallRegion/goodsList')<
  ShowroomScope & Paging,
  Listing<ShowroomGoods>
>
