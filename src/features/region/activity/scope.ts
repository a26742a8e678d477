import type { UsualArea, UsualGoods, UsualScope } from '@/api/promotion/front/usual'
import type { Address, Query } from '@/platform/page'

export const ACTIVITY_TITLE = '地方墟活动'
export const ACTIVITY_PAGE = '/region/active/index/index'

/** Query key of the chosen area, by area type. Type 1 is the whole activity and has no key. */
const SLOTS = { 2: 'province_id', 3: 'city_id', 4: 'district_id', 5: 'street_id' } as const
export const LAST_TYPE = 5

type Slot = (typeof SLOTS)[keyof typeof SLOTS]
export type Scope = Record<Slot | 'active_id', string>

const slotOf = (type: number): Slot | undefined => SLOTS[type as keyof typeof SLOTS]

export const typeOf = ({ type }: Query) => Number(type) || 1

export const entryOf = (activeId: string) => `${ACTIVITY_PAGE}?active_id=${activeId}` as const

export const isEntry = ({ area_id, province_id }: Query) => !area_id && !province_id

/** Returns the chosen areas of a page. The area list puts the last one only into `area_id`. */
export function scopeOf(query: Query): Scope {
  const { active_id = '', province_id = '', city_id = '', district_id = '', street_id = '', area_id = '' } = query
  const scope = { active_id, province_id, city_id, district_id, street_id }
  const slot = slotOf(typeOf(query))
  if (slot) scope[slot] ||= area_id
  return scope
}

export const askedFor = (scope: Scope): UsualScope => ({
  usualId: scope.active_id,
  provinceCode: scope.province_id,
  cityCode: scope.city_id,
  areaCode: scope.district_id,
  townCode: scope.street_id,
})

const oneDeeper = (query: Query, area: UsualArea) => ({
  ...scopeOf(query),
  type: Math.min(LAST_TYPE, typeOf(query) + 1),
  area_id: area.usualRegionCode,
  area_name: area.usualRegionName,
})

export function areaPage(query: Query, area: UsualArea): Address {
  const next = oneDeeper(query, area)
  return { path: ACTIVITY_PAGE, query: { ...next, [slotOf(next.type)!]: next.area_id } }
}

export const listedAreaPage = (query: Query, area: UsualArea): Address => ({
  path: ACTIVITY_PAGE,
  query: { ...oneDeeper(query, area), fromPage: 'area_info' },
})

export const backsToEntry = (query: Query) => typeOf(query) === 2 && query.fromPage !== 'area_info'

export const goodsPage = (
  active_id: string,
  { productId, goodsId, promotionId, promotionType }: UsualGoods,
): Address => ({
  path: '/region/active/goods/detail',
  query: { active_id, productId, goodsId, promotionId, promotionType, isGeneral: 1 },
})
