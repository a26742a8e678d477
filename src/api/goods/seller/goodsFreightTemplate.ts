import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface FreightTemplateRow {
  freightTemplateId: Id
  templateName: string
  /** 1 by piece, 2 by weight, 3 by volume. */
  chargeType: number
  chargeTypeValue: string
}

export type FreightPrices = Record<
  'baseNumber' | 'basePrice' | 'addNumber' | 'addPrice' | 'satisfyFreeFreightLimit',
  Amount | null
>

/** Cities of one province. Their codes and names are joined by "、". */
export type ProvinceInfo = Record<'provinceCode' | 'provinceName' | 'cityCode' | 'cityName', string>

export interface FreightTemplate extends FreightTemplateRow {
  /** Prices by region. The first entry has the nationwide prices. */
  freightExtendList: (FreightPrices & { provinceInfoList?: ProvinceInfo[] | null })[] | null
  forbidProvinceInfoList?: ProvinceInfo[] | null
}

export interface SentTemplate {
  chargeType: number
  /** JSON list of the prices by region, each with `cityCode` and `cityName` joined by ",". */
  freightExtendList: string
  templateName: string
  forbidCityCode: string
  forbidCityName: string
}

type Named = { freightTemplateId: Id }

export const mobileGoodsFreightTemplateList = get('v3/goods/seller/mobile/goodsFreightTemplate/list')<
  Partial<Paging>,
  Listing<FreightTemplateRow>
>

export const mobileGoodsFreightTemplateGetFreightTemplate = get(
  'v3/goods/seller/mobile/goodsFreightTemplate/getFreightTemplate',
)<Named, FreightTemplateRow>

export const mobileGoodsFreightTemplateDetail = post('v3/goods/seller/mobile/goodsFreightTemplate/detail')<
  Named,
  FreightTemplate
>

export const mobileGoodsFreightTemplateAdd = post('/v3/goods/seller/mobile/goodsFreightTemplate/add')<SentTemplate>

export const mobileGoodsFreightTemplateUpdate = post('/v3/goods/seller/mobile/goodsFreightTemplate/update')<
  SentTemplate & Named
>

export const mobileGoodsFreightTemplateDelete = post('v3/goods/seller/mobile/goodsFreightTemplate/delete')<Named>
